#include "engine/art/atlas_cache.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <vector>

#include <gtest/gtest.h>

#include "engine/art/atlas_data.h"

namespace {

// Writes pages of three different lengths again and again, filled with `mark`, and returns whether each could
// be read back whole.
bool CanReadWhatItWrites(const std::string& folder, uint32_t mark) {
    const AtlasCache cache(folder);
    for (int round = 1; round <= 30; ++round) {
        const std::vector<uint32_t> words(size_t(round % 3 + 1) << 16, mark);
        AtlasData data{.pages = {{.width = 512, .height = 512, .opaque = true, .words = words}}};
        cache.Write("ui", mark, data);
        const auto kept = data.pages[0].words;  // Write has replaced them by those in the file.
        if (kept.data() == words.data() || !std::ranges::equal(kept, words)) return false;
    }
    return true;
}

TEST(AtlasCache, ProgramsThatShareAFolderReadWholePages) {
    const std::string folder = testing::TempDir() + "atlas_cache_test";
    std::filesystem::remove_all(folder);
    const pid_t other = fork();
    if (other == 0) _exit(CanReadWhatItWrites(folder, 1) ? 0 : 1);
    EXPECT_TRUE(CanReadWhatItWrites(folder, 2));
    int result = 1;
    EXPECT_EQ(waitpid(other, &result, 0), other);
    EXPECT_EQ(result, 0);
}

}  // namespace

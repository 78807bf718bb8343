#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>

#include <fmt/format.h>

#include "tools/pack_text/text_packer.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* BannedWords = "BanWord.xml";

std::string Read(const fs::path& path) {
    std::ifstream in(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

bool Write(const fs::path& path, const std::string& text) {
    std::ofstream out(path, std::ios::binary);
    out << text;
    out.close();
    if (!out) fmt::print(stderr, "{}: can't be written\n", path.string());
    return bool(out);
}

}  // namespace

// pack_text FOLDER TARGET: packs the texts of a folder into TARGET/Localization.xml and copies the banned
// words.
int main(int count, char** arguments) {
    if (count != 3) {
        fmt::print(stderr, "usage: pack_text FOLDER TARGET\n");
        return 2;
    }
    const fs::path folder = arguments[1], target = arguments[2];
    std::error_code failure;
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder, failure))
        if (entry.path().extension() == ".xml" && entry.path().filename() != BannedWords)
            files.push_back(entry.path());
    std::sort(files.begin(), files.end());

    TextPacker packer;
    for (const auto& file : files) packer.Add(file.string(), Read(file));
    auto errors = packer.Errors();
    if (packer.Count() == 0) errors.push_back(fmt::format("{}: no texts", folder.string()));
    const std::string words = Read(folder / BannedWords);
    if (const auto error = BannedWordsError(words); !error.empty())
        errors.push_back(fmt::format("{}: {}", (folder / BannedWords).string(), error));
    for (const auto& error : errors) fmt::print(stderr, "{}\n", error);
    if (!errors.empty()) return 1;

    fs::create_directories(target, failure);
    return Write(target / "Localization.xml", packer.Pack()) && Write(target / BannedWords, words) ? 0 : 1;
}

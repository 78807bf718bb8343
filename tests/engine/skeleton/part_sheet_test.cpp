#include "engine/skeleton/part_sheet.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>
#include <thread>

#include "engine/background_tasks.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/scene/world.h"

namespace {

// The parts are four squares of 700 pixels. The first page holds two of them.
class PartSheetTest : public testing::Test {
protected:
    void SetUp() override {
        Files::MakeFolder(folder + "/parts");
        Files::Write(folder + "/parts/test.svg", R"svg(<svg><symbol id="square" viewBox="0 0 100 100">
            <rect width="100" height="100" fill="var(--main, #000000)"/></symbol>
            <symbol id="wide" viewBox="0 0 200 100"><rect width="200" height="100"/></symbol>
            <symbol id="tall" viewBox="0 0 100 200"><rect width="100" height="200"/></symbol></svg>)svg");
        PartSheet::Open(folder, "");
        for (const char* color : {"#ff0000", "#00ff00", "#0000ff", "#ffffff"}) {
            Palette palette;
            palette.colors.emplace_back("main", color);
            PartSheet::Register("test/square", palette, 7);
        }
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    // Shows these parts in a new frame and returns the pages on which they are.
    static std::set<std::shared_ptr<Texture>> ShowParts(std::initializer_list<int> parts) {
        PartSheet::BeginFrame();
        std::set<std::shared_ptr<Texture>> pages;
        for (int part : parts) pages.insert(PartSheet::GetSprite(part).texture);
        return pages;
    }
    std::string folder = testing::TempDir() + "part_sheet_test";
};

TEST_F(PartSheetTest, PartsThatAreSeenTogetherMoveToOnePageThatIsLargerOnlyIfNeeded) {
    EXPECT_EQ(ShowParts({0, 1}).size(), 1u);
    ShowParts({2, 3});
    const auto laterPages = ShowParts({2, 3});
    ASSERT_EQ(laterPages.size(), 1u);
    EXPECT_EQ((*laterPages.begin())->height, 1024) << "two parts need no larger page than the first one";

    ShowParts({0, 1, 2, 3});
    const auto pages = ShowParts({0, 1, 2, 3});
    EXPECT_EQ(pages.size(), 1u);
    EXPECT_EQ(ShowParts({0, 1, 2, 3}), pages) << "the parts stay on their page";
}

TEST_F(PartSheetTest, ManyPartsMoveToANewPageOverSeveralFrames) {
    constexpr int count = 100;
    std::vector<int> parts;  // Together they take half of the first page.
    for (int n = 0; n < count; ++n) {
        Palette palette;
        palette.colors.emplace_back("main", fmt::format("#{:06x}", n + 1));
        parts.push_back(PartSheet::Register("test/square", palette, 1));
    }
    // Shows all these parts in a new frame and returns how many of them are on the page.
    const auto countOn = [&](const std::shared_ptr<Texture>& page) {
        PartSheet::BeginFrame();
        return std::ranges::count(parts, page, [](int part) { return PartSheet::GetSprite(part).texture; });
    };
    countOn(nullptr);  // Puts the parts on the first page.
    const std::shared_ptr<Texture> old = PartSheet::GetSprite(parts.front()).texture;
    PartSheet::GetSprite(0);  // It doesn't fit on the old page and gets a new one.
    for (auto remaining = countOn(old), before = remaining; remaining > 0; before = remaining) {
        remaining = countOn(old);
        EXPECT_LT(remaining, before);
        EXPECT_LE(before - remaining, count / 4);
    }
    EXPECT_EQ(countOn(PartSheet::GetSprite(0).texture), count);
}

TEST_F(PartSheetTest, DrawingInTheBackgroundKeepsTheOrderOfPartsEvenIfOneIsNeededSooner) {
    Clock::UseDeviceClock();
    for (const bool needsPartNow : {false, true}) {
        SetUp();
        bool done = false;
        const int wide = PartSheet::Register("test/wide", {}, 1);
        PartSheet::DrawRegisteredAsync([&] { done = true; });
        const int tall = PartSheet::Register("test/tall", {}, 1);
        if (needsPartNow) PartSheet::GetSprite(0);
        for (; !done; std::this_thread::yield()) World::Step(0);
        EXPECT_EQ(PartSheet::Area(wide).width, 200);
        EXPECT_EQ(PartSheet::Area(tall).height, 200);
    }
    BackgroundTasks::Close();
}

}  // namespace

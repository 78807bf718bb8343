#include "engine/skeleton/part_sheet.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>
#include <thread>

#include "engine/art/picture.h"
#include "engine/background_tasks.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/scene/world.h"

namespace {

// Squares of 700 pixels, of which the first page holds two.
class PartSheetTest : public testing::Test {
protected:
    void SetUp() override {
        Files::MakeFolder(folder + "/parts");
        Files::Write(folder + "/parts/test.svg", R"svg(<svg><symbol id="square" viewBox="0 0 100 100">
            <rect width="100" height="100" fill="var(--main, #000000)"/></symbol></svg>)svg");
        PartSheet::Open(folder, "");
        for (const char* color : {"#ff0000", "#00ff00", "#0000ff", "#ffffff"}) {
            Palette palette;
            palette.colors.emplace_back("main", color);
            PartSheet::Register("test/square", palette, 7);
        }
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    static std::set<std::shared_ptr<Texture>> Frame(std::initializer_list<int> parts) {
        PartSheet::BeginFrame();
        std::set<std::shared_ptr<Texture>> pages;
        for (int part : parts) pages.insert(PartSheet::GetSprite(part).texture);
        return pages;
    }
    std::string folder = testing::TempDir() + "part_sheet_test";
};

TEST_F(PartSheetTest, WhatIsSeenTogetherComesToLieOnOnePageThatGrowsOnlyForACrowd) {
    EXPECT_EQ(Frame({0, 1}).size(), 1u);
    Frame({2, 3});
    const auto nextStage = Frame({2, 3});
    ASSERT_EQ(nextStage.size(), 1u);
    EXPECT_EQ((*nextStage.begin())->height, 1024);

    Frame({0, 1, 2, 3});
    const auto crowd = Frame({0, 1, 2, 3});
    EXPECT_EQ(crowd.size(), 1u);
    EXPECT_EQ(Frame({0, 1, 2, 3}), crowd);
}

TEST_F(PartSheetTest, ACrowdMovesToItsNewPageOverSomeFrames) {
    constexpr int count = 100;
    std::vector<int> crowd;  // They take half of the page.
    for (int n = 0; n < count; ++n) {
        Palette palette;
        palette.colors.emplace_back("main", fmt::format("#{:06x}", n + 1));
        crowd.push_back(PartSheet::Register("test/square", palette, 1));
    }
    const auto countOn = [&](const std::shared_ptr<Texture>& page) {
        PartSheet::BeginFrame();
        return std::ranges::count(crowd, page, [](int part) { return PartSheet::GetSprite(part).texture; });
    };
    countOn(nullptr);
    const std::shared_ptr<Texture> old = PartSheet::GetSprite(crowd.front()).texture;
    PartSheet::GetSprite(0);  // It doesn't fit on the old page.
    for (auto remaining = countOn(old), before = remaining; remaining > 0; before = remaining) {
        remaining = countOn(old);
        EXPECT_LT(remaining, before);
        EXPECT_LE(before - remaining, count / 4);
    }
    EXPECT_EQ(countOn(PartSheet::GetSprite(0).texture), count);
}

TEST_F(PartSheetTest, PartsAreDrawnBesideTheFramesAlsoWhenOneCannotWait) {
    Clock::UseDeviceClock();
    for (const bool needsPartNow : {false, true}) {
        SetUp();
        bool done = false;
        PartSheet::DrawRegisteredAsync([&] { done = true; });
        const int late = PartSheet::Register("test/square", {}, 1);
        if (needsPartNow) PartSheet::GetSprite(0);
        for (; !done; std::this_thread::yield()) World::Step(0);
        EXPECT_EQ(PartSheet::Pixels(1).At(5, 5)[1], 255);
        EXPECT_EQ(PartSheet::Pixels(late).width, 100);
    }
    BackgroundTasks::Close();
}

}  // namespace

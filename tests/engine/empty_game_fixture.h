/*
 * Opens the game loop without window, pictures or sound before a test and closes it afterwards.
 * The virtual clock starts at a fixed date, so a test sets the pace itself: Step advances the
 * time, and LoadScene repeats Step until the load reports that it is done.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/base/clock.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"

// The game's loop and content without a scene, a window, pictures or sound, in virtual time.
class EmptyGameFixture : public testing::Test {
protected:
    void SetUp() override {
        GameSettings settings;
        settings.contentFolder = contentFolder;
        settings.window = settings.pictures = settings.sound = false;
        std::string error;
        ASSERT_TRUE(GameLoop::Open(settings, error)) << error;
        Clock::UseVirtual(DateTime(2025, 1, 6));
    }
    void TearDown() override {
        GameLoop::Close();
        Clock::UseDeviceClock();
    }

    static void Step(double seconds = 1 / 60.) { GameLoop::StepVirtual(seconds); }
    static void LoadScene(const std::string& name) {
        const auto loading = World::LoadScene(name);
        while (!loading->done) Step();
        // This leaves only the helper, so after a failed load the calling test goes on.
        ASSERT_EQ(loading->error, "");
    }

    std::string contentFolder = SOURCE_FOLDER "/content";
};

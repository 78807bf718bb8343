#pragma once

#include <gtest/gtest.h>

#include <stdexcept>

#include "battle/battle_mgr.h"
#include "battle/battle_parts.h"
#include "data/records/play_data.h"
#include "data/records/save_files.h"
#include "data/store/loading.h"
#include "data/store/player.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/save_store.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "server/tables/master_tables.h"
#include "ui/cover_camera.h"

// A new player's battle in the real game scene, with the game's own tables, without a window.
class BattleFixture : public ::testing::Test {
protected:
    void SetUp() override {
        GameSettings settings;
        settings.contentFolder = SOURCE_FOLDER "/content";
        settings.window = settings.pictures = settings.sound = false;
        settings.seed = 7;
        std::string error;
        ASSERT_TRUE(GameLoop::Open(settings, error)) << error;
        Clock::UseVirtual(DateTime(2025, 1, 6));
        errors_ = Log::Errors();
        SaveFiles::SetServer(1);
        DataHandler::ResetAll();
        LoadStore();
        auto loading = World::LoadScene("field");
        while (!loading->done) Step();
        ASSERT_EQ(loading->error, "");
        BattleMgr::SInit();
    }
    void TearDown() override {
        EXPECT_EQ(Log::Errors(), errors_);
        CoverCamera::Reset();
        GameLoop::Close();
        Clock::UseDevice();
    }

    static void LoadStore() {
        static const MasterTables tables = [] {
            std::string error;
            auto loaded = MasterTables::Load(SOURCE_FOLDER "/content/tables", DateTime(2025, 1, 6), error);
            if (!loaded) throw std::runtime_error(error);
            return std::move(*loaded);
        }();
        nSystemData system = tables.Data();
        for (auto step : DataHandler::SystemSteps) step(system);
        nPlayData play;
        play.playUser = cPlayData{.server = 1, .curStage = 101, .lastTime = Clock::UtcNow()};
        for (auto step : DataHandler::PlaySteps) step(play);
    }

    static void Step(double seconds = 1 / 60.) { GameLoop::StepVirtual(seconds); }
    // Plays until it holds; false when it didn't within so many seconds.
    template <class Condition>
    static bool Until(double seconds, const Condition& condition) {
        for (double past = 0; past < seconds; past += 1 / 60.) {
            if (condition()) return true;
            Step();
        }
        return condition();
    }
    static BattleParts& Battle() { return *BattleMgr::Running(); }
    static int Stage() { return DataHandler::PlayData->curStage; }

private:
    int errors_ = 0;
};

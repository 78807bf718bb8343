#pragma once

#include <gtest/gtest.h>

#include <algorithm>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "store/families/player.h"
#include "tests/battle/battle_scene.h"
#include "tools/drive/sight.h"

// A new player's battle, see OpenBattle. No test may leave an error in the log.
class BattleFixture : public ::testing::Test {
protected:
    virtual std::string Scene() const { return "field"; }
    void SetUp() override {
        Log::SetMinLevel(LogLevel::Error);
        OpenBattle(SOURCE_FOLDER "/content", Scene());
        errors_ = Log::ErrorCount();
    }
    void TearDown() override {
        EXPECT_EQ(Log::ErrorCount(), errors_);
        CloseBattle();
        Log::SetMinLevel(LogLevel::Debug);
    }

    static void Step(double seconds = 1 / 60.) { GameLoop::StepVirtual(seconds); }
    // Plays until the condition is true. Returns false if that takes longer than `seconds`.
    template <class Condition>
    static bool Until(double seconds, const Condition& condition) {
        for (double elapsed = 0; elapsed < seconds; elapsed += 1 / 60.) {
            if (condition()) return true;
            Step();
        }
        return condition();
    }
    static Battle& CurrentBattle() { return BattleManager::CurrentBattle(); }
    static bool Fighting() { return CurrentBattle().flow.IsFighting(); }
    static constexpr double Arrival = 0.9;  // Seconds until a new wave can be hurt.
    // Kills all enemies that can be hurt already.
    static void KillEnemies() { CurrentBattle().combat.targets.Enemies().ApplyHit({BigInt::PowerOfTen(40)}); }
    static bool Win() {
        return Until(30, [] {
            KillEnemies();
            return !Fighting();
        });
    }
    static bool Seen(std::string_view path) { return FindSeen(path) != nullptr; }
    static bool HasFigure(int slot, int monster) {
        return CurrentBattle().monsters.At(slot).Skeleton().Data() ==
               SkeletonData::Load("mon/" + std::to_string(monster));
    }
    static int Stage() { return DataHandler::PlayData->curStage; }

private:
    int errors_ = 0;
};

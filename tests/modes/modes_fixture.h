#pragma once

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "server/goods.h"
#include "tests/app/player_fixture.h"

// Helpers for screens that lead into a battle, which the test can win or lose.
class ModesFixture : public PlayerFixture {
protected:
    static bool Fighting() { return BattleManager::CurrentBattle().flow.IsFighting(); }
    static bool InStages() { return BattleManager::Type() == eBattleType::Stage; }
    static void Win() {
        ASSERT_TRUE(Until(Fighting));
        ASSERT_TRUE(Until([] {
            BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit({BigInt::PowerOfTen(40)});
            return !Fighting();
        }));
    }
    static void Lose() {
        ASSERT_TRUE(Until(Fighting));
        BattleManager::CurrentBattle().flow.Lose();
    }
    // Makes the hero repeat the first stage, which he always wins.
    static void StayInFirstStage(Player& player) {
        player.play.playUser->curStage = 101;
        player.play.playUser->stageRepeat = true;
    }
    // Taps a button during a fight. Between two fights the game may refuse it.
    void TapInFight(const std::string& path) {
        Run(0.3);
        ASSERT_TRUE(Until(Fighting));
        Tap(path);
        Run(0.1);
    }
    static bool IsShown(std::string_view text) {
        return std::ranges::any_of(World::SceneRoot()->GetAll<Label>(false), [text](Label* label) {
            return label->Text().find(text) != std::string::npos && CanBeSeen(label->object);
        });
    }
};

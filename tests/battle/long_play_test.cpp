// In the first test the hero fights by himself for an hour, and the server gets the result. In the second, a
// finger steers him.

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "engine/input/input.h"
#include "server/player.h"
#include "session/save_service.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/game_fixture.h"

namespace {

using DataHandler::PlayData;

using LongPlayTest = GameFixture;

TEST_F(LongPlayTest, AnHourOfPlayReachesTheServer) {
    EnterNew();
    const int errors = Log::ErrorCount();
    for (int minute = 0; minute < 60; ++minute) {
        Run(60);
        ASSERT_FALSE(InputCover::IsOn());
        // After a defeat the hero repeats the previous stage. The tap lets him advance again.
        if (PlayData->stageRepeat) Tap("repeatStage");
    }
    EXPECT_EQ(Log::ErrorCount(), errors);
    EXPECT_GE(PlayData->clearStage, 105);
    SaveService::StartSave();
    Run(1);

    const cPlayData local = *PlayData;
    const BigInt gold = DataHandler::Goods->gold;
    const nPlayData stored = Stored().play;
    EXPECT_EQ(stored.playUser->clearStage, local.clearStage);
    EXPECT_EQ(stored.playUser->playerLv, local.playerLv);
    EXPECT_EQ(stored.playCurrency->gold, gold);
}

TEST_F(LongPlayTest, TheFingerSteersTheHero) {
    EnterNew();
    ASSERT_TRUE(Until([] { return !BattleManager::CurrentBattle().combat.field.IsPaused(); }));
    const Hero& hero = BattleManager::CurrentBattle().hero;
    Run(1.2);  // By then the hero has arrived.
    for (const float direction : {-1.f, 1.f}) {
        const Vec2 finger{600, 260};
        Input::PressTouch(finger);
        Run(0.05);
        Input::MoveTouch(finger + Vec2{direction * 120, 0});
        Run(0.05);
        const Vec3 before = hero.Position();
        Run(0.5);
        EXPECT_NEAR(hero.Position().x - before.x, direction * 5, 0.5);  // He walks 10 units a second.
        EXPECT_EQ(hero.FacesRight(), direction > 0);
        EXPECT_EQ(hero.GetActivity(), Activity::Move);
        Input::ReleaseTouch();
        Run(0.05);
    }
    ASSERT_TRUE(Until([&] { return hero.GetActivity() == Activity::Attack; })) << "he fights on by himself";
}

}  // namespace

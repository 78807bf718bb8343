/*
 * Loses one fight for each button of the defeat's window and checks that the button brings up its
 * screen, all within one session.
 */
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "tests/app/screen_fixture.h"

namespace {

class AfterADefeat : public ScreenFixture {
protected:
    // Waits for a running fight before losing it. A failed assertion here leaves just this
    // function, so the caller's loop goes on.
    static void Lose() {
        ASSERT_TRUE(Until([] { return BattleManager::Field().flow.Fighting(); }));
        BattleManager::Field().flow.Lose();
        ASSERT_TRUE(Until([] { return Screens::IsOpen("Defeat"); }));
        Run(0.5);
    }
};

// None of them has been open before, and most shut the defeat's window while they open.
TEST_F(AfterADefeat, EveryWayToGrowOpens) {
    EnterAs({.rich = true});
    for (const auto& [button, screen] :
         {std::pair<const char*, ScreenId>{"defeatShortcuts/growth", "Enhance"},
          {"defeatShortcuts/weapons", "Bag"},
          {"defeatShortcuts/skills", "Skills"},
          {"defeatShortcuts/pets", "Pets"},
          {"openGrowth", "Growth"}}) {
        Lose();
        Tap(button);
        Run(0.4);
        EXPECT_TRUE(Screens::Find(screen)->IsPresent()) << button;
        Views::CloseAll();
    }
}

}  // namespace

/*
 * Checks the three timed boosts: watching an advertisement starts one, its timer runs down with
 * the game, and its level rises through a request to the server. The tests press the cards of the
 * boost screen and compare them with boosts.state and with the bonus that reaches the hero's
 * stats. Some steps write timers or experience straight into boosts.state to avoid long waits,
 * then run the game briefly so that the screen catches up.
 */
#include "store/families/boosts.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "data/rules/boost_rules.h"
#include "store/families/player.h"
#include "tests/liveops/live_fixture.h"

using namespace DataHandler;

namespace {

// The values serve as indexes into adTimer and BoostRules::Boosts and as the number in the widget
// names, so their order must match all of these. Gold is 1 and has the card "boost1".
enum Boost { Attack, Gold, Experience };
constexpr int BoostsView = 200100;

class BoostsTest : public LiveFixture {
protected:
    static int Remaining(Boost boost) { return boosts.state->adTimer[boost]; }
    static std::string Card(Boost boost, const char* part) {
        return "AdBuffs/window/cards/boost" + std::to_string(boost) + "/foot/" + part;
    }
    // Returns the bonus in millionths.
    static int64_t BonusOf(Boost boost) {
        return Bonus(StatSource::AdBuff, BoostRules::Boosts[boost].effect);
    }
    void Watch(Boost boost) {
        Press(Card(boost, "watch"));
        // Waits for the input cover to go as well, since the next press of a test needs a screen
        // that takes input.
        ASSERT_TRUE(Until([boost] { return IsBoostRunning(boost) && !InputCover::IsOn(); }, 60));
    }
};

TEST_F(BoostsTest, AnAdvertisementRaisesOneBonusUntilItsTimeIsUp) {
    EnterAs({});
    OpenScreen("AdBuffs");
    ExpectViewFits("boosts");
    Press(Card(Gold, "watch"));
    // Skipping the advertisement must not start the boost. Watching it to the end does.
    ASSERT_TRUE(script.Do("tap AdCard/card/skip"));
    Run(1);
    EXPECT_FALSE(IsBoostRunning(Gold));
    Watch(Gold);
    EXPECT_EQ(BonusOf(Gold), 550000);  // The bonus at level 1.
    EXPECT_EQ(BonusOf(Attack) + BonusOf(Experience), 0);
    ExpectViewFits("boosts_running");

    const int remaining = Remaining(Gold);
    Run(10);
    EXPECT_NEAR(Remaining(Gold), remaining - 10, 1);
    {
        // The hold lasts until the end of this block. While the battle is paused, ten seconds of
        // running take nothing off the timer.
        const Hold pause = BattleManager::CurrentBattle().combat.field.pause.Acquire();
        const int paused = Remaining(Gold);
        Run(10);
        EXPECT_EQ(Remaining(Gold), paused);
    }
    const int beforeKill = Remaining(Gold), experience = boosts.state->goldExp;
    KillAndStartAgain();
    EXPECT_NEAR(Remaining(Gold), beforeKill, 2);
    EXPECT_NEAR(boosts.state->goldExp, experience, 2);
    EXPECT_EQ(BonusOf(Gold), 550000);

    // 125 seconds, less the one that runs next, leave about 124. The battle screen shows whole
    // minutes, "2m", and the card shows "02:" and the seconds. The 200 seconds of waiting below
    // are enough for the rest.
    boosts.state->adTimer[Gold] = 125;
    Run(1);
    EXPECT_EQ(Says("boosts/boost1/timeText"), "2m");
    OpenScreen("AdBuffs");
    EXPECT_EQ(Says(Card(Gold, "left/time")).substr(0, 3), "02:");
    EXPECT_TRUE(Until([] { return !IsBoostRunning(Gold); }, 200));
    EXPECT_EQ(BonusOf(Gold), 0);
}

TEST_F(BoostsTest, ALevelRisesOnlyWhenTheServerHasAnswered) {
    EnterAs({});
    OpenScreen("AdBuffs");
    Press(Card(Attack, "raise"));
    EXPECT_EQ(Toast(), "The bar fills while this boost is on.");
    Watch(Attack);
    boosts.state->atkExp = BoostRules::SecondsPerAd;  // Enough for level 2.
    Run(1.1);
    EXPECT_TRUE(Screens::Find("AdBuffs")->HasBadge());
    const int64_t before = BonusOf(Attack);
    // After a refusal the level must still be 1, and the same button must work again.
    RefuseOnce("buff/up");
    Press(Card(Attack, "raise"));
    Run(1);
    EXPECT_EQ(boosts.state->atkLv, 1);
    while (Views::TopCode() != BoostsView) Back();

    LoseAnswerOnce("buff/up");
    Do("tap " + Card(Attack, "raise"));
    // The result of this tap is ignored, because the button may already be covered. Whether or not
    // it lands, the level must rise by one and not by two.
    script.Do("tap " + Card(Attack, "raise"));  // Impatient players tap twice.
    ASSERT_TRUE(Until([] { return boosts.state->atkLv == 2 && !InputCover::IsOn(); }, 30));
    Run(1);
    EXPECT_EQ(boosts.state->atkLv, 2);
    EXPECT_EQ(BonusOf(Attack), before + 20000);  // Each level adds 2 %.
    EXPECT_FALSE(Screens::Find("AdBuffs")->HasBadge());
    ComeBack();
    EXPECT_EQ(boosts.state->atkLv, 2);
    // Raising the level doesn't use up the experience, which is still at least what was set above.
    EXPECT_GE(boosts.state->atkExp, BoostRules::SecondsPerAd);
}

TEST_F(BoostsTest, BoostsNeverEndOnceAdvertisementsAreRemoved) {
    EnterAs({.goods = "Currency, FreeGems, 9900"});  // The price of removing advertisements.
    OpenScreen("AdBuffs");
    Press("AdBuffs/window/offer/buy");
    Press("itemBuyPopup/yes");
    ASSERT_TRUE(Until([] { return PlayData->adRemove && !InputCover::IsOn(); }, 10));
    while (Views::TopCode() != BoostsView) Back();
    Run(1.1);
    EXPECT_FALSE(Seen("AdBuffs/window/offer"));
    EXPECT_TRUE(Seen(Card(Experience, "left/forever")));
    EXPECT_TRUE(Seen("boosts/boost2/forever"));
    ExpectViewFits("boosts_forever");
    Run(5);
    for (const Boost boost : {Attack, Gold, Experience}) {
        // The timers stand at their full value even after the game has run for some seconds, while
        // experience goes on growing.
        EXPECT_EQ(Remaining(boost), BoostRules::SecondsPerAd);
        EXPECT_GT(BonusOf(boost), 0);
    }
    EXPECT_GE(boosts.state->expExp, 5);
}

}  // namespace

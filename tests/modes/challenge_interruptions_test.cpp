// Interrupts each challenge at each of its steps. Afterwards the player is back in the stages with his own
// sets, nothing covers the game, and no battle has counted twice.

#include "assets/sounds.h"
#include "battle/battle_kinds.h"
#include "data/records/currency.h"
#include "main_layer/hud.h"
#include "store/families/arena.h"
#include "store/families/goods.h"
#include "store/families/night.h"
#include "store/families/presets.h"
#include "store/families/tower.h"
#include "tests/modes/modes_fixture.h"

namespace {

namespace fs = std::filesystem;

// A step that only one challenge has.
struct SpecialStep {
    const char* name;
    std::function<bool()> reach;  // Plays on. Is called until it returns true.
};

struct Challenge {
    ScreenId screen;
    // The paths of the button that leads into the battle, and of something that is seen with its result.
    const char *enter, *result;
    // How many of the player's battles have counted, what they should have paid, and what they have paid.
    std::function<int(const Player& player)> battleCount, expectedReward, reward;
    std::vector<SpecialStep> specialSteps{};
    int maxBattles = 1;  // How many battles can count in one visit.
};

// The steps from the last button before a battle to the first one after it.
enum class Step { Choosing, Joining, Arriving, Fighting, Reporting, ViewingResult };
constexpr const char* StepNames[] = {"choosing sets", "joining",   "arriving",
                                     "fighting",      "reporting", "viewing the result"};

// Each is a test of its own, so that they run in parallel.
enum class Interruption { Leaving, BackKey, LostNetwork, SleepingPhone, OwnSleep, KilledGame };
constexpr const char* InterruptionNames[] = {"Leaving",        "TheBackKey",       "ALostNetwork",
                                             "ASleepingPhone", "TheGamesOwnSleep", "AKilledGame"};

class ChallengeInterruptionsTest : public ModesFixture, public testing::WithParamInterface<Interruption> {
protected:
    static constexpr int ArenaPointsBefore = 70;
    static constexpr int FloorsBefore = 17;  // An area has 20, so some tests reach the second one.

    void SetUp() override {
        ModesFixture::SetUp();
        // Stage 228 unlocks Horde Night, the last of the challenges.
        EnterAs({.stage = 228, .goods = "ArenaTicket, 0, 50", .edit = [](Player& player) {
                     StayInFirstStage(player);
                     player.play.playPvp->point = ArenaPointsBefore;
                     player.play.playTower->clearFloor = 100 + FloorsBefore;
                     player.play.playTower->clearCnt = FloorsBefore;
                 }});
        ASSERT_TRUE(Until([] { return Fighting(); }));
        music_ = Sounds::current->SelectedTrack();
        automatic_ = Seen("skillBar/automatic/on");
    }

    static bool InBattle() { return !InStages() && Fighting(); }
    void Reach(const Challenge& challenge, Step step) {
        OpenScreen(challenge.screen);
        if (!Seen(challenge.enter)) Tap("Tower/stage/top/nextButton");  // The shown area is cleared.
        Tap(challenge.enter);
        Run(0.3);
        Tap("BattlePresets/rail/tabSet3");
        if (step == Step::Choosing) return;
        Tap("BattlePresets/sheet/buttons/confirmButton");
        if (step == Step::Joining) return;
        ASSERT_TRUE(Until([] { return !InStages(); }, 10));
        if (step == Step::Arriving) return Run(0.5);
        const auto takeCardsUntilBattle = [this] {
            TakeCard();
            return InBattle();
        };
        ASSERT_TRUE(Until(takeCardsUntilBattle, 40));
        EXPECT_EQ(DataHandler::GetEquippedSets().armor, 2);
        if (step == Step::Fighting) return Run(0.5);
        BattleManager::CurrentBattle().flow.Win();
        if (step == Step::Reporting) return Run(0.1);
        ASSERT_TRUE(Until([&challenge] { return Seen(challenge.result); }, 15));
    }

    void Reach(const Challenge& challenge, const SpecialStep& step) {
        Reach(challenge, Step::Joining);
        ASSERT_TRUE(Until(step.reach, 60));
    }

    // Takes the first of the cards that a night offers, if there are any. Cards ignore a finger that taps
    // without a pause.
    void TakeCard() {
        const std::string card = "CardTable/sheet/cards/card0";
        if (std::abs(Time::RealSeconds() - cardTappedAt_) < 0.6 || !Seen(card + "/front") ||
            !script.CanTap(card))
            return;
        script.Do("tap " + card);
        cardTappedAt_ = Time::RealSeconds();
    }

    // Wins a battle that still runs, and closes all views. Returns whether the player is back in the stages.
    bool ReturnToStages() {
        const auto tryToReturn = [this] {
            Hud::SetAutoNext(false);
            for (const char* popup : {"messagePopup/yes", "networkPopup/yes", "questionPopup/no"})
                if (script.CanTap(popup)) script.Do(std::string("tap ") + popup);
            TakeCard();
            if (script.CanTap("NightReport/sheet/reward/send"))
                script.Do("tap NightReport/sheet/reward/send");
            if (InputCover::IsOn() || BattleManager::IsChanging()) return false;
            if (InBattle()) BattleManager::CurrentBattle().flow.Win();
            // Closes a view during a fight of the stages, or before or after the one of the challenge.
            if (Views::TopCode() > 0 && Fighting() == InStages()) script.Do("back");
            return InStages() && Views::TopCode() == 0;
        };
        return Until(tryToReturn, 90);
    }

    void InterruptNow();
    void Interrupt(const Challenge& challenge);
    void Interrupt(const Challenge& challenge, const std::function<void()>& reach);

    int music_ = 0;
    bool automatic_ = false;
    double cardTappedAt_ = 0;
};

void ChallengeInterruptionsTest::InterruptNow() {
    switch (GetParam()) {
        case Interruption::Leaving:
            if (!script.CanTap("rightTop/leave")) return;
            script.Do("tap rightTop/leave");
            Run(0.3);
            if (script.CanTap("questionPopup/yes")) script.Do("tap questionPopup/yes");
            return;
        case Interruption::BackKey:
            for (int press = 0; press < 3; ++press) {
                if (Views::TopCode() != 0) script.Do("back");
                Run(0.2);
            }
            return;
        case Interruption::LostNetwork: {
            std::string error;
            client.Server().Stop();
            Run(12);
            ASSERT_TRUE(client.StartServer(error)) << error;
            return;
        }
        case Interruption::SleepingPhone:
            World::SetPaused(true);
            Clock::Advance(600);
            return World::SetPaused(false);
        case Interruption::OwnSleep:
            Screens::Open("Sleep");
            Run(3);
            return Do("drag wake/track/handle 700 0");
        case Interruption::KilledGame:
            const fs::path saves = folder / "device/saves", kept = folder / "kept";
            fs::remove_all(kept);
            fs::copy(saves, kept);
            client.Close();
            fs::remove_all(saves);  // Drops what Close has saved, because a killed game saves nothing.
            fs::rename(kept, saves);
            return EnterAgain();
    }
}

void ChallengeInterruptionsTest::Interrupt(const Challenge& challenge) {
    for (const Step step : {Step::Choosing, Step::Joining, Step::Arriving, Step::Fighting, Step::Reporting,
                            Step::ViewingResult}) {
        SCOPED_TRACE(StepNames[size_t(step)]);
        Interrupt(challenge, [&] { Reach(challenge, step); });
        if (HasFatalFailure()) return;
    }
    for (const SpecialStep& step : challenge.specialSteps) {
        SCOPED_TRACE(step.name);
        Interrupt(challenge, [&] { Reach(challenge, step); });
        if (HasFatalFailure()) return;
    }
}

void ChallengeInterruptionsTest::Interrupt(const Challenge& challenge, const std::function<void()>& reach) {
    const int before = challenge.battleCount(Stored());
    reach();
    InterruptNow();
    ASSERT_TRUE(ReturnToStages()) << "stuck in view " << Views::TopCode();

    EXPECT_EQ(DataHandler::GetEquippedSets(), SetChoice());
    EXPECT_FALSE(DataHandler::presets.replacedSets);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Sounds::current->SelectedTrack(), music_);
    EXPECT_EQ(Seen("skillBar/automatic/on"), automatic_);
    const Player stored = Stored();
    EXPECT_LE(challenge.battleCount(stored), before + challenge.maxBattles);
    EXPECT_EQ(challenge.reward(stored), challenge.expectedReward(stored));
}

TEST_P(ChallengeInterruptionsTest, ADuelSurvives) {
    Interrupt({"Arena",
               "Arena/sheet/lobby/detail/enter",
               "ArenaResult/ok",
               [](const Player& player) { return player.play.playPvp->totalTry; },
               [](const Player& player) {
                   // A lost duel brings points, too, but fewer.
                   return ArenaPointsBefore + 20 * player.play.playPvp->totalClear +
                          5 * player.play.playPvp->totalFail;
               },
               [](const Player& player) { return player.play.playPvp->point; },
               {{"a duel that another one follows",
                 [] {
                     Hud::SetAutoNext(true);
                     if (InBattle()) BattleManager::CurrentBattle().flow.Win();
                     return Seen("ArenaResult/band");
                 }}},
               2});
}

TEST_P(ChallengeInterruptionsTest, ARunOfTheArcadeSurvives) {
    // The arcade only keeps the best score, so a battle can't count twice.
    const auto nothing = [](const Player&) { return 0; };
    Interrupt({"Arcade", "Arcade/sheet/season/detail/enter", "Arcade/result/ok", nothing, nothing, nothing});
}

TEST_P(ChallengeInterruptionsTest, ANightSurvives) {
    static constexpr int nights = 50;
    client.Server().EditPlayers([](Player& player) { player.play.playHordeNight->joinCnt = nights; });
    DataHandler::night.state.joinCnt = nights;
    const auto nightsPlayed = [](const Player& player) {
        return nights - player.play.playHordeNight->joinCnt;
    };
    int countedNights = 0, coins = 0;  // Each night pays once, by its kills.
    const auto expectedCoins = [&](const Player& player) {
        if (countedNights != nightsPlayed(player)) coins += player.nightCoins;
        countedNights = nightsPlayed(player);
        return coins;
    };
    Interrupt({"Night",
               "Night/sheet/operation/overview/detail/enter",
               "NightReport/sheet/reward/send",
               nightsPlayed,
               expectedCoins,
               [](const Player& player) { return player.play.playHordeNight->grd; },  // The player's coins.
               {{"the first card", [] { return Seen("CardTable/sheet/cards/card2/front"); }},
                {"the cards for a new level", [this] {
                     if (InBattle())
                         BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit(
                             {BigInt::PowerOfTen(40)});
                     else
                         TakeCard();
                     return InBattle() && Seen("CardTable/sheet/cards/card2/front");
                 }}}});
}

TEST_P(ChallengeInterruptionsTest, AFloorOfTheTowerSurvives) {
    static constexpr int floorsOfArea = 20;
    const auto won = [](const Player& player) { return player.play.playTower->clearCnt; };
    const auto cleared = [](const Player& player) {
        const int floor = player.play.playTower->clearFloor;
        return floor == 0 ? 0 : (floor / 100 - 1) * floorsOfArea + floor % 100;
    };
    BigInt gems = DataHandler::GetGoodsCount(GoodsType::Currency, Currency::FreeGems);
    // Each victory should clear one more floor. The gems for the floors are counted below.
    Interrupt({"Tower",
               "Tower/sheet/detail/enter",
               "rewardWindow",
               won,
               won,
               cleared,
               {{"a lost floor", [] {
                     if (InBattle()) BattleManager::CurrentBattle().flow.Lose();
                     return Seen("Tower/defeat");
                 }}}});
    for (int floor = FloorsBefore; floor < cleared(Stored()); ++floor)
        if (const nReward& reward =
                DataHandler::GetTowerFloor(floor / floorsOfArea, floor % floorsOfArea).reward;
            reward.rewardId == Currency::FreeGems)
            gems += reward.rewardCount;
    EXPECT_EQ(DataHandler::GetGoodsCount(GoodsType::Currency, Currency::FreeGems), gems);
    EXPECT_EQ(HeldAmount(Stored(), GoodsType::Currency, Currency::FreeGems), gems);
}

INSTANTIATE_TEST_SUITE_P(, ChallengeInterruptionsTest,
                         testing::Values(Interruption::Leaving, Interruption::BackKey,
                                         Interruption::LostNetwork, Interruption::SleepingPhone,
                                         Interruption::OwnSleep, Interruption::KilledGame),
                         [](const auto& info) { return InterruptionNames[size_t(info.param)]; });

}  // namespace

// Horde Night, by taps against the local server: from its lobby through the flight and the fight to the
// report.

#include "store/families/night.h"
#include "battle/modes/night_mode.h"
#include "combat/fighters/hero.h"
#include "data/records/currency.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/canvas.h"
#include "modes/night/night_card.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "store/families/presets.h"
#include "tests/modes/modes_fixture.h"

namespace {

using namespace DataHandler;

// Walks through the mode by its widgets. SetUp enters with known goods and opens the lobby,
// EnterNight chooses a loadout and reaches the card table, TakeCardsAndLand takes the starting
// cards and waits for the fight, and Leave gives up and waits for the report. They have to run in
// this order, because each taps widgets that the step before has brought up. GainLevel is optional
// and needs a running fight. An ASSERT that fails in a helper ends only that helper, so the test
// itself goes on and may report further failures.
class NightTest : public ModesFixture {
protected:
    void SetUp() override {
        ModesFixture::SetUp();
        // The tests count from these 500 coins: a report for one level makes them 521, and a
        // brewing step makes them 480. The 100 gems come on top of those of a new player and are
        // enough for the first bonus, but not for the second one after it.
        EnterAs(
            {.stage = 350, .goods = "NightCoin, 0, 500; Currency, FreeGems, 100", .edit = StayInFirstStage});
        OpenScreen("Night");
    }

    static BigInt Coins() { return GetGoodsCount(GoodsType::NightCoin, 0); }
    static SkillSlots& NightSkills() { return BattleManager::CurrentBattle().combat.skills.GetNightSlots(); }
    // The open screen isn't enough: after a report, the battle behind it must also have changed
    // back to the stages, and the cover that blocks input must be gone, before a test goes on.
    static bool InLobby() { return Screens::IsOpen("Night") && !InputCover::IsOn() && InStages(); }

    void EnterNight() {
        Tap("Night/sheet/operation/overview/detail/enter");
        Run(0.3);
        Tap("BattlePresets/rail/tabSet3");
        TapInFight("BattlePresets/sheet/buttons/confirmButton");
        ASSERT_TRUE(Until([] { return Screens::IsOpen("CardTable"); }, 10));
        // The third tab is the loadout with index 2, so armor, pets and abilities become 2. The
        // skills stay at 0, the set that the hero wore before.
        EXPECT_EQ(GetEquippedSets(), (SetChoice{.armor = 2, .skills = 0, .pets = 2, .abilities = 2}))
            << "the skills come from cards";
    }
    // Index 0 is the first card on the table. The wait before the tap lets the cards turn over,
    // since a tap on a card that hasn't been seen takes nothing. The wait after it leaves time for
    // the next cards or for the table to close.
    void TakeCard(int index) {
        Run(1.2);
        Tap("CardTable/sheet/cards/card" + std::to_string(index));
        Run(0.6);
    }
    // Takes two passive skills, four active ones and a map.
    void TakeFirstCards() {
        // The remainder gives the places 0, 1, 2, 0, 1, 2, 0, so cards are taken from each of the
        // three places.
        for (int card = 0; card < 7; ++card) TakeCard(card % 3);
    }
    void TakeCardsAndLand() {
        TakeFirstCards();
        ASSERT_TRUE(Until(Fighting, 20));
    }
    // Kills monsters until the next level. Then the night has grade D-, which pays 21 coins, and the first
    // bonus pays half of them again, rounded down.
    static void GainLevel() {
        // The cast isn't checked at run time, so this may be called only while the current battle
        // is a night.
        const auto& mode = static_cast<NightMode&>(BattleManager::CurrentBattle().Mode());
        // The condition also does the work: each time it is asked, it hits all enemies, until the
        // level has risen. One hit can bring more than one level, so the comparison is "greater"
        // and not "one more".
        ASSERT_TRUE(Until(
            [&mode, before = mode.Level()] {
                if (mode.Level() == before)
                    BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit(
                        {BigInt::PowerOfTen(40)});
                return mode.Level() > before;
            },
            60));
    }
    // Tests read the coins and the grade right after this, so it runs on for two seconds once the
    // report is open.
    void Leave() {
        TapInFight("rightTop/leave");
        Tap("questionPopup/yes");
        ASSERT_TRUE(Until([] { return Screens::IsOpen("NightReport"); }, 10));
        Run(2);
    }
};

TEST_F(NightTest, ANightIsFoughtWithTheTakenCardsAndPaysOnce) {
    ExpectViewFits("night");
    Tap("Night/rail/tabGrades");
    ExpectViewFits("night rewards");
    Tap("Night/rail/tabOperation");
    EnterNight();
    Run(1.2);
    ExpectViewFits("night cards");
    // Drawing other cards takes none, so all seven are still to be taken after it. The back key
    // must not close the table either, because the night can't begin without its cards.
    Tap("CardTable/sheet/redraw");
    EXPECT_TRUE(Heard("BtnPress"));
    Do("back");
    EXPECT_TRUE(Screens::IsOpen("CardTable"));
    TakeCardsAndLand();
    int actives = 0;
    // A slot without a skill has no id above 0, so the sum counts the filled ones: the four active
    // cards among the first seven.
    for (const SkillSlots::Slot& slot : NightSkills().Slots()) actives += slot.id > 0;
    EXPECT_EQ(actives, 4);
    EXPECT_EQ(night.state.joinCnt, 2) << "the try is spent with the report";

    GainLevel();
    ASSERT_TRUE(Until([] { return Screens::IsOpen("CardTable"); }));
    // The fight stands still while the player chooses, although the table itself goes on moving.
    EXPECT_EQ(Time::Scale(), 0);
    Run(1.2);
    ExpectViewFits("night level");
    const Canvas& overFighters = *World::Find("overField")->Get<Canvas>();
    EXPECT_FALSE(overFighters.IsRunning()) << "damage numbers would mix with the cards' texts";
    TakeCard(1);
    EXPECT_TRUE(overFighters.IsRunning());
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(Screens::IsOpen("CardTable"));
    EXPECT_GT(NightSkills()[4].id, 0) << "the card brings a fifth active skill";
    Tap("nightSkills/cards");
    Run(0.2);
    ExpectViewFits("night taken cards");
    Do("back");
    EXPECT_FALSE(Screens::IsOpen("TakenCards"));

    Leave();
    ExpectViewFits("night report");
    EXPECT_EQ(Says("NightReport/sheet/reward/coins"), "+21");
    EXPECT_EQ(Coins(), 521);
    EXPECT_EQ(Says("NightReport/sheet/paper/stamp/grade"), "D-");
    EXPECT_TRUE(Seen("NightReport/sheet/paper/record"));
    EXPECT_EQ(Says("NightReport/sheet/reward/bonus0/value"), "+10");
    Do("back");
    EXPECT_TRUE(Screens::IsOpen("NightReport"));
    Tap("NightReport/sheet/reward/bonus0/buy");
    Run(0.5);
    // The bonus is paid when it is bought, before the report is sent off: 521 + 10 = 531.
    EXPECT_EQ(Coins(), 531);
    EXPECT_FALSE(Seen("NightReport/sheet/reward/bonus0/buy"));
    // The player entered with 200 gems, and the first bonus took 100 of them. The second one costs
    // more than the 100 that are left.
    Tap("NightReport/sheet/reward/bonus1/buy");
    EXPECT_EQ(Coins(), 531) << "too few gems are left";
    Tap("NightReport/sheet/reward/send");
    ASSERT_TRUE(Until(InLobby, 10));
    EXPECT_FALSE(Screens::IsOpen("NightReport"));
    // An empty SetChoice means index 0 for each kind. These are the sets from before the night, so
    // the borrowed ones have been taken off.
    EXPECT_EQ(GetEquippedSets(), SetChoice{});
    EXPECT_EQ(night.state.joinCnt, 1);
    // The line before looks at the client's copy, this one at the server's record. Both must have
    // gone from 2 to 1.
    EXPECT_EQ(Stored().play.playHordeNight->joinCnt, 1);
    // The server remembers the index of the loadout that EnterNight chose with the third tab.
    EXPECT_EQ(Stored().play.playHordeNight->useTotalPreset, 2);
    ASSERT_TRUE(Until(Fighting, 10));
    EXPECT_EQ(Time::Scale(), 1);
}

// The card of the last level is then still on its way to the player's cards.
TEST_F(NightTest, LevelsThatFollowAtOnceOfferTheirCardsToo) {
    EnterNight();
    TakeCardsAndLand();
    // One kill is now enough for a level. This is changed only after the landing, so the first
    // seven cards are taken under the usual rules.
    for (dHordeNightLevels& level : night.levels) level.count = 1;
    GainLevel();  // Several monsters die at once, and each of them brings a level.
    // GainLevel returns at the first rise, while offers for the other levels are still waiting.
    // Each round needs a new offer with its third card face up; if a level's cards were dropped,
    // the wait would fail and name the round.
    for (int card = 0; card < 4; ++card) {
        ASSERT_TRUE(Until([] { return Seen("CardTable/sheet/cards/card2/front"); }, 3)) << card;
        TakeCard(0);
    }
}

TEST_F(NightTest, TheHeroComesOutBelowTheHelicopterWhichCoversNoPanel) {
    EnterNight();
    TakeFirstCards();
    const Object& helicopter = *World::Find("NightFlight/craft");
    const Canvas& panels = *World::Find("hudRight")->Get<Canvas>();
    const Hero& hero = BattleManager::CurrentBattle().hero;
    int framesOnRope = 0;
    // The condition serves as a probe that looks at the scene each time it is asked, until the
    // hero has landed and fights.
    ASSERT_TRUE(Until(
        [&] {
            const SkeletonView& figure = hero.Skeleton();
            // The figure may have no data yet, so that is checked before the name of its clip is
            // read. Moments without the helicopter or the rope are skipped.
            if (!helicopter.IsActive() || !figure.Data() || figure.Data()->ClipName(figure.Clip()) != "rope")
                return Fighting();
            ++framesOnRope;
            // Screen heights grow upwards here, so the smaller value is the lower place.
            EXPECT_LT(Camera::Main()->ToScreen(hero.Position()).y, helicopter.WorldRect().Center().y);
            // A canvas with a lower order is drawn first, so the panels cover the helicopter where
            // they overlap.
            EXPECT_LT(helicopter.Get<Canvas>()->Order(), panels.Order());
            return Fighting();
        },
        20));
    // Without this, the test would also pass if the rope clip never played, because the checks
    // above would then be skipped.
    EXPECT_GT(framesOnRope, 30);
}

TEST_F(NightTest, ARefusedReportPaysNothingAndIsSentOnlyOnceMore) {
    // A third report would be accepted.
    SetFault({.path = "hn/result", .code = RefusalCode, .times = 2});
    EnterNight();
    TakeCardsAndLand();
    Leave();
    Views::Back();  // Closes the server's message.
    Run(0.3);
    // A refused report shows no amount at all, unlike an accepted one without coins, which shows
    // "+0".
    EXPECT_EQ(Says("NightReport/sheet/reward/coins"), "");
    Tap("NightReport/sheet/reward/bonus0/buy");
    EXPECT_EQ(Coins(), 500);
    // This sends the report for the second time, and the second refusal meets it. The player gets
    // back to the lobby all the same, with his coins and both tries untouched.
    Tap("NightReport/sheet/reward/send");
    ASSERT_TRUE(Until([] { return Screens::IsOpen("Night"); }, 10));
    EXPECT_EQ(Coins(), 500);
    EXPECT_EQ(night.state.joinCnt, 2);
}

TEST_F(NightTest, AReportThatTheServerCanNeverAcceptHoldsThePlayerOnlyOnce) {
    SetFault({.path = "hn/result", .code = 50099});
    EnterNight();
    TakeCardsAndLand();
    Leave();
    // The message may come late, so the limit is far above the 10 or 20 of the other waits. Only
    // the start of the text is compared.
    ASSERT_TRUE(Until([] { return Says("messagePopup/message").starts_with("500-"); }, 330));
    Tap("messagePopup/yes");
    Tap("NightReport/sheet/reward/send");
    EXPECT_TRUE(Until([] { return Screens::IsOpen("Night"); }, 10));
}

TEST_F(NightTest, QuickTapsTakeNoCardBeforeItIsSeen) {
    EnterNight();
    TakeCard(0);
    ASSERT_EQ(Says("CardTable/sheet/count/label"), "2 / 2");  // The second of two passive skills.
    // The place is looked up once, and the touches go straight to it, whatever the table shows
    // there at that moment.
    const Vec2 card = ScreenPosition(World::Find("CardTable/sheet/cards/card0"));
    // The taps come 0.25 seconds apart and go on for 3.75 seconds, longer than the cards need to
    // turn over. None of them may take a card; only the tap after the pause of 0.6 seconds does.
    for (int tap = 0; tap < 15; ++tap) {
        Run(0.2);
        Input::PressTouch(card);
        Run(0.05);
        Input::ReleaseTouch();
    }
    EXPECT_TRUE(Seen("CardTable/sheet/cards/card2/front"));
    EXPECT_EQ(Says("CardTable/sheet/count/label"), "2 / 2");
    Run(0.6);
    Tap("CardTable/sheet/cards/card0");
    EXPECT_TRUE(Until([] { return Says("CardTable/sheet/count/label") == "1 / 4"; }, 3))
        << "the first of four active skills comes next";
}

TEST_F(NightTest, LeavingRightAfterTheLandingPaysNothing) {
    EnterNight();
    TakeCardsAndLand();
    // No level was gained, so the report is accepted but worth nothing, and a bonus on it would be
    // a share of zero. Buying one is therefore refused with a message.
    Leave();
    EXPECT_EQ(Says("NightReport/sheet/paper/stamp/grade"), "F");
    EXPECT_EQ(Says("NightReport/sheet/reward/coins"), "+0");
    EXPECT_EQ(Coins(), 500);
    Tap("NightReport/sheet/reward/bonus0/buy");
    EXPECT_TRUE(IsShown("This night brought no coins."));
}

TEST_F(NightTest, ANightCountsOnceEvenIfAnswersAreLost) {
    EnterNight();
    TakeCardsAndLand();
    GainLevel();
    TakeCard(0);
    // The server books the report, but its answer is lost, so the client sends it again. The
    // repeat must neither pay another 21 coins nor spend the second try: 521 and 1 are expected,
    // not 542 and 0. This has to be set before Leave, which sends the report.
    LoseAnswerOnce("hn/result");
    Leave();
    ASSERT_TRUE(Until([] { return Coins() == 521; }, 20));
    EXPECT_EQ(Stored().play.playHordeNight->joinCnt, 1);
    SetFault({.path = "hn/result/bonus", .status = 302, .times = 1});  // The server can't be reached.
    Tap("NightReport/sheet/reward/bonus0/buy");
    Tap("messagePopup/yes");
    LoseAnswerOnce("hn/result/bonus");
    Tap("NightReport/sheet/reward/bonus0/buy");
    // The bonus is counted once in the same way. Booked twice, it would bring the coins to 541 and
    // leave no gems.
    ASSERT_TRUE(Until([] { return Coins() == 531; }, 20));
    // Every new player has 100 gems, and SetUp adds 100.
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::Gems), 100) << "the first bonus costs 100 gems";
}

// A player who presses back and lets the game sleep at every step can still play his whole night.
TEST_F(NightTest, BackKeyAndSleepDisturbNoStep) {
    EnterNight();
    // One round lasts 0.8 seconds: the back key, then the sleep screen opened and closed over
    // whatever is shown.
    const auto disturb = [this] {
        Do("back");
        Run(0.2);
        Screens::Open("Sleep");
        Run(0.3);
        Screens::ForceClose("Sleep");
        Run(0.3);
    };
    // Cards are taken only when the third one is face up, so a round in which they are still
    // turning just disturbs them. The limit of 60 rounds ends the loop if the night gets stuck.
    for (int step = 0; step < 60 && !Fighting(); ++step) {
        disturb();
        if (Seen("CardTable/sheet/cards/card2/front")) Tap("CardTable/sheet/cards/card0");
    }
    ASSERT_TRUE(Fighting());
    Do("back");
    EXPECT_TRUE(Seen("questionPopup")) << "the back key asks whether to leave";
    // The second press closes the question again, so that the fight can go on.
    Do("back");
    GainLevel();
    Run(1);
    disturb();
    // Waking up must not set the fight going while cards are still waiting for a choice.
    EXPECT_EQ(Time::Scale(), 0);
    Tap("CardTable/sheet/cards/card0");
    Run(0.5);
    // This night ends by a defeat and not by leaving, and its report still pays the 21 coins once.
    BattleManager::CurrentBattle().flow.Lose();
    for (int step = 0; step < 20 && !Screens::IsOpen("NightReport"); ++step) disturb();
    disturb();
    Run(2);
    EXPECT_EQ(Coins(), 521);
    Tap("NightReport/sheet/reward/send");
    ASSERT_TRUE(Until(InLobby, 10));
    EXPECT_EQ(GetEquippedSets(), SetChoice{});
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(NightTest, EveryCardHasItsPictureAndRoomForItsTextInEachLanguage) {
    EnterNight();
    const auto faces = World::Find("CardTable/sheet/cards")->GetAll<NightCard>();
    for (const eLanguage language :
         {eLanguage::Korean, eLanguage::Japanese, eLanguage::ChineseTraditional, eLanguage::English}) {
        Language::Apply(language);
        // The cards are shown in groups as large as the table. The last group is filled up with
        // the last card: with 3 faces and 8 cards, it starts at 6 and shows 6, 7 and 7.
        for (size_t card = 0; card < night.cards.size(); card += faces.size()) {
            for (size_t n = 0; n < faces.size(); ++n) {
                faces[n]->ShowFaceDown(night.cards[std::min(card + n, night.cards.size() - 1)]);
                faces[n]->TurnOver();
            }
            // The text and pictures of the front can be checked only after the turn, so the wait
            // is a little longer than it.
            Run(NightCard::TurnSeconds + 0.05);
            for (const NightCard* face : faces) {
                for (Label* label : face->object->GetAll<Label>(false)) {
                    EXPECT_FALSE(label->IsOverflowing()) << label->Text();
                    EXPECT_EQ(label->Text().find("HordeNight"), std::string::npos)
                        << label->Text() << " is a key without a text";
                }
                for (const Image* image : face->object->GetAll<Image>(false))
                    EXPECT_NE(image->GetSprite(), Pictures::Placeholder()) << image->object->Path();
            }
        }
    }
    faces[0]->ShowFaceDown(
        {.kind = eSelectionKinds::Utility, .effect = eSelection::Slot3DmgInc, .effectValue = 250'000});
    faces[0]->TurnOver();
    Run(NightCard::TurnSeconds + 0.05);
    EXPECT_EQ(Says("card0/front/special/slot"), "3") << "the slot of the skill that the card changes";
}

TEST_F(NightTest, WithoutATryLeftThePlayerWaitsForTheNextDay) {
    const std::string enter = "Night/sheet/operation/overview/detail/enter";
    // The tries are set to 0 on the server and in the client's copy, because the client doesn't
    // ask again by itself here. Refresh then redraws the lobby from that copy.
    client.Server().EditPlayers([](Player& player) { player.play.playHordeNight->joinCnt = 0; });
    night.state.joinCnt = 0;
    Screens::Find("Night")->Refresh();
    Tap(enter);
    EXPECT_TRUE(IsShown("New tries in"));
    EXPECT_FALSE(Screens::IsOpen("BattlePresets"));
    // A whole day in seconds passes one change of day from any time of day, so the tries come back
    // once.
    Clock::Advance(86400);
    ASSERT_TRUE(Until([] { return night.state.joinCnt == 2; }, 90));
    EXPECT_EQ(Says(enter + "/price/label"), "2 / 2");
}

TEST_F(NightTest, APotionGrowsStepByStepAndIsThenUsed) {
    const std::string brewing = "Night/sheet/operation/brewing/", buttons = brewing + "detail/buttons/";
    // Returns a copy of the path as it is now, so a path stored from it stays the same when the
    // potion is used.
    const auto brewedPath = [] { return *GetHordeNightPotion(Const->SaveType, 1); };
    Tap("Night/sheet/operation/overview/potions/potion1");
    Run(0.3);
    Tap(buttons + "brew");
    Run(0.8);
    EXPECT_EQ(brewedPath().front(), 0) << "the center comes first";
    Tap(buttons + "startOver");
    Run(0.5);
    // Starting over neither removes the only cell nor pays back its price, so the coins stay at
    // 500 - 20 = 480.
    EXPECT_EQ(brewedPath().front(), 0) << "there is nothing to start over yet";
    EXPECT_EQ(Coins(), 480);  // A step costs 20.
    while (CanPotionGrow(brewedPath())) {
        Tap(buttons + "brew");
        Run(0.8);
    }
    ExpectViewFits("night potion");
    // The same button asks whether to use the potion once its path can't grow any more.
    Tap(buttons + "brew");
    Run(0.3);
    ExpectViewFits("night use potion");
    Do("back");
    Run(0.2);
    EXPECT_TRUE(Seen(brewing + "board")) << "only the question is closed";
    Tap(buttons + "brew");
    Run(0.7);
    // Using the potion empties the brewing path, so it is stored first and compared with the one
    // in use afterwards.
    const std::vector<int> brewed = brewedPath();
    Do("key return");
    Run(0.5);
    EXPECT_EQ(*GetHordeNightPotion(Const->EquipType, 1), brewed);
    EXPECT_EQ(brewedPath().front(), -1);
    EXPECT_GT(GetPotionTotalLevel(), 0);
    EXPECT_FALSE(Seen(brewing + "board"));
}

TEST_F(NightTest, AFinishedPotionIsPouredOutOnlyAfterAQuestion) {
    // A path over cells of all effects, and the best one, which goes straight through those of its own.
    const std::vector weak{0, 1, 2, 3, 4, 5, 6}, best{0, 2, 10, 24, 39, -1, -1};
    const std::string buttons = "Night/sheet/operation/brewing/detail/buttons/";
    const auto setPotions = [](const std::vector<int>& used, const std::vector<int>& brewed) {
        // The first pair fills the potions in use, the second one those being brewed.
        for (const auto& [set, path] : {std::pair(Const->EquipType, used), {Const->SaveType, brewed}}) {
            cHordeNightEnhance potions(set);
            potions.potion[1] = path;
            SetPotionState(potions);
        }
        Screens::Find("Night")->Refresh();
        Run(0.1);
    };
    setPotions(best, weak);
    Tap("Night/sheet/operation/overview/potions/potion1");
    Run(0.3);
    Tap(buttons + "startOver");
    Run(0.3);
    // Only a finished path brings up the question; the back key declines it, and the path stays as
    // it was.
    ASSERT_TRUE(Seen("questionPopup/yes"));
    Do("back");
    Run(0.3);
    EXPECT_EQ(*GetHordeNightPotion(Const->SaveType, 1), weak);
    // A path of -1 alone is empty, so the next step must start at the center, cell 0.
    setPotions(best, {-1, -1, -1, -1, -1, -1, -1});
    Tap(buttons + "brew");
    Run(0.8);
    EXPECT_EQ(GetHordeNightPotion(Const->SaveType, 1)->front(), 0) << "also if the best one is in use";
}

}  // namespace

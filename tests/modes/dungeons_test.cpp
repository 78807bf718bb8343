// The battle menu and its dungeons, by taps against the local server.

#include "store/families/dungeons.h"
#include "combat/fighters/hero.h"
#include "core/format_string.h"
#include "data/records/currency.h"
#include "main_layer/hud.h"
#include "modes/dungeons/dungeon_entry.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/awakening.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "tests/modes/modes_fixture.h"
#include "tests/ui/sample_screen.h"
#include "ui/screens/router.h"

namespace {

using namespace DataHandler;
using enum eBattleType;

constexpr const char* EnterButton = "dungeon/detail/buttons/enter";
// Indices count from 0, so 2 is the set behind tabSet3. It differs from SetChoice{}, which the
// stages use, so a check can tell whose sets the hero wears.
constexpr SetChoice ThirdSet{2, 2, 2, 2};
// The codes of the battle menu's tabs.
constexpr int GoldTab = 60100, StonesTab = 60200, BoltsTab = 60300, PetsTab = 60400, MasksTab = 60700,
              ChallengesTab = 86;

// A typical visit starts in the stages, goes through EnterDungeon or EnterTrial with the third
// sets, is decided by Win or Lose and ends in ExpectStagesAsLeft, which proves that nothing
// borrowed for the dungeon stays behind. An ASSERT that fails in a helper ends only that helper,
// and the test goes on after it.
class DungeonsTest : public ModesFixture {
protected:
    // Enters with all dungeons and trials unlocked.
    void EnterAsVeteran(std::function<void(Player&)> edit = {}) {
        // The test's own edit runs after StayInFirstStage, so it can override what that sets. The
        // function is captured by value, because the lambda may run when the parameter is gone.
        EnterAs({.stage = 210, .edit = [edit](Player& player) {
                     StayInFirstStage(player);
                     // Calling an empty std::function throws, and the default argument is empty.
                     if (edit) edit(player);
                 }});
    }
    // The cap belongs to the first armor set. It adds a quarter to the rewards.
    static void WearCapWithBonus(Player& player) {
        // Here 250'000 means 25 %: a reward of 100 becomes 125, which the tests compute as count *
        // 5 / 4.
        cArmor cap{.type = GoodsType::ArmorCap, .lv = 1};
        cap.extras.push_back({eEffectType::DgBonus, 250'000});
        // The slot stores the id that GrantArmor returns, so the cap has to be granted first.
        // Since only set 0 holds it, a hero who enters with the third sets fights without it.
        player.play.playUser->armorPresets[0][0] = GrantArmor(player, cap).id;
    }
    // Expects the BattlePresets screen to be opening. The stage fight goes on meanwhile, and the
    // confirming tap waits for a moment in which it is running, as it may be refused between two
    // fights.
    void ChooseSetAndEnter() {
        Run(0.3);
        Tap("BattlePresets/rail/tabSet3");
        TapInFight("BattlePresets/sheet/buttons/confirmButton");
    }
    // Returns shortly after the confirming tap. The battle then has the dungeon's type, but its
    // fight need not have begun. Win, Lose and TapInFight wait for that themselves; other steps
    // have to do so on their own.
    void EnterDungeon(const std::string& tab = "tabGold") {
        OpenScreen("BattleMenu");
        Tap(tab);
        Run(0.2);
        Tap(EnterButton);
        ChooseSetAndEnter();
    }
    // Opens the set choice directly, without the battle menu. Screens::Open returns false if the
    // trial can't be entered now, for example during another one.
    void EnterTrial(eBattleType trial) {
        ASSERT_TRUE(Until(Fighting));
        ASSERT_TRUE(Screens::Open("DungeonRun", {.number = int(trial)}));
        ChooseSetAndEnter();
        ASSERT_EQ(BattleManager::Type(), trial);
    }
    // Holds only for players made by EnterAsVeteran, who repeat stage 101, that is chapter 1,
    // stage 1. It first waits for the stage fight, because the way back takes a while, and then
    // checks that sets, input, game speed and menu button are as before.
    void ExpectStagesAsLeft() {
        EXPECT_TRUE(Until([] { return InStages() && Fighting(); }, 15));
        EXPECT_EQ(GetEquippedSets(), SetChoice{});
        EXPECT_EQ(PlayData->curStage, 101);
        EXPECT_FALSE(InputCover::IsOn());
        EXPECT_EQ(Time::Scale(), 1);
        EXPECT_TRUE(Seen("openBattleMenu"));
    }
    // Checks what the device and the server have stored about the Gold Vault.
    void ExpectGoldVault(int nextLevel, int tickets) {
        // Both records are held against the same numbers, so the check also fails if device and
        // server disagree. The level is the next one to play: 2 after the first win.
        for (const cPlayerDungeonInfo& play : {*dungeons.goldVault.state, *Stored().play.playDgGold})
            EXPECT_EQ(std::pair(play.lv, play.ticket), std::pair(nextLevel, tickets));
    }
};

TEST_F(DungeonsTest, EachIsPlayedRewardedAndSweptAndTheStagesAreAsTheyWereLeft) {
    EnterAsVeteran();
    // Read before the first visit and compared after the last, since a dungeon must not change
    // whether skills are used automatically.
    const bool automatic = BattleManager::CurrentBattle().combat.skills.IsAutomatic();
    // Has to follow the order of MenuDungeons, as the loop pairs the two by position.
    const char* tabs[] = {"tabGold", "tabStones", "tabPets", "tabBolts", "tabMasks"};
    for (int tab = 0; const DungeonEntry& dungeon : DungeonEntry::MenuDungeons()) {
        SCOPED_TRACE(tabs[tab]);
        const nReward reward = dungeon.Row().diffs[0].rewards[0];
        // Counts anew at each call, so it serves before and after a reward. Each dungeon pays
        // another kind of goods.
        const auto held = [&] { return GetGoodsCount(reward.rewardType, reward.rewardId); };
        EnterDungeon(tabs[tab++]);
        EXPECT_EQ(BattleManager::Type(), dungeon.type);
        EXPECT_EQ(Views::TopCode(), 0);
        EXPECT_EQ(GetEquippedSets(), ThirdSet);
        // The two tickets are used up in this round: the win takes one, the sweep the other, and
        // the last tap on the enter button finds none.
        EXPECT_EQ(dungeon.State().ticket, 2) << "entering costs nothing yet";

        BigInt before = held();
        Win();
        EXPECT_TRUE(Until([] { return Seen("rewardWindow"); }, 1));
        EXPECT_EQ(held(), before + reward.rewardCount);
        ExpectStagesAsLeft();

        OpenScreen("BattleMenu");
        EXPECT_EQ(Says("dungeon/detail/nameText"), "Level 2");
        // Counts the visible second tiles in lines of goods. Compared with a bool, the count must
        // be 1 if the sweep brings several kinds of goods and 0 if it brings one.
        const auto secondRewardTiles = [] {
            return std::ranges::count_if(World::FindAll("TilesLine/goods1"), CanBeSeen);
        };
        Tap("dungeon/shelf/content/cell0");
        EXPECT_EQ(secondRewardTiles(), std::ssize(DungeonRules::SweepRewards(dungeon.Row().diffs[0], 0)) > 1)
            << "a won level lists what a sweep brings";
        // Selects level 2, which isn't won yet. The sweep must still be one of level 1, the
        // highest level won, as the popup's title shows.
        Tap("dungeon/shelf/content/cell1");
        before = held();
        Tap("sweep");
        Run(0.3);
        EXPECT_EQ(Says("itemUsePopup/title"), "Sweep level 1");
        Tap("itemUsePopup/yes");
        EXPECT_TRUE(Until([] { return Seen("goodsPopup") && !InputCover::IsOn(); }, 2));
        EXPECT_EQ(held(), before + reward.rewardCount);
        Do("back");
        Run(0.3);
        Tap(EnterButton);
        EXPECT_TRUE(IsShown("No ticket left"));
        Views::CloseAll();
        Run(0.3);
    }
    EXPECT_EQ(BattleManager::CurrentBattle().combat.skills.IsAutomatic(), automatic);

    // A copy, because coming back loads the goods anew. Stones and bolts must match exactly, while
    // gold may have grown in the meantime, so only a loss of it is an error.
    const cGoodsData goods = *Goods;
    ComeBack();
    EXPECT_EQ(std::tuple(Goods->gearReinStone, Goods->bolt), std::tuple(goods.gearReinStone, goods.bolt));
    EXPECT_GE(Goods->gold, goods.gold);
    for (const DungeonEntry& dungeon : DungeonEntry::MenuDungeons()) {
        const cPlayerDungeonInfo& play = dungeon.State();
        // Level 2 comes next after one win, both tickets are spent, and index 2 is the third set,
        // remembered for the next visit.
        EXPECT_EQ(std::tuple(play.lv, play.ticket, play.useTotalPreset), std::tuple(2, 0, 2));
    }
}

TEST_F(DungeonsTest, ASweepPaysThePassiveSkillsBonusEvenIfTheStageChanges) {
    constexpr int TreasureNose = 4;  // A passive skill. Its two awakened effects make sweeps pay 30 % more.
    EnterAsVeteran([](Player& player) {
        // Next level 2 means that level 1 is won, without which there is nothing to sweep. Four
        // tickets are enough for both sweeps.
        player.play.playDgReinStone->lv = 2;
        player.play.playDgReinStone->ticket = 4;
    });
    constexpr bool isOwned = true;
    cSkill skill(TreasureNose, isOwned);
    skill.awakenLevel = Const->SecondAwaken;
    SetSkillState(GoodsType::PassiveSkill, skill);
    // Fills the first slot for passive skills. Sweeps count the bonus at once, fights only after 15 seconds.
    FillSkillSlot(PlayData->usePreset, int(Skills::ActiveSlotsPerSet), TreasureNose);
    const DungeonEntry& quarry = *DungeonEntry::Of(EnhanceStoneDungeon);
    const BigInt plain = quarry.Row().diffs[0].rewards[0].rewardCount;
    OpenScreen("BattleMenu");
    Tap("tabStones");
    // In the second round the stage changes between opening the popup and confirming it. The new
    // fight doesn't count the passive bonus yet, so a sweep that took its bonus from the fight
    // would pay too little.
    for (const bool stageChanges : {false, true}) {
        const int before = Goods->gearReinStone;
        Tap("sweep");
        Run(0.3);
        if (stageChanges) BattleManager::GoToStage(1, 2);
        Tap("itemUsePopup/yes");
        EXPECT_TRUE(Until([] { return Seen("goodsPopup") && !InputCover::IsOn(); }, 2));
        // The multiplication comes first, as whole numbers are divided: 100 * 13 / 10 is 130, but
        // 13 / 10 alone would be 1.
        EXPECT_EQ(Goods->gearReinStone - before, plain * 13 / 10) << "stage changes: " << stageChanges;
        Do("back");
        Run(0.3);
    }
}

TEST_F(DungeonsTest, WithAutoAdvanceTheNextLevelComesByItselfUntilTheTicketsAreGone) {
    // The four tickets pay for four wins: level 1 without auto-advance, which leads back to the
    // stages, and then levels 2, 3 and 4 in one visit.
    EnterAsVeteran([](Player& player) { player.play.playDgGold->ticket = 4; });
    EnterDungeon();
    Win();
    ExpectStagesAsLeft();
    ExpectGoldVault(2, 3);
    EnterDungeon();
    Tap("rightTop/autoNext");
    // The visit starts at level 2, so the first win here leads to level 3 and the second to level
    // 4. The sets must stay the chosen ones from level to level.
    for (const char* title : {"Gold Vault 3", "Gold Vault 4"}) {
        Win();
        ASSERT_TRUE(Until(Fighting, 6));
        EXPECT_EQ(Says("battleTitle"), title);
        EXPECT_EQ(GetEquippedSets(), ThirdSet);
    }
    // Wins level 4 with the last ticket. Auto-advance is still on, but without a ticket it has to
    // end the visit.
    Win();
    ExpectStagesAsLeft();
    ExpectGoldVault(5, 0);
}

TEST_F(DungeonsTest, TheLastLevelEndsTheVisitAndIsSweptForManyTickets) {
    // Level 100 is the last. The win takes one of the four tickets and leaves three for the sweep.
    EnterAsVeteran([](Player& player) { *player.play.playDgPet = {.lv = 100, .ticket = 4}; });
    OpenScreen("BattleMenu");
    // Turned on in the menu, the switch must also hold in the fight. The win then has no next
    // level to go to and must return to the stages.
    Tap("dungeon/detail/autoNext");
    Views::CloseAll();
    EnterDungeon("tabPets");
    EXPECT_TRUE(Hud::AutoNext());
    Win();
    ExpectStagesAsLeft();

    OpenScreen("BattleMenu");
    Tap(EnterButton);
    EXPECT_TRUE(IsShown("cleared every level"));
    // Levels are stored from index 0, so level 100 is diffs[99]. Its second reward is a box, which
    // is counted by GetBoxCount.
    const nReward box = dungeons.petMeadow.row->diffs[99].rewards[1];
    const int boxes = GetBoxCount(box.rewardId);
    Tap("sweep");
    Run(0.3);
    Tap("itemUsePopup/count/buttons/most");
    Tap("itemUsePopup/yes");
    Run(1);
    EXPECT_EQ(GetBoxCount(box.rewardId), boxes + 3);
    EXPECT_EQ(dungeons.petMeadow.state->ticket, 0);
    EXPECT_FALSE(Hud::AutoNext()) << "a sweep turns auto-advance off";
}

TEST_F(DungeonsTest, LeavingLosingAndRunningOutOfTimeCostNoTicket) {
    EnterAsVeteran();
    EnterDungeon();
    TapInFight("rightTop/leave");
    // The question stops the game. Going back must let time run again within the same dungeon, and
    // leaving must restore it too, which ExpectStagesAsLeft checks.
    EXPECT_EQ(Time::Scale(), 0);
    Do("back");
    Run(0.3);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(BattleManager::Type(), GoldDungeon);
    TapInFight("rightTop/leave");
    Run(0.3);
    Tap("questionPopup/yes");
    ExpectStagesAsLeft();
    // A visit that is left isn't even counted as a try on the server.
    EXPECT_EQ(Stored().play.playDgGold->totalTry, 0);
    OpenScreen("BattleMenu");
    Tap(EnterButton);
    Run(0.3);
    EXPECT_EQ(Says("BattlePresets/stage/top/label"), "Set 3") << "the set that was chosen last";
    Views::CloseAll();

    // The fight is lost while the question is still open. The question has to close by itself, or
    // it would stay over the stages.
    EnterDungeon();
    TapInFight("rightTop/leave");
    Lose();
    ExpectStagesAsLeft();
    EXPECT_FALSE(Seen("questionPopup"));

    // Shortens the time limit, so that the next visit ends without a win or a tap.
    dungeons.goldVault.row->timeOut = 2;
    EnterDungeon();
    ExpectStagesAsLeft();
    // The loss and the timeout count as failures, the visit that was left doesn't. The level and
    // both tickets remain.
    EXPECT_EQ(dungeons.goldVault.state->totalFail, 2);
    ExpectGoldVault(1, 2);
}

TEST_F(DungeonsTest, AGameThatIsClosedAtAnyMomentComesBackWithThePlayersOwnSets) {
    EnterAsVeteran([](Player& player) {
        Grant(player, GoodsType::Pet, 1, 1);
        Grant(player, GoodsType::ActiveSkill, 1, 1);
        // Gives the first sets of pets and skills something to hold, so that the player's own sets
        // aren't all empty.
        player.play.playUser->petPresets[0][0] = player.play.playUser->skillPresets[0][0] = 1;
    });
    const struct {
        const char* name;
        std::function<void()> reach;
        // The same player goes through all moments in order. The first three end without a win and
        // keep 2 tickets; the last one wins level 1 on the server, hence level 2 and 1 ticket.
        int nextLevel, tickets;  // Expected afterwards. Wins at earlier moments count, too.
    } moments[] = {{"on the way in", [] { Run(1); }, 1, 2},
                   {"in the fight, after a save",
                    [] {
                        Until(Fighting);
                        // A save in the middle of the dungeon must not store the borrowed sets as
                        // the player's own.
                        SaveService::StartSave();
                        Run(1);
                    },
                    1, 2},
                   {"at the question", [this] { TapInFight("rightTop/leave"); }, 1, 2},
                   {"after a win whose answer is lost",
                    [this] {
                        // The server books the win, but its answer gets lost. The device still has
                        // level 1 until the player enters again and receives what the server
                        // stored.
                        SetFault({.path = "dg/gold", .drop = true});
                        Win();
                        Run(0.5);
                        ASSERT_EQ(dungeons.goldVault.state->lv, 1) << "the device can't know of the win yet";
                    },
                    2, 1}};
    for (const auto& moment : moments) {
        SCOPED_TRACE(moment.name);
        EnterDungeon();
        moment.reach();
        // Makes sure that the third sets are really worn at this moment; otherwise the checks
        // after the return would prove nothing. The server must keep index 0 all the while.
        ASSERT_EQ(GetEquippedSets(), ThirdSet);
        EXPECT_EQ(Stored().play.playUser->usePetPreset, 0);
        EnterAgain();
        Views::CloseAll();
        ExpectStagesAsLeft();
        ExpectGoldVault(moment.nextLevel, moment.tickets);
    }
}

TEST_F(DungeonsTest, AReportThatFailsCostsNothingAndOneWhoseAnswerIsLostPaysOnce) {
    EnterAsVeteran();
    // Accepts either message, since a refusal and a lost connection may be reported by different
    // popups.
    const auto closeMessage = [this] {
        ASSERT_TRUE(Until([] { return Seen("messagePopup") || Seen("networkPopup"); }));
        Run(0.3);
        Tap(Seen("messagePopup") ? "messagePopup/yes" : "networkPopup/yes");
    };
    // A refused report leaves the win without effect: still level 1 and 2 tickets.
    RefuseOnce("dg/gold");
    EnterDungeon();
    Win();
    closeMessage();
    ExpectStagesAsLeft();
    ExpectGoldVault(1, 2);

    // Here the server has booked the win, and the report must not be paid a second time: one
    // reward, level 2 and 1 ticket.
    LoseAnswerOnce("dg/gold");
    EnterDungeon();
    // Read inside the dungeon, so that gold from the stages before it doesn't blur the difference.
    const BigInt gold = Goods->gold;
    Win();
    ASSERT_TRUE(Until([] { return Seen("rewardWindow"); }, 3));
    EXPECT_EQ(Goods->gold, gold + dungeons.goldVault.row->diffs[0].rewards[0].rewardCount);
    ExpectStagesAsLeft();
    ExpectGoldVault(2, 1);

    RefuseOnce("dg/gold");
    OpenScreen("BattleMenu");
    Tap("sweep");
    Run(0.3);
    Tap("itemUsePopup/yes");
    closeMessage();
    EXPECT_EQ(Views::TopCode(), GoldTab) << "a sweep that fails leaves no popup open";
    ExpectGoldVault(2, 1);
    Views::CloseAll();

    EnterDungeon();
    ASSERT_TRUE(Until(Fighting));
    // Stops the server only once the fight runs, so that just the report of the loss fails. The
    // player must get back to the stages all the same, and only the device's ticket count is
    // checked afterwards.
    client.Server().Stop();
    Lose();
    closeMessage();
    Run(6);
    Views::CloseAll();
    ExpectStagesAsLeft();
    EXPECT_EQ(dungeons.goldVault.state->ticket, 1);
}

TEST_F(DungeonsTest, AWinBringsTheBonusOfTheMenuEvenIfTheSelectedSetsHaveNone) {
    EnterAsVeteran(WearCapWithBonus);
    const nReward& reward = dungeons.stoneQuarry.row->diffs[0].rewards[0];
    const int before = Goods->gearReinStone;
    // Enters with the third sets, while the cap is in the first. The reward must still be 5 / 4 of
    // the table's, the bonus that the menu showed.
    EnterDungeon("tabStones");
    Win();
    ExpectStagesAsLeft();
    EXPECT_EQ(Goods->gearReinStone - before, reward.rewardCount * 5 / 4);
}

TEST_F(DungeonsTest, ASweepBringsWhatItsPopupPromisesWithTheBonusOfTheArmor) {
    EnterAsVeteran([](Player& player) {
        WearCapWithBonus(player);
        for (auto dungeon : {&nPlayData::playDgReinStone, &nPlayData::playDgPet,
                             &nPlayData::playDgAwakenStone, &nPlayData::playDgRelic})
            *(player.play.*dungeon) = {.lv = 2, .ticket = 5};
    });
    OpenScreen("BattleMenu");
    for (const auto& [tab, type] : {std::pair("tabStones", EnhanceStoneDungeon),
                                    {"tabPets", PetDungeon},
                                    {"tabBolts", AwakenStoneDungeon},
                                    {"tabMasks", RelicDungeon}}) {
        SCOPED_TRACE(tab);
        const DungeonEntry& dungeon = *DungeonEntry::Of(type);
        const nReward& reward = dungeon.Row().diffs[0].rewards[0];
        const auto held = [&] { return GetGoodsCount(reward.rewardType, reward.rewardId); };
        const BigInt before = held(), each = reward.rewardCount * 5 / 4;
        Tap(tab);
        Run(0.3);
        EXPECT_TRUE(IsShown("+25"));
        Tap("sweep");
        Run(0.3);
        // Raises the count from 1 to 2, so the popup must show 2 tickets and twice the reward with
        // its bonus.
        Tap("itemUsePopup/count/buttons/more");
        EXPECT_EQ(Says("itemUsePopup/tiles/used/countText"), "2");
        EXPECT_EQ(Says("itemUsePopup/tiles/result/countText"), FormatString::TextBigNumber(each * 2));
        Tap("itemUsePopup/yes");
        Run(1);
        EXPECT_EQ(held(), before + each * 2);
        // The report and the answers below are made by hand and don't reach the server. They show
        // how HandleAnswer treats an answer that lacks parts.
        const nDungeonTryInfo sweeps = dungeon.MakeSweepReport(3);
        EXPECT_EQ(dungeon.HandleAnswer(sweeps, {.playCurrency = *Goods})[0].propertyCount, each * 3)
            << "if the answer has no list of rewards, the table's are used";
        // A list that is present but empty means that nothing was won. Only a missing list makes
        // the table's rewards count.
        const nDungeonResultReturn nothing{.playCurrency = *Goods, .result = std::vector<nGoods>()};
        EXPECT_TRUE(dungeon.HandleAnswer(sweeps, nothing).empty());
        EXPECT_TRUE(dungeon.HandleAnswer(sweeps, {}).empty()) << "without the player's goods, none came";
        Do("back");
        Run(0.3);
    }
}

TEST_F(DungeonsTest, TheTrialsAwakenTheHeroAndBuildHisRobot) {
    EnterAsVeteran();
    Hud::SetAutoNext(true);  // Trials must ignore it.
    const BigInt dice = GetGoodsCount(GoodsType::Currency, Currency::Dice);

    EnterTrial(AwakenDungeon);
    EXPECT_FALSE(Screens::Open("DungeonRun", {.number = int(RobotDungeon)})) << "during another trial";
    Win();
    EXPECT_TRUE(Until([] { return Seen("awakeningWindow"); }, 2));
    // The windows come one after the other: the reward may show only when the awakening is closed.
    EXPECT_TRUE(Until([] { return Seen("rewardWindow") && !Seen("awakeningWindow"); }, 3));
    // Being back in the stages after one win also shows that the trial ignored auto-advance.
    ExpectStagesAsLeft();
    EXPECT_EQ(awakening.state->awaken, 1);
    EXPECT_GT(StatTotals::Instance.Value(StatSource::AwakenLevel, eEffectType::AtkBuff), 0);
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::Dice), dice + 50)
        << "the reward of the trial's first level";

    EnterTrial(RobotDungeon);
    Win();
    ExpectStagesAsLeft();
    EXPECT_TRUE(GetNewestRobot()->have);
    EXPECT_FALSE(Screens::Open("DungeonRun", {.number = int(RobotDungeon)}))
        << "the new robot has to be enhanced first";
    EXPECT_TRUE(Until([] { return IsShown("Enhance your robot"); }, 1));

    // Loads the player again, which shows that the awakening and the robot were stored and didn't
    // exist on the device alone.
    ComeBack();
    EXPECT_EQ(std::tuple(GetAwakenLevel(), awakening.state->awaken, GetRobotTotalLevel()),
              std::tuple(1, 1, 1));
}

TEST_F(DungeonsTest, ChallengesOpenOnTheirFirstTab) {
    EnterAs({.stage = 350});
    const struct {
        eMoveType jump;
        const char *firstPage, *otherTab;
    } challenges[] = {{eMoveType::Pvp, "Arena/sheet/lobby", "Arena/rail/tabRewards"},
                      {eMoveType::Arcade, "Arcade/sheet/season", "Arcade/rail/tabLast"},
                      {eMoveType::HordeNight, "Night/sheet/operation", "Night/rail/tabGrades"}};
    for (const auto& [jump, firstPage, otherTab] : challenges) {
        Router::Jump(jump);
        Run(0.5);
        Tap(otherTab);
        Run(0.5);
        // Proves that the other tab was really shown. Without this, the last check would pass even
        // if a jump to an open screen did nothing.
        EXPECT_FALSE(Seen(firstPage));
        Router::Jump(jump);
        Run(0.5);
        EXPECT_TRUE(Seen(firstPage)) << firstPage;
    }
}

TEST_F(DungeonsTest, LocksTellWhatOpensThemAndJumpsLeadToTheirTabs) {
    EnterAs({});
    Tap("openBattleMenu");
    Run(0.3);
    EXPECT_EQ(Views::TopCode(), 0);
    EXPECT_TRUE(IsShown(FormatString::TextOpenStageClear(dungeons.goldVault.row->openStage)));

    // Far enough for the Stone Quarry and the Gold Vault, but not for the Pet Meadow, whose jump
    // is refused below.
    PlayData->clearStage = dungeons.stoneQuarry.row->openStage;
    // The order matters: the Gold Vault comes last, so its tab is the one the menu must still show
    // after the refused jump.
    for (const auto& [jump, code] :
         {std::pair{eMoveType::DgStone, StonesTab}, {eMoveType::DgGold, GoldTab}}) {
        Router::Jump(jump);
        EXPECT_EQ(Views::TopCode(), code);
    }
    Router::JumpOrExplain(eMoveType::DgPet);  // It unlocks later.
    EXPECT_TRUE(IsShown(FormatString::TextOpenStageClear(dungeons.petMeadow.row->openStage)));
    EXPECT_EQ(Views::TopCode(), GoldTab) << "the menu opens on the tab shown last";
    EXPECT_TRUE(GetTimesMet({eContentType::QuestMission, eCondition::OpenBattle, 1, 1}))
        << "opening the battle menu counts for goals";
    Run(0.3);
    Tap("sweep");
    EXPECT_TRUE(IsShown("Clear a level first"));
    // Level 2 can be selected but not entered, because level 1 isn't won. The menu stays open
    // after the refusal.
    Tap("dungeon/shelf/content/cell1");
    Tap(EnterButton);
    EXPECT_TRUE(IsShown("Clear the previous level"));
    EXPECT_EQ(Views::TopCode(), GoldTab);
}

TEST_F(DungeonsTest, TheWinThatOpensADungeonLeadsToIt) {
    EnterAs({});
    // In the order of MenuDungeons, not of the codes: pets come before bolts.
    const int codes[] = {GoldTab, StonesTab, PetsTab, BoltsTab, MasksTab};
    for (int tab = 0; const DungeonEntry& dungeon : DungeonEntry::MenuDungeons()) {
        const int stage = dungeon.Row().openStage;
        // Puts the player just before the stage that opens the dungeon, so that this very win
        // unlocks it. An opening stage of 210, for example, gives 209 here and GoToStage(2, 10)
        // below.
        PlayData->clearStage = stage - 1;
        SaveService::StartSave();
        Run(0.5);
        BattleManager::GoToStage(stage / 100, stage % 100);
        Win();
        Tap("unlockSheet/banner/go");
        EXPECT_EQ(Views::TopCode(), codes[tab++]) << stage;
        Run(0.3);
        Tap(EnterButton);
        EXPECT_TRUE(Screens::IsOpen("BattlePresets"));
        Views::CloseAll();
    }
}

TEST_F(DungeonsTest, ALockedChallengeTellsWhatUnlocksItAndAnUnlockedOneOpens) {
    EnterAsVeteran();
    SampleScreen& arena = SampleScreen::Add("Arena");
    // The player has cleared stage 210, so the arena is just open, and the tower, one stage
    // further, is just locked.
    Const->pvpOpenStage = 210;
    Const->towerOpenStage = 211;
    OpenScreen("BattleMenu");
    Tap("tabChallenges");
    Run(0.2);
    EXPECT_EQ(Views::TopCode(), ChallengesTab);
    EXPECT_EQ(Says("tower/state"), "Unlocks after stage 2-11.");
    EXPECT_FALSE(Seen("tower/enter"));
    // The text must be empty exactly if the arcade's screen exists and its stage is reached, so
    // the check holds whatever the opening stage is.
    EXPECT_EQ(Says("arcade/state").empty(), Screens::Find("Arcade") && Const->arcadeOpenStage <= 210)
        << "a locked challenge tells why";
    ExpectViewFits("challenges");
    Tap("arena/enter");
    EXPECT_TRUE(arena.IsOpen());
    EXPECT_FALSE(Screens::IsOpen("BattleMenu"));
}

TEST_F(DungeonsTest, ANewDayFillsTheTicketsUpWhileTheMenuIsOpen) {
    EnterAsVeteran();
    // Two wins use up both tickets, so the 2 tickets seen later can only come from the new day.
    for (int level = 1; level <= 2; ++level) {
        EnterDungeon();
        Win();
        ExpectStagesAsLeft();
    }
    OpenScreen("BattleMenu");
    ExpectViewFits("dungeon");
    // Moves the clock by 86400 seconds, one whole day. The menu stays open and must notice the
    // change without being opened again.
    Clock::Advance(86400);
    ASSERT_TRUE(Until([] { return dungeons.goldVault.state->ticket == 2; }, 10));
    Run(0.3);
    Tap("sweep");
    ExpectViewFits("sweep", [this] {
        Do("back");
        Run(0.3);
        Tap("sweep");
    });
    Do("back");
    Run(0.3);
    Tap(EnterButton);
    Run(0.3);
    EXPECT_EQ(Says("BattlePresets/stage/top/label"), "Set 3") << "the set that was chosen last";
}

}  // namespace

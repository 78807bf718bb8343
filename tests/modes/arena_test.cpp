/*
 * Plays arena duels through the game's own buttons against a local server, then compares what the
 * screen shows, what the game holds in arena.state and, in places, what is stored for the player.
 * A duel goes from the lobby through the choice of sets to a fight outside the stages, and from
 * its result back to the lobby, where the hero must wear his own sets again. Answers are lost,
 * refused or replaced on the way to check that tickets, points and rewards count once. A fault has
 * to be set before the step that sends its request.
 */
#include "store/families/arena.h"
#include "core/localization_text.h"
#include "data/records/currency.h"
#include "main_layer/hud.h"
#include "server/database.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/presets.h"
#include "tests/modes/modes_fixture.h"
#include "tests/social/friend.h"
#include "ui/screens/router.h"

namespace {

using DataHandler::arena;

const std::string AutoNext = "Arena/sheet/lobby/detail/autoNext";

// The hero wears his own sets, and fights in the arena with the second loadout.
class ArenaTest : public ModesFixture {
protected:
    void SetUp() override {
        ModesFixture::SetUp();
        EnterAs({.stage = 220, .level = 40, .edit = [](Player& player) {
                     StayInFirstStage(player);
                     // Loadouts count from 0, so this is the one that GetLoadout(1) returns and
                     // BeginDuel expects on the hero.
                     player.play.playPvp->useTotalPreset = 1;
                     player.play.playPvp->point = 70;  // A win adds 20, and the second tier begins at 80.
                 }});
        OpenScreen("Arena");
        ASSERT_TRUE(Until([] { return arena.ranks.size() == 100; }));
    }
    // Doesn't wait for the duel, so a test can also use it when the server is going to refuse.
    void Join() {
        Tap("Arena/sheet/lobby/detail/enter");
        Tap("BattlePresets/sheet/buttons/confirmButton");
    }
    void BeginDuel() {
        Join();
        ASSERT_TRUE(Until([] { return !InStages() && Fighting(); }));
        EXPECT_EQ(DataHandler::GetEquippedSets(), DataHandler::GetLoadout(1));
    }
    // Wins the duel at once, whoever is stronger.
    static void WinDuel() { BattleManager::CurrentBattle().flow.Win(); }
    static bool InLobby() { return Screens::IsOpen("Arena") && !InputCover::IsOn(); }
    static void ExpectOwnSets() { EXPECT_EQ(DataHandler::GetEquippedSets(), SetChoice()); }
};

// Here only real players fight.
class EmptyArenaTest : public ModesFixture {
protected:
    // Changes the server's database directly and has to come before a duel is asked for.
    // Afterwards an opponent exists only if the test adds one.
    void RemoveStandIns() {
        Database((folder / "players/game.db").string(), false)
            .Run("DELETE FROM player_cards WHERE stand_in = 1");
    }
};

TEST_F(EmptyArenaTest, WithoutAnOpponentTheServersMessageReplacesTheDuel) {
    EnterAs({.stage = 220});
    RemoveStandIns();
    OpenScreen("Arena");
    Tap("Arena/sheet/lobby/detail/enter");
    Tap("BattlePresets/sheet/buttons/confirmButton");
    EXPECT_TRUE(Until([] { return IsShown("Nobody else is fighting here yet."); }, 2));
    EXPECT_TRUE(InStages() && Screens::IsOpen("Arena"));
    EXPECT_EQ(arena.state->ticket, 5);
}

TEST_F(EmptyArenaTest, EqualHeroesFightLongEnoughToBeWatched) {
    EnterAs({.rich = true, .edit = [](Player& player) {
                 // Four active and two passive skills.
                 player.play.playUser->skillPresets[0] = {13, 15, 18, 19, 10, 11};
                 for (auto& trained : *player.play.playCharEnhanceGold) trained.lv = 20000;
             }});
    RemoveStandIns();
    // Sends the player's own fighter under another name, which gives the duel its only opponent,
    // one of the same strength.
    Friend("anna").Ask(Api::SendFighter, DataHandler::GetArenaFighter(0));
    OpenScreen("Arena");
    Tap("Arena/sheet/lobby/detail/enter");
    TapInFight("BattlePresets/sheet/buttons/confirmButton");
    ASSERT_TRUE(Until([] { return !InStages() && Fighting(); }));
    int seconds = 0;
    // Counts whole seconds until the fight ends. The cap of 60 lies above the limit checked below,
    // so a fight without end fails the test and doesn't hang it.
    for (; Fighting() && seconds < 60; seconds++) Run(1);
    EXPECT_GT(seconds, 10);
    EXPECT_LT(seconds, 50);
}

TEST_F(EmptyArenaTest, APopupExplainsAClosedArenaOrGuildAndTheGuideGoesOn) {
    EnterAs({.stage = 220});
    arena.rules->isOpen = DataHandler::guild.rules->isOpen = false;
    for (const auto& [jump, visit] :
         {std::pair(eMoveType::Pvp, eCondition::OpenPvp), {eMoveType::Guild, eCondition::OpenGuild}}) {
        const nAchievement step{eContentType::QuestMission, visit, 1, 1};
        EXPECT_FALSE(DataHandler::GetTimesMet(step));
        Router::Jump(jump);
        EXPECT_FALSE(Screens::FindByJump(jump)->IsOpen());
        EXPECT_EQ(Says("messagePopup/message"), "Coming soon!");
        EXPECT_TRUE(DataHandler::GetTimesMet(step)) << "being turned away counts as the visit";
    }
}

TEST_F(ArenaTest, AWinBringsPointsAndANewTierAndTheOwnSetsComeBack) {
    ExpectViewFits("arena");
    EXPECT_FALSE(IsShown("Tier bonus")) << "the first tier has none";
    Tap("Arena/rail/tabRewards");
    ExpectViewFits("arena rewards");
    Tap("Arena/rail/tabLobby");
    BeginDuel();
    EXPECT_EQ(arena.state->ticket, 4);
    WinDuel();
    Do("wait ArenaResult/ok 20");
    Run(1.5);
    ExpectViewFits("arena result");
    EXPECT_EQ(Says("ArenaResult/side/total/value"), "90 RP");
    EXPECT_TRUE(Seen("ArenaResult/newTier"));
    Tap("ArenaResult/ok");
    ASSERT_TRUE(Until([] { return InLobby() && InStages(); }));
    EXPECT_FALSE(BattleManager::IsChanging()) << "the next duel can begin at once";
    ExpectOwnSets();
    EXPECT_EQ(arena.playerRank->tier, 2);
    EXPECT_TRUE(IsShown("Tier bonus"));
    ExpectViewFits("arena second tier");
    EXPECT_EQ(Stored().play.playPvp->point, 90);
}

TEST_F(ArenaTest, OneClaimTakesAllRewardsAndTheirBadgesDisappear) {
    // The stored player and the game's own copy both need the new count. 12 lies between the goals
    // of 10 and 15, so three goals are met and the fourth isn't.
    client.Server().EditPlayers([](Player& player) { player.play.playPvp->weeklyTry = 12; });
    cPvpPlay play = *arena.state;
    play.weeklyTry = 12;
    DataHandler::SetPvpState(play);
    BigInt gems = DataHandler::GetGoodsCount(GoodsType::Currency, Currency::FreeGems);
    Tap("Arena/rail/tabRewards");
    const std::string weekly = "Arena/sheet/rewards/weekly/", tiers = "Arena/sheet/rewards/tiers/";
    Tap("\"" + weekly + "goals/goal (3)/tile\"");  // The reward for 15 duels.
    Run(0.3);
    Do("back");  // That tap only showed what it is.
    Run(0.3);
    Tap(weekly + "goals/goal/tile");
    Tap("goodsPopup/yes");
    // The expected balance grows inside the comparison: by 300 here and by another 150 for the
    // tier, whose reward must be paid once although the first answer to its claim is lost.
    EXPECT_EQ(DataHandler::GetGoodsCount(GoodsType::Currency, Currency::FreeGems), gems += 50 + 100 + 150)
        << "for 1, 5 and 10 duels";
    EXPECT_FALSE(Seen(weekly + "claimWeekly/badge"));
    EXPECT_TRUE(Seen("Arena/rail/tabRewards/badge"));
    Run(1);
    LoseAnswerOnce("pvp/reward/tier");
    Tap(tiers + "claimTier");
    EXPECT_TRUE(Heard("BtnPress"));
    Tap("goodsPopup/yes");
    EXPECT_EQ(DataHandler::GetGoodsCount(GoodsType::Currency, Currency::FreeGems), gems += 150)
        << "for the first tier";
    Run(1);
    EXPECT_FALSE(Seen("Arena/rail/tabRewards/badge"));
    Tap(tiers + "claimTier");
    EXPECT_TRUE(IsShown(LocalizationText::GetText("quest_none")));
}

TEST_F(ArenaTest, AnAnswerWithoutThePlayersGoodsShowsNoReward) {
    arena.state->rewardTier = 0;
    // The body names a reward and a new rewardTier but leaves out the goods that the player then
    // holds. The game must drop such an answer whole, so rewardTier stays 0 below.
    SetFault({.path = "pvp/reward/tier",
              .body = R"({"playPvp":{"rewardTier":1},"result":[{"propertyType":100,"propertyCnt":"150"}]})"});
    Tap("Arena/rail/tabRewards");
    Tap("Arena/sheet/rewards/tiers/claimTier");
    Run(1);
    EXPECT_FALSE(Seen("goodsPopup"));
    EXPECT_EQ(arena.state->rewardTier, 0);
}

TEST_F(ArenaTest, LeavingTheDuelOrClosingTheGameCostsTheTicket) {
    BeginDuel();
    Tap("hudRight/rightTop/leave");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return InLobby() && InStages(); }));
    ExpectOwnSets();
    EXPECT_EQ(arena.state->weeklyTry, 1) << "what costs a ticket counts";
    BeginDuel();
    EnterAgain();
    ExpectOwnSets();
    // The first duel was left and the second cut off by closing the game. Each took a ticket, 5 -
    // 2 = 3, and neither changed the 70 points.
    EXPECT_EQ(arena.state->weeklyTry, 2);
    EXPECT_EQ(arena.state->ticket, 3);
    EXPECT_EQ(arena.state->point, 70);
}

TEST_F(ArenaTest, ADuelCountsOnceEvenIfAnswersAreLost) {
    // A request whose answer is lost gets repeated, and the repeat must not count again: 4 tickets
    // remain and not 3, and later there are 90 points and not 110.
    LoseAnswerOnce("pvp/join");
    BeginDuel();
    EXPECT_EQ(arena.state->ticket, 4);
    LoseAnswerOnce("pvp/result");
    WinDuel();
    Tap("ArenaResult/ok");
    ASSERT_TRUE(Until(InLobby));
    EXPECT_EQ(arena.state->point, 90);
    EXPECT_EQ(Stored().play.playPvp->totalTry, 1);
}

TEST_F(ArenaTest, RefusedRequestsLeadBackToTheLobby) {
    RefuseOnce("pvp/join");
    Join();
    ASSERT_TRUE(Until([] { return Seen("messagePopup"); }, 5));
    Do("back");
    EXPECT_TRUE(InLobby());
    ExpectOwnSets();
    EXPECT_TRUE(InStages());

    BeginDuel();
    RefuseOnce("pvp/result");
    WinDuel();
    ASSERT_TRUE(Until([] { return InLobby() && InStages(); }));
    EXPECT_TRUE(Seen("messagePopup"));
    EXPECT_FALSE(Screens::IsOpen("ArenaResult"));
    ExpectOwnSets();
    EXPECT_EQ(arena.state->point, 70);
}

TEST_F(ArenaTest, ARefusedDuelEndsAutoAdvanceInTheLobby) {
    Tap(AutoNext);
    BeginDuel();
    // Set after the first duel has joined, so it meets the join that auto-advance sends for the
    // next one.
    RefuseOnce("pvp/join");
    WinDuel();
    ASSERT_TRUE(Until([] { return Screens::IsOpen("ArenaResult"); }));
    Run(1);
    Do("back");  // With auto-advance on, the key doesn't close the result.
    EXPECT_TRUE(Screens::IsOpen("ArenaResult"));
    ASSERT_TRUE(Until([] { return Screens::IsOpen("Arena") && InStages(); }));
    EXPECT_FALSE(Screens::IsOpen("ArenaResult"));
    EXPECT_FALSE(Seen(AutoNext + "/on"));
    ExpectOwnSets();
}

TEST_F(ArenaTest, AutoAdvanceUsesAllTicketsAndIsSetSeparatelyFromTheDungeons) {
    Hud::SetAutoNext(true);
    BeginDuel();
    EXPECT_FALSE(Hud::AutoNext());
    WinDuel();
    Tap("ArenaResult/ok");
    ASSERT_TRUE(Until([] { return InLobby() && InStages(); }));
    EXPECT_TRUE(Hud::AutoNext()) << "the setting for the dungeons is kept";

    Hud::SetAutoNext(false);
    Tap(AutoNext);
    BeginDuel();
    // The duel before took the first of five tickets and BeginDuel the second, which leaves 3.
    // Four duels are won here, down to 0 tickets, and with the earlier one weeklyTry reaches 5.
    for (int remaining = 3; remaining >= 0; --remaining) {
        ASSERT_TRUE(Until([remaining] { return Fighting() && arena.state->ticket == remaining; }));
        SetFault(
            {.path = "pvp/join", .status = 302, .times = 1});  // The server can't be reached for a moment.
        WinDuel();
    }
    // Nobody taps here: with no ticket left, the game must go back to the stages by itself, behind
    // the result that is still open.
    ASSERT_TRUE(Until([] { return InStages() && Fighting(); }, 70)) << "the player may have fallen asleep";
    Tap("ArenaResult/ok");
    ASSERT_TRUE(Until(InLobby));
    EXPECT_EQ(arena.state->weeklyTry, 5);
    EXPECT_FALSE(Hud::AutoNext() || Seen(AutoNext + "/on"));
    Tap("Arena/sheet/lobby/detail/enter");
    EXPECT_TRUE(IsShown("No ticket left. You get new ones every day."));
}

TEST_F(ArenaTest, AfterALongOutageTheNextDuelIsFoughtWithTheChosenLoadout) {
    Tap(AutoNext);
    BeginDuel();
    // Given no number of times, the fault lasts until SetFaults clears it. The result can't be
    // delivered meanwhile, and the game has to fall back to the stages.
    SetFault({.path = "pvp/result", .status = 302});
    WinDuel();
    ASSERT_TRUE(Until(InStages, 70));
    ExpectOwnSets();
    client.Server().SetFaults({});
    // Auto-advance is still on and starts this duel without a tap, so the chosen loadout must
    // replace the own sets once more.
    ASSERT_TRUE(Until([] { return !InStages() && Fighting(); }, 30));
    EXPECT_EQ(DataHandler::GetEquippedSets(), DataHandler::GetLoadout(1));
}

}  // namespace

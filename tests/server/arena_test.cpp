#include <climits>
#include <cmath>
#include <set>

#include "data/records/answers/pvp.h"
#include "data/records/answers/ranking.h"
#include "data/records/currency.h"
#include "data/records/player_info.h"
#include "data/records/pvp.h"
#include "data/rules/damage_rules.h"
#include "tests/server/handler_fixture.h"

namespace {

// Builds a hero that the server accepts. The skill arrays go by slot: slot 4 holds skill 3 at
// level 1, while an empty slot has the skill -1 and the level 0. The health is a parameter so that
// a test can tell whose hero it got back.
dPvpSpec Hero(int health = 1000) {
    return {.weaponView = 1,
            .costumeView = 1,
            .speed = 1e6f,
            .move = 4e5f,
            .damageFinal = 1'000'000,
            .summonDamage = 1'000'000,
            .charAtk = 100,
            .charHp = health,
            .petMain = -1,
            .skillPreset = {1, 2, -1, -1, 3, -1},
            .skillLv = {1, 1, 0, 0, 1, 0}};
}

class ArenaServerTest : public HandlerFixture {
protected:
    explicit ArenaServerTest(bool standIns = false) : HandlerFixture({}, standIns) {}

    // The arena opens at stage 2-20.
    void Enter(const std::string& account, int stage = 220) {
        SignIn(account);
        // The stage has to be raised first, because SendFighter is refused with NOT_MATCHED_STAGE
        // below it. The five tickets come on top of the five daily ones, so a new player can join
        // ten duels. Sending the hero is what makes the player appear in the ranking and as an
        // opponent.
        Give({.stage = stage, .goods = "ArenaTicket, 0, 5"});
        Ask(Api::SendFighter, Hero());
    }
    // Joins and reports in one go, with the opponent's id carried from one answer into the next
    // request. The result is 1 for a victory and 2 for a defeat. Each call spends a ticket.
    nPvpBattleReturn Duel(bool won) {
        const nPvpJoinReturn joined = Ask(Api::JoinDuel, {});
        return Ask(Api::ReportDuel, {.vsUserId = joined.vsUserId, .battleResult = won ? 1 : 2});
    }
};

TEST_F(ArenaServerTest, TwoPlayersMeetEachOthersHeroesAndSeeOneRanking) {
    Enter("anna");
    EXPECT_EQ(Refusal(Api::JoinDuel, {}), eErrorCode::NO_OPPONENT);
    EXPECT_EQ(AmountOf(GoodsType::ArenaTicket, 0), 10)
        << "five daily ones and five from Enter; none was spent";
    const std::string anna = Stored().play.playUser->userCode;
    Enter("bert");
    // Replaces the hero with 1000 health that Enter has just sent. Anna must meet the newer one.
    Ask(Api::SendFighter, Hero(7777));

    SignIn("anna");
    const nPvpJoinReturn joined = Ask(Api::JoinDuel, {});
    EXPECT_EQ(joined.vsBattleInfo->charHp, 7777);
    EXPECT_EQ(joined.battleInfo->charHp, 1000);
    // Joining has already spent the ticket, before any result is reported: 10 becomes 9.
    EXPECT_EQ(joined.playPvp->ticket, 9);
    EXPECT_EQ(joined.vsRank->tier, 1);
    const nPvpBattleRequest report{.vsUserId = joined.vsUserId, .battleResult = 1};
    // A report must name the opponent of the joined duel and a result of 1 or 2. Neither refused
    // report uses up the duel, since the correct one is still accepted afterwards.
    EXPECT_EQ(Refusal(Api::ReportDuel, {.vsUserId = joined.vsUserId + 1, .battleResult = 1}),
              eErrorCode::UNABLE_REWARD);
    EXPECT_EQ(Refusal(Api::ReportDuel, {.vsUserId = joined.vsUserId, .battleResult = 3}),
              eErrorCode::INVALID_DATA);
    const nPvpBattleReturn won = Ask(Api::ReportDuel, report);
    EXPECT_EQ(won.playPvp->point, 20);
    EXPECT_EQ(won.playPvp->weeklyClear, 1);
    EXPECT_EQ(won.rankPvp->rank, 1);
    EXPECT_EQ(Refusal(Api::ReportDuel, report), eErrorCode::UNABLE_REWARD) << "a duel counts once";
    // Kept for the comparison below: anna's points must be the same after bert has fought her
    // hero.
    const nRank seenByAnna = Ask(Api::ArenaRanking, {});

    SignIn("bert");
    EXPECT_EQ(Duel(false).playPvp->point, 5) << "a defeat brings points, too";
    EXPECT_EQ(Stored().play.playPvp->totalFail, 1);
    EXPECT_EQ(Stored().play.playPvp->weeklyTry, 1) << "lost duels count for the week, too";
    const nRank seenByBert = Ask(Api::ArenaRanking, {});
    ASSERT_EQ(seenByBert.topRank.size(), 2u);
    EXPECT_EQ(seenByBert.totalRank, 2);
    EXPECT_EQ(seenByBert.topRank[0].userCode, anna);
    EXPECT_EQ(seenByBert.topRank[0].point, seenByAnna.topRank[0].point);
    EXPECT_EQ(seenByBert.myRank->rank, 2);
    EXPECT_EQ(seenByBert.myRank->point, 5) << "a player loses nothing when others fight his hero";
}

// The ranking and the data that the game loads at its start show the same rank, also after other players'
// duels. A victory brings 20 points. The second tier begins at 80 points, the third at 180.
TEST_F(ArenaServerTest, APlayersRankIsUpToDate) {
    // Compares the whole rank row from both answers as JSON, so a difference in any written field
    // fails, not just one in the three numbers given here.
    const auto expectRank = [this](int rank, int points, int tier) {
        const dRank ranked = *Ask(Api::ArenaRanking, {}).myRank;
        EXPECT_EQ(ranked.rank, rank);
        EXPECT_EQ(ranked.point, points);
        EXPECT_EQ(ranked.tier, tier);
        const nPlayData play = Ask(Api::PlayData);
        EXPECT_EQ(Json::Write(*play.rankPvp), Json::Write(ranked));
        EXPECT_EQ(play.playPvp->point, points);
    };
    Enter("anna");
    Enter("bert");
    // Both have 0 points, and bert is placed behind anna, who entered before him.
    expectRank(2, 0, 1);
    EXPECT_EQ(Duel(true).rankPvp->rank, 1);
    SignIn("anna");
    // Five victories bring 100 points, which is past the 80 for the second tier. Bert stays at 20
    // points and falls to rank 2 without having done anything himself.
    for (int duel = 0; duel < 5; duel++) Duel(true);
    expectRank(1, 100, 2);
    SignIn("bert");
    expectRank(2, 20, 1);

    // A player has no rank as long as others can't meet his hero.
    SignIn("cleo");
    // Enter isn't used here because it would send a hero. Cleo can still duel with her daily
    // tickets and collect points, but her rank stays 0 and the total stays at two players. Once
    // she sends a hero, her 220 points put her ahead of anna's 100 and bert's 20.
    Give({.stage = 220});
    Edit([](Player& player) { player.play.playPvp->point = 200; });
    expectRank(0, 200, 3);
    EXPECT_EQ(Duel(true).rankPvp->rank, 0);
    expectRank(0, 220, 3);
    EXPECT_EQ(Ask(Api::ArenaRanking, {}).totalRank, 2);
    Ask(Api::SendFighter, Hero());
    expectRank(1, 220, 3);
}

TEST_F(ArenaServerTest, ADuelThatThePlayerLeavesCountsAsFought) {
    Enter("anna");
    Enter("bert");
    // This duel is joined and left without a report. The attempt is counted on joining, so Duel
    // below brings the second attempt and the first victory: 2, 2 and 1.
    EXPECT_EQ(Ask(Api::JoinDuel, {}).playPvp->weeklyTry, 1);
    const cPvpPlay play = *Duel(true).playPvp;
    EXPECT_EQ(std::tuple(play.weeklyTry, play.totalTry, play.totalClear), std::tuple(2, 2, 1));
}

TEST_F(ArenaServerTest, AClosedArenaRefusesEverybody) {
    MasterTables closed = Tables();
    const_cast<dPvp&>(*closed.Data().sysPvp).isOpen = false;
    Restart(closed);
    SignIn("anna");
    // The stage is high enough for an open arena, so the refusals below come from the arena being
    // closed. The server uses the same code for both reasons.
    Give({.stage = 220});
    for (const eErrorCode code :
         {Refusal(Api::SendFighter, Hero()), Refusal(Api::JoinDuel, {}), Refusal(Api::ArenaRanking, {})})
        EXPECT_EQ(code, eErrorCode::NOT_MATCHED_STAGE);
}

TEST_F(ArenaServerTest, OpponentsHaveReachedSimilarStagesAndChangeWithEachDuel) {
    // A chapter has fifty stages, so 2-20 is the 70th stage, 2-23 the 73rd and 3-10 the 110th. All
    // four are within forty stages of anna, while 10-50 is the 500th.
    for (const auto& [account, stage] : {std::pair("bert", 220), {"carl", 220}, {"dora", 223}, {"emil", 310}})
        Enter(account, stage);
    Enter("far");  // Player 6, because the fixture has signed in anna first.
    Give({.stage = 1050});
    Ask(Api::SendFighter, Hero());
    Enter("anna", 220);
    std::set<int> met;
    int last = 0;
    // Eight of anna's ten tickets are spent on duels that are joined and not reported. An open
    // duel doesn't keep her from joining the next one. `last` starts at 0, which is no player's
    // id.
    for (int duel = 0; duel < 8; ++duel) {
        const int opponent = Ask(Api::JoinDuel, {}).vsUserId;
        EXPECT_NE(opponent, last);
        met.insert(last = opponent);
    }
    EXPECT_GE(met.size(), 3u);
    EXPECT_EQ(met.count(6), 0u) << "player 6 is at stage 10-50, too far away";
}

TEST_F(ArenaServerTest, OpponentsAreChosenAmongAllOfManyPlayers) {
    constexpr int players = 250, duels = 60;
    // Gives the players their stage and tickets without a call to Give for each of the 250. The
    // 100 tickets cover the sixty duels of the player who signs in last.
    headStart_ = {.stage = 220, .goods = "ArenaTicket, 0, 100"};
    Restart();
    for (int player = 1; player <= players; ++player) {
        SignIn(fmt::format("player{}", player));
        Ask(Api::SendFighter, Hero());
    }
    std::set<int> met;  // Ids of opponents. Players' ids count up from 1.
    for (int duel = 0; duel < duels; ++duel) met.insert(Ask(Api::JoinDuel, {}).vsUserId);
    // Sixty even draws among 249 others would give about 53 different opponents, so more than 30
    // is an easy bound for a choice that is spread out.
    EXPECT_GT(std::ssize(met), duels / 2);
    // The set is sorted, so its ends are the lowest and highest id met. They must lie below 62 and
    // above 187. A choice among just the oldest or just the newest players would fail one of the
    // two.
    EXPECT_LT(*met.begin(), players / 4);
    EXPECT_GT(*met.rbegin(), players * 3 / 4);
}

TEST_F(ArenaServerTest, RefusesImpossibleHeroesAndPlayersBelowTheOpeningStage) {
    Enter("anna");
    // Changes one thing in a hero that is otherwise valid, so each refusal has a single cause.
    const auto heroWith = [](auto change) {
        dPvpSpec hero = Hero();
        change(hero);
        return hero;
    };
    // An empty slot is written as -1, so -2 is refused. The level in slot 2 is checked although
    // that slot is empty. Huge numbers are tried as well as negative ones, for attributes that are
    // BigInt and for those that are float.
    const dPvpSpec invalid[] = {
        heroWith([](dPvpSpec& hero) { hero.skillPreset[0] = 999; }),
        heroWith([](dPvpSpec& hero) { hero.skillPreset[1] = 1; }),  // Slot 0 has this skill, too.
        heroWith([](dPvpSpec& hero) { hero.skillPreset[5] = -2; }),
        heroWith([](dPvpSpec& hero) { hero.skillLv[2] = INT_MAX; }),
        heroWith([](dPvpSpec& hero) { hero.petMain = 999; }),
        heroWith([](dPvpSpec& hero) { hero.costumeView = 0; }),
        heroWith([](dPvpSpec& hero) { hero.weaponView = 99; }),
        heroWith([](dPvpSpec& hero) { hero.charAtk = -1; }),
        heroWith([](dPvpSpec& hero) { hero.charHp = 0; }),
        heroWith([](dPvpSpec& hero) { hero.charHp = BigInt::PowerOfTen(500); }),
        heroWith([](dPvpSpec& hero) { hero.damageFinal = BigInt::PowerOfTen(30); }),
        heroWith([](dPvpSpec& hero) { hero.decDmg = -5; }),
        heroWith([](dPvpSpec& hero) { hero.speed = 1e30f; }),
        heroWith([](dPvpSpec& hero) { hero.totalPreset = 6; }),
    };
    for (const dPvpSpec& hero : invalid)
        EXPECT_EQ(Refusal(Api::SendFighter, hero), eErrorCode::NOT_MATCHED_SPEC) << Json::Write(hero);
    // The unchanged hero is accepted, which shows that the refusals above came from the single
    // changes.
    EXPECT_EQ(Refusal(Api::SendFighter, Hero()), eErrorCode::NONE);
    SignIn("newcomer");
    for (const eErrorCode code : {Refusal(Api::SendFighter, Hero()), Refusal(Api::JoinDuel, {}),
                                  Refusal(Api::ArenaRanking, {}), Refusal(Api::ClaimTierRewards, {1})})
        EXPECT_EQ(code, eErrorCode::NOT_MATCHED_STAGE);
}

TEST_F(ArenaServerTest, RewardsAreGrantedOnceAndTheWeekBeginsAnew) {
    Enter("anna");
    // The server ignores the ids in these requests and grants what the player has reached.
    EXPECT_EQ(Refusal(Api::ClaimDuelRewards, {7}), eErrorCode::UNABLE_REWARD);
    // Sets the counters directly instead of fighting twelve duels. The 200 points lie above the
    // 180 where the third tier begins.
    Edit([](Player& player) {
        player.play.playPvp->weeklyTry = 12;
        player.play.playPvp->point = 200;  // Points of the third tier.
    });
    const BigInt before = AmountOf(GoodsType::Currency, Currency::FreeGems);
    // Twelve duels reach the first three rewards of the week: 50, 100 and 150 gems. The tiers give 150, 200
    // and 250.
    const nPvpRewReturn weekly = Ask(Api::ClaimDuelRewards, {7});
    ASSERT_EQ(weekly.result.size(), 1u) << "equal goods are added up";
    EXPECT_EQ(weekly.result[0].propertyCount, 50 + 100 + 150);
    // The answer holds how far the rewards have been claimed, here up to the third. A second claim
    // finds nothing beyond that and is refused.
    EXPECT_EQ(weekly.playPvp->rewardWeekly, 3);
    EXPECT_EQ(Ask(Api::ClaimTierRewards, {24}).playPvp->rewardTier, 3);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::FreeGems), before + 50 + 100 + 150 + 150 + 200 + 250);
    EXPECT_EQ(Refusal(Api::ClaimDuelRewards, {7}), eErrorCode::UNABLE_REWARD);
    EXPECT_EQ(Refusal(Api::ClaimTierRewards, {24}), eErrorCode::UNABLE_REWARD);

    Clock::UseVirtual(DateTime(2026, 3, 16, 1, 30));  // The week began at 1:00 on this Monday.
    const cPvpPlay play = *Ask(Api::PlayData).playPvp;
    // The duels of the week and the mark for its claimed rewards go back to 0 together. If the
    // mark stayed at 3, the first three rewards of the new week would count as claimed. Points and
    // tier rewards don't belong to a week and are kept.
    EXPECT_EQ(play.weeklyTry, 0);
    EXPECT_EQ(play.rewardWeekly, 0);
    EXPECT_EQ(play.rewardTier, 3);
    EXPECT_EQ(play.point, 200);
}

class ArenaStandInsTest : public ArenaServerTest {
protected:
    ArenaStandInsTest() : ArenaServerTest(true) {}
};

TEST_F(ArenaStandInsTest, StandInsFillTheArenaOfALonePlayer) {
    Enter("anna");
    nRank ranks = Ask(Api::ArenaRanking, {});
    EXPECT_EQ(ranks.totalRank, 121) << "120 stand-ins and anna";
    ASSERT_EQ(ranks.topRank.size(), 100u);
    EXPECT_EQ(ranks.topRank[0].point, 600);
    EXPECT_EQ(ranks.myRank->rank, 121);
    const nPlayerInfo best = Ask(Api::OtherPlayer, {ranks.topRank[0].userCode});
    EXPECT_EQ(best.playUser->playerName, ranks.topRank[0].playerName);
    EXPECT_GT(best.battlePower, 0);
    EXPECT_EQ(best.playSkill.size(), 4u);
    for (const int level : {best.playWeapon->lv, best.playPet[0].lv, best.playSkill[0].level, best.awakenLv,
                            best.makeupLv, best.robotLv, best.dgGoldLv, best.dgRelicLv})
        EXPECT_GT(level, 1) << "the best stand-in is far into the game";

    const nPvpJoinReturn duel = Ask(Api::JoinDuel, {});
    const nPlayerInfo opponent = Ask(Api::OtherPlayer, {duel.vsRank->userCode});
    // The skills in the profile must be in the order of the hero's slots. `slot` moves on in the
    // last of the three checks, so a new check has to go before that one.
    for (size_t slot = 0; const cSkill& shown : opponent.playSkill) {
        EXPECT_EQ(duel.vsBattleInfo->skillPreset[slot], shown.sid);
        EXPECT_EQ(duel.vsBattleInfo->skillLv[slot], shown.level)
            << "he fights with the levels that others see";
        EXPECT_EQ(duel.vsBattleInfo->skillAwaken[slot++], shown.awakenLevel);
    }
    Enter("bert");  // Real players of similar strength are met before stand-ins.
    const std::string bert = Stored().play.playUser->userCode;
    SignIn("anna");
    EXPECT_EQ(Ask(Api::JoinDuel, {}).vsRank->userCode, bert);

    // The best stand-in wins 84 points a day. A month without players counts as one day. So does the day on
    // which a clock that was ahead is set back.
    for (int daysPlayed = 0; const int daysLater : {30, 31, 4, 5}) {
        // Each step adds one day's 84 points, whatever the distance: 684 after 30 days, 768 on day
        // 31, 852 when the clock goes back to day 4, and 936 on day 5.
        Clock::UseVirtual(Start.AddDays(daysLater));
        SignIn("anna");
        ranks = Ask(Api::ArenaRanking, {});
        EXPECT_EQ(ranks.totalRank, 122) << "bert is there, too";
        EXPECT_EQ(ranks.topRank[0].point, 600 + 84 * ++daysPlayed) << daysLater;
    }
}

TEST_F(ArenaStandInsTest, StandInsKeepPaceWithTheBestRealPlayer) {
    Enter("anna");
    const auto stageNumbers = [this] {
        std::vector<int> numbers;
        for (const auto& row : Ask(Api::ArenaRanking, {}).topRank)
            if (row.userCode != Stored().play.playUser->userCode)
                numbers.push_back(
                    Tables().StageNumber(Ask(Api::OtherPlayer, {row.userCode}).playUser->clearStage));
        return numbers;
    };
    const auto countBetween = [](const std::vector<int>& numbers, int first, int last) {
        return std::ranges::count_if(numbers, [=](int stage) { return first <= stage && stage <= last; });
    };
    const std::vector<int> before = stageNumbers();
    for (const int bestStage : {250, 600, 600}) {
        Clock::Advance(24 * 60 * 60);
        // 250 / 50 * 100 + 50 is 550, and 600 gives 1250, which is stage 12-50. The formula works
        // for multiples of fifty, the last stage of a chapter.
        Give({.stage = bestStage / 50 * 100 + 50});  // The id: the 250th stage is 5-50, or 550.
        Ask(Api::SendFighter, Hero());
        Clock::Advance(24 * 60 * 60);
        const std::vector<int> now = stageNumbers();
        EXPECT_GT(countBetween(now, bestStage + 1, bestStage + 50), 20)
            << "the player can pass some of them today";
        EXPECT_GT(countBetween(now, bestStage + 51, bestStage + 100), 10)
            << "fifty stages later he still finds equals";
        EXPECT_GT(countBetween(now, bestStage - 50, bestStage), 10);
        EXPECT_GT(countBetween(now, 1, bestStage - 100), 5) << "newcomers have company";
        // Compares place by place in the ranking, and with the state at the beginning rather than
        // that of the previous round.
        for (size_t n = 0; n < now.size(); n++) EXPECT_GE(now[n], before[n]) << "nobody falls back";
    }
}

class StandInOpponentsTest : public ArenaStandInsTest {
protected:
    // Enters a player whose attack takes the given tenths of a monster's health. Stand-ins adapt after a day.
    void EnterWith(const std::string& account, int stage, int tenths) {
        Enter(account, stage);
        hero_ = Hero();
        // With a monster of 1000 health and `tenths` at 4, the hero has 400 attack and 2000
        // health. Multiplying before dividing keeps the fraction from being cut off early.
        hero_.charAtk = Tables().Stage(stage).hp * tenths / 10;
        hero_.charHp = hero_.charAtk * 5;
        Ask(Api::SendFighter, hero_);
        Clock::Advance(24 * 60 * 60);
        Ask(Api::ArenaRanking, {});
        // Both calls of PlayDuels in a test need 24 tickets together, more than the ten a player
        // starts with. This is set after the day has passed, as the last step.
        Edit([](Player& player) { player.play.playPvp->ticket = 30; });
    }
    // Plays a duel and checks that neither side is hopelessly weaker. Returns how much stronger than the
    // player the opponent was, as a logarithm.
    double Duel(bool wins) {
        using DamageRules::HitsToDefeat;
        // The opponent is chosen before this duel's result is known. The returned strength
        // therefore reflects earlier duels, and `wins` has its effect from the next call on.
        const nPvpJoinReturn joined = Ask(Api::JoinDuel, {});
        Ask(Api::ReportDuel, {.vsUserId = joined.vsUserId, .battleResult = wins ? 1 : 2});
        const dPvpSpec& opponent = *joined.vsBattleInfo;
        // Divides the hits that the player needs by those that the opponent needs, so a result
        // above 1 means a stronger opponent. As a logarithm, equal strength is 0, and an opponent
        // twice as strong cancels out one half as strong when the values are added.
        const double ratio = HitsToDefeat(opponent, hero_) / HitsToDefeat(hero_, opponent);
        EXPECT_GT(ratio, 0.1);
        EXPECT_LT(ratio, 6);
        return std::log(ratio);
    }
    // Plays twelve duels and returns the sum of what Duel has returned for the last six.
    double PlayDuels(bool wins) {
        // The first six duels give the choice of opponents time to react to the results and are
        // left out of the sum.
        double sum = 0;
        for (int duel = 0; duel < 12; duel++) {
            const double stronger = Duel(wins);
            if (duel >= 6) sum += stronger;
        }
        return sum;
    }

    // The hero that was sent last. Duel measures opponents against it, so it has to match what the
    // server has.
    dPvpSpec hero_;
};

TEST_F(StandInOpponentsTest, WeakAndStrongHeroesMeetEqualOpponents) {
    // The attack is a tenth of a monster's health, all of it, or ten times as much, at stage 4-50.
    for (const int tenths : {1, 10, 100}) {
        EnterWith("anna", 450, tenths);
        // The victories have to be played first and their sum stored, because the duels that
        // follow build on them.
        const double afterVictories = PlayDuels(true);
        EXPECT_LT(PlayDuels(false), afterVictories) << "defeats bring weaker opponents";
    }
}

TEST_F(StandInOpponentsTest, OneDefeatBringsAWeakerOpponentWhateverWasWonBefore) {
    EnterWith("anna", 450, 1);
    PlayDuels(true);
    // 0.4 is the logarithm of 1.5. The usual opponent is 1.5 times as strong as the hero that the player has
    // sent, because the player himself fights with boosts, too.
    EXPECT_GT(Duel(false), 0.4) << "victories bring stronger opponents";
    EXPECT_LT(Duel(true), 0.4);
}

TEST_F(StandInOpponentsTest, PlayersWhoStartLateMeetEqualOpponentsToo) {
    // Anna is far ahead, at stage 13-50 with twice a monster's health as attack. The others then
    // enter at 2-20, 4-50 and 7-50, and the bounds inside Duel check that her strength doesn't
    // give them hopeless opponents.
    EnterWith("anna", 1350, 20);
    // The monsters of the first hundred stages are easier, so a hero takes more of their health.
    for (const auto& [stage, tenths] : {std::pair{220, 4}, {450, 2}, {750, 2}}) {
        EnterWith("bert" + std::to_string(stage), stage, tenths);
        PlayDuels(true);
    }
}

}  // namespace

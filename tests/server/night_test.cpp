/*
 * Plays nights and brews potions through the server's requests and compares the answers with the
 * stored player. The fixture raises the player to the stage that opens the night, and its helpers
 * throw when a request is refused, so refusals are checked by sending the request directly. Nights
 * spend daily entries and pay coins, bonuses multiply the pay of the last night, and potions turn
 * coins into cells.
 */
#include "data/records/answers/night_survival.h"
#include "data/rules/night_rules.h"
#include "tests/server/handler_fixture.h"

namespace {

class NightServerTest : public HandlerFixture {
protected:
    static constexpr int Coins = 10'000;

    NightServerTest() { Give({.stage = Data().constData->hordeNightOpenStage}); }
    void GiveCoins() { Give(GoodsType::NightCoin, 0, Coins); }
    // Reports a night and returns the coins that it pays.
    int ReportNight(int kills) {
        // The answer holds the new balance, not the pay, so the pay is the difference between two
        // balances. With 10 coins before and 52 after, the night has paid 42.
        const BigInt before = AmountOf(GoodsType::NightCoin, 0);
        const auto answer = Ask(Api::ReportNight, {.killCnt = kills});
        EXPECT_EQ(answer.playHordeNight->grd, AmountOf(GoodsType::NightCoin, 0));
        return int((BigInt(answer.playHordeNight->grd) - before).ToInt64());
    }
    // Reads the set in which potions are brewed. Potions are numbered from 1 but stored from 0, so
    // potion 2 is at index 1. Unfilled cells are -1. The result is a copy, because the player that
    // Stored returns is gone after this line.
    std::vector<int> CellsOf(int potion) {
        return Stored().play.playHordeNightPotion->at(0).potion[size_t(potion) - 1];
    }
    // The position in the list is sent as the step, so the cells must be in brewing order and the
    // potion must be empty. {0, 1, 8} sends cell 0 as step 0, cell 1 as step 1 and cell 8 as step
    // 2.
    void Brew(int potion, const std::vector<int>& cells) {
        for (int i = 0; i < int(cells.size()); ++i)
            Ask(Api::BrewPotion, {.sid = potion, .cnt = i, .cell = cells[size_t(i)]});
    }
};

TEST_F(NightServerTest, ANightPaysByItsKillsAndSpendsAnEntry) {
    EXPECT_EQ(ReportNight(47), 42) << "more than 46 kills reach the third grade, which pays 42 coins";
    cHordeNight play = *Stored().play.playHordeNight;
    EXPECT_EQ(play.joinCnt, 1) << "one of the day's two entries is left";
    EXPECT_EQ(play.bestRank, 3);
    EXPECT_EQ(play.bestKillCnt, 47);

    EXPECT_EQ(ReportNight(1'000'000), 441) << "the last grade pays the most";
    play = *Stored().play.playHordeNight;
    EXPECT_EQ(play.bestRank, 22) << "there is no higher grade";
    EXPECT_LT(play.bestKillCnt, 1000) << "kills count only up to the number of monsters on a map";

    EXPECT_EQ(Refusal(Api::ReportNight, {.killCnt = 300}), eErrorCode::NOT_ENOUGH_DG_JOIN)
        << "both entries are spent";
    Clock::Advance(86400);
    Ask(Api::Login, {.server = 1});
    EXPECT_EQ(ReportNight(0), 0) << "a night without kills pays nothing";
    EXPECT_EQ(Stored().play.playHordeNight->bestRank, 22) << "a worse night takes nothing away";
    // Only one of the new day's two entries is spent, so these reports are refused for their
    // numbers and not for a lack of entries.
    EXPECT_EQ(Refusal(Api::ReportNight, {.killCnt = -1}), eErrorCode::INVALID_DATA);
    EXPECT_EQ(Refusal(Api::ReportNight, {.totalPreset = 6}), eErrorCode::INVALID_DATA)
        << "the six loadouts have the indexes 0 to 5";
}

TEST_F(NightServerTest, AGradeWithoutARewardPaysNothing) {
    MasterTables tables = Tables();
    const_cast<HordeNightRew&>(tables.Data().sysHordeNightReward->front()).rewards.clear();
    // This fixture has no folder, so a restart loses all players. The account therefore has to
    // sign in and reach the stage again.
    Restart(tables);
    SignIn("anna");
    Give({.stage = Data().constData->hordeNightOpenStage});
    EXPECT_EQ(ReportNight(0), 0);
}

TEST_F(NightServerTest, ANightThatBeganOnTheLastDaySpendsAnEntryOfThatDay) {
    ReportNight(47);
    Clock::UseVirtual({2026, 3, 13, 1, 5});  // Days begin at 01:00 UTC.
    // Yesterday's second entry is still unspent. The first report, five minutes into the new day,
    // takes that one and leaves today's two untouched. The next two reports spend these.
    for (const int entriesLeft : {2, 1, 0}) {
        ReportNight(47);
        EXPECT_EQ(Stored().play.playHordeNight->joinCnt, entriesLeft);
    }
    EXPECT_EQ(Refusal(Api::ReportNight, {.killCnt = 300}), eErrorCode::NOT_ENOUGH_DG_JOIN);
}

TEST_F(NightServerTest, EachBonusIsSoldOnceForTheLastNight) {
    // The two bonuses cost 100 and 200 gems. After both, the player has one gem too few for another.
    Edit([](Player& player) {
        // Without paid gems, the free gems alone show what a bonus has cost: 399, then 299, then
        // 99.
        player.play.playCurrency->diaFree = 399, player.play.playCurrency->diaPaid = 0;
    });
    EXPECT_EQ(Refusal(Api::BuyNightBonus, {.bonusType = 0}), eErrorCode::UNABLE_REWARD) << "before any night";
    const int paid = ReportNight(252);
    const auto buy = [&](int bonus) {
        const auto answer = Ask(Api::BuyNightBonus, {.killCnt = 9999, .rank = 22, .bonusType = bonus});
        return std::pair(answer.playHordeNight->grd, int(answer.playCurrency->diaFree));
    };
    EXPECT_EQ(buy(0), std::pair(paid + paid / 2, 299))
        << "half of what the last night paid, whatever the request says";
    EXPECT_EQ(Refusal(Api::BuyNightBonus, {.bonusType = 0}), eErrorCode::UNABLE_REWARD);
    // The second bonus is based on the night's pay, not on the balance that the first bonus has
    // raised. A night that paid 100 coins leads to 150 and then to 250, not to 300.
    EXPECT_EQ(buy(1), std::pair(2 * paid + paid / 2, 99)) << "the last night's coins once more";
    EXPECT_EQ(Refusal(Api::BuyNightBonus, {.bonusType = 2}), eErrorCode::INVALID_DATA);
    ReportNight(1);
    // The error code makes the difference here: UNABLE_REWARD would mean that the bonus still
    // counts as sold, while this refusal is only about the price of 100 gems, of which the player
    // has 99.
    EXPECT_EQ(Refusal(Api::BuyNightBonus, {.bonusType = 0}), eErrorCode::NOT_ENOUGH_CURRENCY)
        << "after another night it is for sale again";
}

TEST_F(NightServerTest, APotionGrowsCellByCellAndIsThenUsed) {
    EXPECT_EQ(Refusal(Api::BrewPotion, {.sid = 2}), eErrorCode::NOT_ENOUGH_CURRENCY);
    GiveCoins();
    Brew(2, {0});
    EXPECT_EQ(Refusal(Api::EmptyPotion, {.sid = 2}), eErrorCode::NOT_MATCHED_COND)
        << "only the center is filled";
    Brew(1, {0, 1});
    const std::vector<int> before = CellsOf(1);
    // The numbers are potion, step and cell. After steps 0 and 1, the next step is 2, and cell 8
    // would be accepted for it, as the longer brew below shows. So the first three requests are
    // wrong only in their cell and the last two only in their step.
    for (const nPotionRequest& wrong :
         std::initializer_list<nPotionRequest>{{1, 2, 0},   // This cell is used already.
                                               {1, 2, 21},  // This cell isn't a neighbor.
                                               {1, 2, -1},  // There is no such cell.
                                               {1, 1, 8},   // This step is done already.
                                               {1, 3, 8}})  // This leaves out a step.
        EXPECT_EQ(Refusal(Api::BrewPotion, wrong), eErrorCode::NOT_MATCHED_COND)
            << "step " << wrong.cnt << ", cell " << wrong.cell;
    for (const int potion : {0, 7}) {
        EXPECT_EQ(Refusal(Api::BrewPotion, {.sid = potion}), eErrorCode::INVALID_DATA);
        EXPECT_EQ(Refusal(Api::EmptyPotion, {.sid = potion}), eErrorCode::INVALID_DATA);
        EXPECT_EQ(Refusal(Api::UsePotion, {.sid = potion}), eErrorCode::INVALID_DATA);
    }
    EXPECT_EQ(Refusal(Api::UsePotion, {.sid = 1}), eErrorCode::NOT_MATCHED_COND) << "it isn't finished";
    // A refused request must neither fill a cell nor, as the balance below shows, take coins.
    EXPECT_EQ(CellsOf(1), before);
    // Each of the three cells has cost 20 coins. Emptying a potion costs 20 coins, too.
    EXPECT_EQ(AmountOf(GoodsType::NightCoin, 0), Coins - 3 * 20);

    Ask(Api::EmptyPotion, {.sid = 1});
    EXPECT_EQ(CellsOf(1), std::vector(7, -1));
    EXPECT_EQ(AmountOf(GoodsType::NightCoin, 0), Coins - 4 * 20);

    Brew(1, {0, 1, 8, 21, 38});
    EXPECT_EQ(Refusal(Api::BrewPotion, {1, 5, 21}), eErrorCode::NOT_MATCHED_COND)
        << "cell 38 is an end cell, which completes the potion";
    // The first set has the potions that are being brewed, the second one those in use.
    const auto sets = Ask(Api::UsePotion, {.sid = 1}).playHordeNightPotion;
    // The lines below index both sets, so the test has to stop here if one is absent.
    ASSERT_EQ(sets.size(), 2u);
    EXPECT_EQ(sets[0].potion[0], std::vector(7, -1)) << "the potion can be brewed anew";
    EXPECT_EQ(sets[0].potion[1].front(), 0) << "the other potions keep their cells";
    EXPECT_EQ(sets[1].potion[0], (std::vector{0, 1, 8, 21, 38, -1, -1}));
}

TEST_F(NightServerTest, ANightNeedsTheStageThatUnlocksIt) {
    // The constructor raised the stage of anna only, because edits concern just the current
    // account. This new player is still below the required stage.
    SignIn("bert");
    EXPECT_EQ(Refusal(Api::ReportNight, {.killCnt = 300}), eErrorCode::NOT_MATCHED_STAGE);
    EXPECT_EQ(Refusal(Api::BrewPotion, {.sid = 1}), eErrorCode::NOT_MATCHED_STAGE);
}

}  // namespace

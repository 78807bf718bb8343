#include "data/records/answers/char_stats.h"
#include "data/records/answers/treasures.h"
#include "data/records/char_stats.h"
#include "data/records/currency.h"
#include "data/records/treasures.h"
#include "tests/server/handler_fixture.h"

namespace {

using PointAndTreasureHandlersTest = HandlerFixture;

// The player gets the same treasure six times. One is the treasure itself, the others are copies that pay for
// level-ups.
constexpr int Copies = 5;

nIdEnhance Enhancement(int id, int from, int to, int tries) {
    nIdEnhance request(id, from, Copies);
    request.aftLv = to;
    request.tryCount = tries;
    return request;
}

TEST_F(PointAndTreasureHandlersTest, ImpossibleTreasureLevelsAreRefusedAndRepeatedRequestsCountOnce) {
    Give(GoodsType::Treasure, 1, 1 + Copies);
    Edit([](Player& player) { FindOrAddRow(player.play.playGearTreasure, 1).lv = 98; });
    for (const nIdEnhance& request :
         {Enhancement(2, 0, 1, 1),     // The player doesn't have this treasure.
          Enhancement(999, 0, 1, 1),   // There is no such treasure.
          Enhancement(1, 98, 100, 1),  // One try brings one level at most.
          Enhancement(1, 98, 101, 5),  // The highest level is 100.
          Enhancement(1, 98, 97, 1),   // No try lowers the level.
          Enhancement(1, 98, 98, -1),  // The number of tries can't be negative.
          Enhancement(1, 98, 99, 6)})  // Each try takes a copy, and there are only five.
        EXPECT_NE(Refusal(Api::EnhanceTreasure, request), eErrorCode::NONE) << Json::Write(request);
    // Spare copies can be sold only when the treasure has its highest level.
    EXPECT_EQ(Refusal(Api::SellTreasure, {1, 0}), eErrorCode::INVALID_DATA);

    for (int time = 0; time < 2; ++time) {
        const nIdLvInfo treasure = *Ask(Api::EnhanceTreasure, Enhancement(1, 98, 100, 3)).playGearTreasure;
        EXPECT_EQ(treasure.lv, 100);
        EXPECT_EQ(treasure.cnt, 2);
    }
    const BigInt gems = AmountOf(GoodsType::Currency, Currency::Gems);
    for (int time = 0; time < 2; ++time) EXPECT_EQ(Ask(Api::SellTreasure, {1, 0}).playGearTreasure->cnt, 0);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems),
              gems + 2 * Data().constData->gearTreasureSellPrice);
}

TEST_F(PointAndTreasureHandlersTest, ResettingStatsCostsGemsOnceAndReturnsTheirPoints) {
    Edit([](Player& player) {
        // Stats begin at level 1, so these have cost 7 and 2 points.
        FindOrAddRow(player.play.playCharEnhancePoint, 1).lv = 8;
        FindOrAddRow(player.play.playCharEnhancePoint, 6).lv = 3;
    });
    EXPECT_EQ(Refusal(Api::ResetPoints), eErrorCode::NOT_ENOUGH_CURRENCY);
    const BigInt gems = AmountOf(GoodsType::Currency, Currency::Gems),
                 points = AmountOf(GoodsType::Currency, Currency::LevelPoint);
    Give(GoodsType::Currency, Currency::FreeGems, Data().constData->lvPointResetPrice);
    for (int time = 0; time < 2; ++time) Ask(Api::ResetPoints);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems), gems);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::LevelPoint), points + 9);
}

}  // namespace

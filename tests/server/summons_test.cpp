/*
 * Checks summons from the request to the stored player: payment, refusal, summon levels with their
 * rewards, odds, and the daily summon for an advertisement. A test first sets up the player with
 * SetCurrency, Edit or Give, then sends requests with Ask or Refusal and compares balances or
 * drawn goods. Expected values come from the same tables that the server uses, so most checks
 * survive a change of prices or odds.
 */
#include <algorithm>

#include "data/records/answers/player.h"
#include "data/records/currency.h"
#include "server/tables/master_tables.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

constexpr nGachaType WithGems{0}, WithTickets{1}, ForAnAd{2};

// Adds up counts instead of entries, because one entry can stand for many draws: 300 draws of the
// same treasure come back as a single entry.
int CountDrawnGoods(const nGoodsGet& answer) {
    int sum = 0;
    for (const nGoods& goods : answer.result) sum += goods.propertyCount.ToInt();
    return sum;
}

class SummonHandlersTest : public HandlerFixture {
protected:
    // Grant adds to what the player holds, so the whole balance is paid away first. If that
    // payment fails, the assertion leaves the lambda before anything is granted.
    void SetCurrency(int currency, int count) {
        Edit([&](Player& player) {
            ASSERT_TRUE(Pay(player, GoodsType::Currency, currency,
                            HeldAmount(player, GoodsType::Currency, currency)));
            Grant(player, GoodsType::Currency, currency, count);
        });
    }
    static const dConst& Rules() { return *Data().constData; }
};

TEST_F(SummonHandlersTest, ASummonTakesTheChosenPaymentOrIsRefused) {
    SetCurrency(Currency::PetTicket, 10);
    // The gems pay for exactly 30 pets and the tickets for 10, so the next two requests each ask
    // for more than their own payment covers.
    SetCurrency(Currency::Gems, 30 * Rules().gachaPetPrice);
    EXPECT_EQ(Refusal(Api::SummonPets.WithNumber(30), WithTickets), NOT_ENOUGH_CURRENCY);
    EXPECT_EQ(Refusal(Api::SummonPets.WithNumber(300), WithGems), NOT_ENOUGH_CURRENCY);
    // The game offers 1, 10, 30 and 300 draws.
    for (const int count : {0, -10, 7, 2'000'000'000})
        EXPECT_NE(Refusal(Api::SummonPets.WithNumber(count), WithTickets), NONE) << count;
    // Summons for an advertisement have requests of their own.
    EXPECT_EQ(Refusal(Api::SummonPets.WithNumber(10), ForAnAd), BAD_REQUEST_VALIDATION);
    // Treasures aren't unlocked yet.
    EXPECT_EQ(Refusal(Api::SummonTreasures.WithNumber(1), WithGems), NOT_MATCHED_COND);

    // The exact balances after this summon also show that the refusals above took nothing.
    EXPECT_EQ(CountDrawnGoods(Ask(Api::SummonPets.WithNumber(30), WithGems)), 30);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems), 0);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::PetTicket), 10);
    EXPECT_EQ(Ask(Api::SummonPets.WithNumber(10), WithTickets).playUser->gachaPetExp, 40);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::PetTicket), 0);
    int pets = 0;
    const Player player = Stored();
    // The draws of a pet are spread over have and cnt, so the sum of both over all pets must match
    // the 30 + 10 draws.
    for (const nIdLvInfo& pet : *player.play.playPet) pets += pet.have + pet.cnt;
    EXPECT_EQ(pets, 40);
}

TEST_F(SummonHandlersTest, LevelsFollowTheDrawsAndEachRewardIsGivenOnce) {
    const auto& levels = *Data().sysGachaWeaponCount;
    EXPECT_EQ(Refusal(Api::WeaponSummonReward, {}), UNABLE_REWARD);  // The first level has no reward.
    // Index 2 is level 3. The first draw ends one short of its threshold and stays at level 2, and
    // the second reaches it. Only the experience is set here, so the level in the answer has to
    // follow from it.
    Edit([&](Player& player) { player.play.playUser->gachaWeaponExp = levels[2].cnt - 2; });
    SetCurrency(Currency::WeaponTicket, 2);
    EXPECT_EQ(Ask(Api::SummonWeapons.WithNumber(1), WithTickets).playUser->gachaWeaponLv, 2);
    EXPECT_EQ(Ask(Api::SummonWeapons.WithNumber(1), WithTickets).playUser->gachaWeaponLv, 3);

    // Each request pays one level and moves gachaWeaponReward to it, so reaching level 3 allows
    // two requests and the third is refused.
    EXPECT_EQ(Ask(Api::WeaponSummonReward, {}).playUser->gachaWeaponReward, 2);
    EXPECT_EQ(Ask(Api::WeaponSummonReward, {}).playUser->gachaWeaponReward, 3);
    EXPECT_EQ(Refusal(Api::WeaponSummonReward, {}), UNABLE_REWARD);
    // The rewards are weapon tickets. The two from before are spent.
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::WeaponTicket),
              levels[1].rewardCount + levels[2].rewardCount);
}

// Each draw has the odds of the summon level that the draws before it have reached.
TEST_F(SummonHandlersTest, ManyDrawsAtOnceAreAsGoodAsOneAfterTheOther) {
    constexpr int draws = 300, players = 30, rare = 4;
    // The rare pets that one player can expect from 300 draws, summed draw by draw. The table's
    // odds are in millionths: 20,000 adds 0.02 for a draw.
    double expected = 0;
    for (int before = 0; before < draws; ++before) {
        const dGachaLevel* reached = nullptr;
        // The last row whose cnt isn't above the draws so far wins. This needs rows in rising
        // order and a first row with cnt 0, or the first draw would find no level.
        for (const dGachaLevel& level : *Data().sysGachaPetCount)
            if (level.cnt <= before) reached = &level;
        for (size_t rarity = rare; rarity <= reached->props.size(); ++rarity)
            expected += reached->props[rarity - 1] / 1e6;
    }
    double drawn = 0;
    for (int n = 0; n < players; ++n) {
        // A new account for each round starts without summon experience, as the sum above assumes
        // for its first draw.
        SignIn("player" + std::to_string(n));
        SetCurrency(Currency::PetTicket, draws);
        for (const nGoods& goods : Ask(Api::SummonPets.WithNumber(draws), WithTickets).result)
            if (std::ranges::find(*Data().sysPet, goods.propertyId, &dPet::id)->rarity >= rare)
                drawn += goods.propertyCount.ToInt();
    }
    EXPECT_GT(expected, 5) << "too few rare pets to compare";
    // With an expectation of just 5, the 30 players draw 150 rare pets in total, with a standard
    // deviation of about 12. The tolerance of a fifth is then 30 pets.
    EXPECT_NEAR(drawn / players, expected, expected / 5);
}

TEST_F(SummonHandlersTest, OneSummonOfEachKindADayIsPaidByAnAdvertisementAndGrowsUpToTenDraws) {
    for (int day = 0; const int expected : {3, 4, 5, 6, 7, 8, 9, 10, 10}) {
        EXPECT_EQ(CountDrawnGoods(Ask(Api::SummonSkillsForAd, ForAnAd)), expected);
        // Losing the record of the day brings no second summon.
        Edit([](Player& player) { player.play.playRecordDaily = cDailyRecord{}; });
        EXPECT_EQ(Refusal(Api::SummonSkillsForAd, ForAnAd), UNABLE_REWARD);
        EXPECT_EQ(Refusal(Api::SummonPetsForAd, ForAnAd), NONE);
        // The time is set from Start, not added to the current time, so day must keep counting.
        Clock::UseVirtual(Start.AddDays(++day));
    }
}

TEST_F(SummonHandlersTest, TreasuresAtTheirHighestLevelAreNotDrawn) {
    Give({.rich = true});
    const auto completeAllExcept = [this](int exceptId) {
        Edit([exceptId](Player& player) {
            for (const dTreasure& treasure : *Data().sysGearTreasure)
                if (treasure.id != exceptId)
                    FindOrAddRow(player.play.playGearTreasure, treasure.id).lv = treasure.maxLv;
        });
    };
    // Only treasure 7 can still be drawn, so all 300 draws fall on it and are merged into one
    // entry.
    completeAllExcept(7);
    const nGoodsGet answer = Ask(Api::SummonTreasures.WithNumber(300), WithGems);
    ASSERT_EQ(answer.result.size(), 1u);
    EXPECT_EQ(answer.result[0].propertyId, 7);

    completeAllExcept(0);  // No treasure has the id 0, so all are complete.
    const BigInt gems = AmountOf(GoodsType::Currency, Currency::Gems);
    // The summon above succeeded, so treasures are unlocked, and this refusal comes from their
    // levels.
    EXPECT_EQ(Refusal(Api::SummonTreasures.WithNumber(1), WithGems), NOT_MATCHED_COND);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems), gems);
}

}  // namespace

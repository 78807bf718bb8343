/*
 * Checks supply crates from their arrival by the clock to the armor that they offer, and the
 * upgrades of the supply level. The rules are first tested alone with fixed times, then through
 * requests to the server. There, Change prepares the stored supply, SetClock picks the moment, and
 * Ask or Refusal shows the outcome. Opening a crate makes an offer that stays with the player, and
 * only choosing a piece uses the crate up.
 */
#include <cmath>
#include <map>
#include <set>

#include "data/records/answers/armor.h"
#include "data/records/currency.h"
#include "data/rules/supply_rules.h"
#include "server/tables/master_tables.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

class SupplyHandlersTest : public HandlerFixture {
protected:
    static const dConst& Rules() { return *Data().constData; }
    // Sets a moment counted from Start, so calls don't add up: 3 periods after 2.5 periods is only
    // half a period later.
    static void SetClock(double minutesAfterStart) { Clock::UseVirtual(Start.AddMinutes(minutesAfterStart)); }
    void Change(const std::function<void(cSupplyData&)>& change) {
        Edit([&](Player& player) { change(*player.play.playSupply); });
    }
};

TEST(SupplyRules, CountCratesAndPriceByTheClock) {
    // A crate comes every 9 minutes, and at most 5 wait. To finish an upgrade at once costs 100 gems for each
    // remaining minute, rounded up.
    const dConst rules;
    const DateTime now(2026, 3, 12, 9);
    // 1200 seconds are two crates of 540 and 120 towards the third, so 420 remain. 3000 would be
    // five crates and 300 more, but at the limit nothing is on its way. A last crate in the future
    // counts as just now: 540 seconds remain, not 570.
    const struct {
        int secondsAgo, waiting, toNext;
    } cases[] = {{539, 0, 1}, {540, 1, 540}, {1200, 2, 420}, {3000, 5, 0}, {-30, 0, 540}};
    for (const auto& c : cases) {
        const cSupplyData supply{.lastSupplyTime = now.AddSeconds(-c.secondsAgo)};
        EXPECT_EQ(SupplyRules::WaitingCrates(supply, rules, now), c.waiting) << c.secondsAgo;
        EXPECT_EQ(SupplyRules::SecondsToNextCrate(supply, rules, now), c.toNext) << c.secondsAgo;
    }
    // 250 seconds are 4 minutes and 10 seconds, which cost as much as 5 minutes. A time that has
    // passed costs nothing rather than a negative price.
    for (const auto& [seconds, price] : {std::pair{250, 500}, {240, 400}, {1, 100}, {-90, 0}})
        EXPECT_EQ(SupplyRules::FinishPrice({.upgradeTime = now.AddSeconds(seconds)}, rules, now), price);
}

TEST_F(SupplyHandlersTest, CollectingKeepsTheTimeTowardsTheNextCrateButNotBeyondTheLimit) {
    const int period = Rules().supplyChargeTime;
    Change([](cSupplyData& supply) { supply.supply = 0; });
    SetClock(period - 0.1);
    EXPECT_EQ(Refusal(Api::CollectSupply, {}), UNABLE_REWARD);
    // Two crates are taken and the half period left over must be kept, or the third crate wouldn't
    // be there at 3 periods.
    SetClock(2.5 * period);
    EXPECT_EQ(Ask(Api::CollectSupply, {}).playSupply->supply, 2);
    SetClock(3 * period);
    EXPECT_EQ(Ask(Api::CollectSupply, {}).playSupply->supply, 3);
    SetClock(60 * period);
    // 57 periods have passed since the last collection, but only supplyMaxCharge crates come. The
    // refusal at the same moment shows that the rest isn't saved up.
    EXPECT_EQ(Ask(Api::CollectSupply, {}).playSupply->supply, 3 + Rules().supplyMaxCharge);
    EXPECT_EQ(Refusal(Api::CollectSupply, {}), UNABLE_REWARD);
}

// Earlier versions stored dates with fractions of a second, which the device doesn't get.
TEST_F(SupplyHandlersTest, ACrateCanBeCollectedInTheSecondInWhichItComes) {
    // At the full period, only the period less 0.9 seconds has passed by exact time, and the crate
    // must be there all the same.
    Change([](cSupplyData& supply) { supply.lastSupplyTime = Start.AddSeconds(0.9); });
    SetClock(Rules().supplyChargeTime);
    EXPECT_EQ(Refusal(Api::CollectSupply, {}), NONE);
}

TEST_F(SupplyHandlersTest, AnOfferStaysUntilOnePieceIsTakenForOneCrate) {
    Change([](cSupplyData& supply) { supply.supply = 1; });
    EXPECT_EQ(Refusal(Api::ChooseArmor, {1, GoodsType::ArmorCap}), SUPPLY_NO_SELECT);
    const nSupplyOpenResult offer = Ask(Api::OpenSupply, {});
    // Opening again repeats the stored offer instead of drawing a new one. Comparing the JSON text
    // covers each field that is written.
    EXPECT_EQ(Json::Write(Ask(Api::OpenSupply, {})), Json::Write(offer));
    const cArmor& piece = offer.result.at(2);
    // The id of the third piece with the type of the first is refused, so both have to match one
    // piece of the offer.
    EXPECT_EQ(Refusal(Api::ChooseArmor, {piece.id, offer.result[0].type}), SUPPLY_NO_SELECT);

    const nSupplySelectResult chosen = Ask(Api::ChooseArmor, {piece.id, piece.type});
    EXPECT_EQ(chosen.playArmor->lv, piece.lv);
    EXPECT_EQ(AmountOf(piece.type, chosen.playArmor->id), 1);
    EXPECT_EQ(chosen.playSupply->supplyUsed, 1);
    EXPECT_EQ(Refusal(Api::ChooseArmor, {piece.id, piece.type}), SUPPLY_NO_SELECT);
    EXPECT_EQ(Refusal(Api::OpenSupply, {}), NOT_ENOUGH_SUPPLY);

    Give(GoodsType::Supply, 0, 1);
    // Together with the piece chosen above, this fills the armor up to its limit. The crate given
    // before it rules out a refusal for lack of supply.
    Give(GoodsType::Armor, 1, Rules().armorMaxCnt - 1);
    EXPECT_EQ(Refusal(Api::OpenSupply, {}), NOT_MATCHED_COND) << "there is no room for more armor";
}

TEST_F(SupplyHandlersTest, OffersFollowTheOddsOfTheLevel) {
    constexpr int level = 6, crates = 400, pieces = 3 * crates;
    // All fields not named here return to their defaults. Equal values of supplyLv and upgradeLv
    // mean that no upgrade is running.
    Change([](cSupplyData& supply) { supply = {.supply = 1, .supplyLv = level, .upgradeLv = level}; });
    std::map<int, int> byRarity, byGrade;
    for (int i = 0; i < crates; i++) {
        std::set<int> parts;
        const nSupplyOpenResult offer = Ask(Api::OpenSupply, {});
        for (const cArmor& piece : offer.result) {
            byRarity[piece.rarity]++;
            byGrade[piece.grade]++;
            parts.insert(piece.type);
            // Each rarity has four grades. The level counts through the grades of all rarities.
            EXPECT_EQ(piece.lv, 4 * piece.rarity + piece.grade - 4);
            EXPECT_EQ(piece.extras.empty(), piece.rarity < Rarities::B);
        }
        EXPECT_EQ(parts.size(), 3u);
        // Dropping the offer without choosing leaves the crate unspent, so a single crate serves
        // all 400 rounds. Without this line, each round would count the same offer again.
        Edit([](Player& player) { player.supplyOffer.clear(); });
    }
    // A rate of 250,000 millionths gives 300 of 1200 pieces, with a deviation of about 17, so 231
    // to 369 pass. The map isn't const because looking up a rank that never came adds it with a
    // count of 0.
    const auto expectOdds = [](std::map<int, int>& found, const std::vector<int>& odds) {
        for (int rank = 1; const double rate : odds) {
            const double expected = pieces * rate / 1e6;
            const double standardDeviation = std::sqrt(expected);
            EXPECT_NEAR(found[rank++], expected, 4 * standardDeviation);
        }
    };
    expectOdds(byRarity, Data().sysSupply->at(level - 1).rateRarity);
    expectOdds(byGrade, *Data().sysSupplyRateGrade);
}

TEST_F(SupplyHandlersTest, AnUpgradeNeedsStageAndBlueprintsAndEndsByTimeOrGems) {
    const dSupply& sixth = Data().sysSupply->at(5);
    // The blueprints are exactly enough, so the first refusal can only be about the stage.
    Change(
        [&](cSupplyData& supply) { supply = {.blueprint = sixth.buyingCnt, .supplyLv = 5, .upgradeLv = 5}; });
    EXPECT_EQ(Refusal(Api::UpgradeSupply, {}), NOT_MATCHED_COND) << "the stage for level 6 isn't cleared";
    EXPECT_EQ(Refusal(Api::ShortenSupplyUpgrade, {}), SUPPLY_NOT_UPGRADE);
    Give({.stage = 950});
    EXPECT_EQ(Ask(Api::UpgradeSupply, {}).playSupply->blueprint, 0);
    EXPECT_EQ(Refusal(Api::UpgradeSupply, {}), NOT_MATCHED_COND) << "an upgrade is running";
    for (int ad = 0; ad < 5; ad++) Ask(Api::ShortenSupplyUpgrade, {});
    EXPECT_EQ(Refusal(Api::ShortenSupplyUpgrade, {}), SUPPLY_NO_ADS);
    EXPECT_EQ(Refusal(Api::CompleteSupplyUpgrade, {}), NOT_ENOUGH_CURRENCY)
        << "the remaining time costs more gems than the player has";

    // Each of the five ads has saved 15 minutes. So 2.5 minutes are left, which cost as much as three.
    SetClock(sixth.upgradeTime - 5 * 15 - 2.5);
    const BigInt gems = AmountOf(GoodsType::Currency, Currency::Gems);
    EXPECT_EQ(Ask(Api::CompleteSupplyUpgrade, {}).playSupply->supplyLv, 6);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems), gems - 3 * Rules().supplyUpgradeDia);
    EXPECT_EQ(Refusal(Api::UpgradeSupply, {}), NOT_ENOUGH_CURRENCY) << "the blueprints are used up";

    // The upgrade to level 10 is due at Start, which is past. Asking for the player's data is
    // enough to finish it, so there is nothing left to complete with gems.
    Change([](cSupplyData& supply) { supply = {.supplyLv = 9, .upgradeLv = 10, .upgradeTime = Start}; });
    EXPECT_EQ(Ask(Api::PlayData).playSupply->supplyLv, 10);
    EXPECT_EQ(Refusal(Api::CompleteSupplyUpgrade, {}), SUPPLY_NOT_UPGRADE);
    EXPECT_EQ(Refusal(Api::UpgradeSupply, {}), SUPPLY_MAX_LV);
}

}  // namespace

/*
 * Works out and pays the goods for an absence. Of turns the seconds into whole units of stage time
 * and prices them by the last cleared stage, the hero's drop rates and the running events,
 * changing nothing; Grant calls it and adds the result to the player's stock. The two are tied by
 * the order of the list: gold, experience, then coins.
 */
#include "app/offline_reward.h"

#include <algorithm>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/currency.h"
#include "data/rules/rates.h"
#include "store/derived/stat_totals.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/popups/offline_popup.h"
#include "ui/popups/question_popup.h"

namespace OfflineReward {

namespace {

// Returns the gold or experience for an absence. Each unit of `offlineTimeStage` seconds grants a part of
// what winning the stage grants; `offlineReward` is the rate.
BigInt EarnedAmount(const BigInt& stageReward, int64_t dropRate, int64_t units) {
    // Each product is formed before its division, which loses less to rounding. With dropRate
    // equal to FullRate, offlineReward half of it, a stage reward of 100 and 7 units: 100, then
    // 700, then 350.
    return stageReward * dropRate / FullRate * units * DataHandler::Const->offlineReward / FullRate;
}

// The coins of an event, which are granted only while it runs.
struct Coin {
    int type;
    int unitsPerCoin;
};
// Whole coins only: 25 units give 12, 2 and 2, and 9 units give 4, 0 and 0.
constexpr Coin Coins[] = {
    {GoodsType::TradeCoin, 2}, {GoodsType::RaiseCoin, 10}, {GoodsType::RouletteCoin, 10}};

}  // namespace

int64_t SecondsAway() {
    const DateTime lastSave = DataHandler::PlayData->lastTime;
    if (lastSave == DateTime::Min()) return 0;
    // Negative if the clock is behind the last save; Of then answers with nothing.
    return int64_t((TimeUtils::Now() - lastSave).TotalSeconds());
}

std::vector<nGoods> Of(int64_t seconds) {
    const dConst& rules = *DataHandler::Const;
    // Also keeps the division below from a zero or negative unit.
    if (rules.offlineTimeStage <= 0 || seconds < rules.offlineTimeStage) return {};
    // Capped first, then cut to whole units: with a unit of 60 and a maximum of 3600, 4000 seconds
    // count as 60 units and 119 as 1.
    const int64_t units = std::min<int64_t>(seconds, rules.offlineTimeMax) / rules.offlineTimeStage;
    const dArea& area = DataHandler::GetArea(DataHandler::PlayData->clearStage);
    const StatTotals& hero = StatTotals::Instance;

    std::vector<nGoods> goods = {
        {GoodsType::Currency, Currency::Gold,
         EarnedAmount(area.gold, hero.Total(eEffectType::GoldDropRate), units)},
        {GoodsType::Exp, 0, EarnedAmount(area.exp, hero.Total(eEffectType::ExpDropRate), units)}};
    for (const Coin& coin : Coins)
        if (const int64_t count = units / coin.unitsPerCoin;
            count > 0 && DataHandler::CanWinEventCoins(coin.type))
            goods.emplace_back(coin.type, 1, count);
    return goods;
}

std::vector<nGoods> Grant(int64_t seconds) {
    const std::vector<nGoods> goods = Of(seconds);
    if (goods.empty()) return {};
    // Relies on Of putting gold at 0 and experience at 1. Calling Grant again with the same
    // seconds pays again.
    DataHandler::AddGold(goods[0].propertyCount);
    DataHandler::AddPlayerExp(goods[1].propertyCount);
    for (size_t i = 2; i < goods.size(); ++i)
        DataHandler::AddEventCoins(goods[i].propertyType, goods[i].propertyCount.ToInt());
    return goods;
}

void OfferWholeDay() {
    constexpr int64_t seconds = TimeUtils::SecondsPerDay;
    QuestionPopup::Open({.message = LocalizationText::GetText("test_offline"),
                         .yes = [] { OfflinePopup::Open(seconds, Grant(seconds)); }});
}

}  // namespace OfflineReward

#include "battle/modes/stage_rewards.h"

#include <algorithm>

#include "combat/fighters/hero.h"
#include "combat/hit.h"
#include "data/records/currency.h"
#include "engine/base/random.h"
#include "store/derived/stat_totals.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"

namespace {

using enum Loot::Kind;
using Damage::Rate;

constexpr int KillsForGold = 5;
// The rate in millionths at which a dead monster drops a box or coin that was rolled.
constexpr int ShowChance = 40'000;

struct Chest {
    int dArea::* box;
    int dArea::* count;
    int dConst::* rate;
};
constexpr Chest Chests[] = {{&dArea::normalBox, &dArea::normalBoxCnt, &dConst::normalBoxRate},
                            {&dArea::gearBox, &dArea::gearBoxCnt, &dConst::gearBoxRate},
                            {&dArea::accBox, &dArea::accBoxCnt, &dConst::gearBoxRate},
                            {&dArea::petBox, &dArea::petBoxCnt, &dConst::petBoxRate}};

struct DroppedCoin {
    int row;
    int goodsType;
    Loot::Kind kind;
    bool fromTable;  // The smallest count is in the table, too. Otherwise it is 1.
};
constexpr DroppedCoin Events[] = {{4, GoodsType::TradeCoin, TradeEventCoin, true},
                                  {7, GoodsType::RaiseCoin, RaiseEventCoin, false},
                                  {6, GoodsType::RouletteCoin, RouletteEventCoin, false}};

int64_t ChanceOf(const Chest& chest, const dArea& row) {
    if (row.*chest.count < 1 || row.*chest.box == 0) return 0;
    return int64_t{(*DataHandler::Const).*chest.rate} *
           StatTotals::Instance.Total(eEffectType::ChestDropRate) / Rate;
}

const dEvent* RunningEvent(const DroppedCoin& coin) {
    return DataHandler::EventRuns(coin.goodsType) ? DataHandler::GetEvent(coin.row) : nullptr;
}

}  // namespace

std::vector<StageRewards::Chance> StageRewards::Chances(const dArea& row) {
    std::vector<Chance> chances;
    for (const Chest& chest : Chests)
        if (const int64_t rate = ChanceOf(chest, row); rate > 0)
            chances.push_back({GoodsType::Box, row.*chest.box, rate});
    for (const DroppedCoin& coin : Events)
        if (const dEvent* event = RunningEvent(coin); event && event->scale1 > 0)
            chances.push_back({coin.goodsType, 1, event->scale1});
    return chances;
}

void StageRewards::ThrowDice(const dArea& row) {
    Forget();
    for (const Chest& chest : Chests) {
        const int64_t chance = ChanceOf(chest, row);
        if (chance <= 0 || Dice().Int(0, Rate) >= chance) continue;
        ++unseen_[Box];
        thrown_.emplace_back(GoodsType::Box, row.*chest.box, row.*chest.count);
    }
    for (const DroppedCoin& coin : Events) {
        const dEvent* event = RunningEvent(coin);
        if (!event || !Dice().Chance(event->scale1)) continue;
        const int maxCoins = coin.fromTable ? event->scale3 : event->scale2;
        const int coins = Dice().Int(coin.fromTable ? event->scale2 : 1, maxCoins);
        unseen_[coin.kind] = coins / std::max(maxCoins / 3, 1) + 1;
        thrown_.emplace_back(coin.goodsType, 1, coins);
    }
}

void StageRewards::EnemyFell(Rank rank, Vec3 position) {
    const bool common = rank == Rank::Normal;
    if (common) kills_ = (kills_ + 1) % KillsForGold;
    if (!common || kills_ == 0) {
        loot_.Drop(Gold, position);
        loot_.Drop(Experience, position);
    }
    if (!common && rank != Rank::Elite) return loot_.Drop(MemoryPiece, position);
    for (Loot::Kind kind : {Box, TradeEventCoin, RaiseEventCoin, RouletteEventCoin}) {
        if (unseen_[kind] == 0) continue;
        const int shown = !common ? unseen_[kind] : Dice().Chance(ShowChance) ? 1 : 0;
        loot_.Drop(kind, position, shown);
        unseen_[kind] -= shown;
    }
}

std::vector<nGoods> StageRewards::Grant(const dArea& row, const Hero& hero) {
    loot_.FlyTo(hero.Position());
    const StatTotals& totals = StatTotals::Instance;
    const BigInt gold = Damage::Part(
        row.gold, totals.Total(eEffectType::GoldDropRate) + hero.passives.Sum(eEffectType::GoldDropRate));
    const BigInt experience = Damage::Part(
        row.exp, totals.Total(eEffectType::ExpDropRate) + hero.passives.Sum(eEffectType::ExpDropRate));
    DataHandler::AddGold(gold);
    DataHandler::AddPlayerExp(experience);

    std::vector<nGoods> granted{{GoodsType::Currency, Currency::Gold, gold}, {GoodsType::Exp, 0, experience}};
    for (const nGoods& won : thrown_) {
        const int count = won.propertyCount.ToInt();
        if (won.propertyType == GoodsType::Box)
            DataHandler::AddBox(won.propertyId, count);
        else if (DataHandler::EventRuns(won.propertyType))
            DataHandler::AddEventCoins(won.propertyType, count);
        else
            continue;  // The event has ended during the stage.
        granted.push_back(won);
    }
    Forget();
    return granted;
}

void StageRewards::Discard() {
    loot_.Sweep();
    Forget();
}

void StageRewards::Forget() {
    thrown_.clear();
    unseen_.fill(0);
}

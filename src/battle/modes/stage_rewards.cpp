/*
 * Decides what a stage's victory brings and shows it as loot during the fight. RollRewards fills
 * two lists: rolledGoods_ with what Grant will hand out, and pendingLoot_ with the pictures that
 * DropLoot spreads over the kills. The two are independent, so goods whose picture never dropped
 * are granted all the same. Grant and Discard both empty the lists for the next stage.
 */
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

constexpr int KillsForGold = 5;
// The rate in millionths at which a common monster drops a box or coin that was rolled. An elite drops all
// that are left.
constexpr int DropRate = 40'000;

// Names the columns that a kind of box uses: its id and count in the area's row, and its base rate
// in the constants. A new kind needs just another line in the table.
struct BoxDrop {
    int dArea::* box;
    int dArea::* count;
    int dConst::* rate;
};
// Accessory boxes (accBox) drop at the rate of gear boxes.
constexpr BoxDrop BoxDrops[] = {{&dArea::normalBox, &dArea::normalBoxCnt, &dConst::normalBoxRate},
                                {&dArea::gearBox, &dArea::gearBoxCnt, &dConst::gearBoxRate},
                                {&dArea::accBox, &dArea::accBoxCnt, &dConst::gearBoxRate},
                                {&dArea::petBox, &dArea::petBoxCnt, &dConst::petBoxRate}};

struct EventCoinDrop {
    int eventId;
    int goodsType;
    Loot::Kind kind;
    bool minCountFromTable;  // The event's row gives the smallest count. If false, that is 1.
};
constexpr EventCoinDrop EventCoinDrops[] = {{4, GoodsType::TradeCoin, TradeEventCoin, true},
                                            {7, GoodsType::RaiseCoin, RaiseEventCoin, false},
                                            {6, GoodsType::RouletteCoin, RouletteEventCoin, false}};

// Returns 0 if the area has no such box. Otherwise the bonus scales the base rate: 50'000 with a
// total of 1'200'000 gives 60'000 millionths. The product exceeds 32 bits, hence int64_t.
int64_t ChanceOf(const BoxDrop& drop, const dArea& row) {
    if (row.*drop.count < 1 || row.*drop.box == 0) return 0;
    return int64_t{(*DataHandler::Const).*drop.rate} *
           StatTotals::Instance.Total(eEffectType::ChestDropRate) / FullRate;
}

// Returns null while the player can't win this coin, so callers must check the pointer.
const dEvent* RunningEvent(const EventCoinDrop& coin) {
    return DataHandler::CanWinEventCoins(coin.goodsType) ? DataHandler::GetEvent(coin.eventId) : nullptr;
}

}  // namespace

// Uses the same ChanceOf and RunningEvent as RollRewards, so the listed rates are those that are
// rolled.
std::vector<StageRewards::Chance> StageRewards::Chances(const dArea& row) {
    std::vector<Chance> chances;
    for (const BoxDrop& drop : BoxDrops)
        if (const int64_t rate = ChanceOf(drop, row); rate > 0)
            chances.push_back({GoodsType::Box, row.*drop.box, rate});
    for (const EventCoinDrop& coin : EventCoinDrops)
        if (const dEvent* event = RunningEvent(coin); event && event->scale1 > 0)
            chances.push_back({coin.goodsType, 1, event->scale1});
    return chances;
}

void StageRewards::RollRewards(const dArea& row) {
    Reset();
    for (const BoxDrop& drop : BoxDrops) {
        const int64_t chance = ChanceOf(drop, row);
        // Int excludes its upper limit, so a chance of 60'000 wins with the rolls 0 to 59'999, and
        // one of FullRate or more wins with every roll.
        if (chance <= 0 || GameRandom().Int(0, FullRate) >= chance) continue;
        // One picture stands for the whole roll, however many boxes it holds.
        ++pendingLoot_[Box];
        rolledGoods_.emplace_back(GoodsType::Box, row.*drop.box, row.*drop.count);
    }
    for (const EventCoinDrop& coin : EventCoinDrops) {
        const dEvent* event = RunningEvent(coin);
        if (!event || !GameRandom().Chance(event->scale1)) continue;
        // One more than the largest count.
        const int coinLimit = coin.minCountFromTable ? event->scale3 : event->scale2;
        // With a coinLimit of 10, the roll gives at most 9 coins, and 7 coins make 7 / 3 + 1 = 3
        // pictures. The max below keeps a coinLimit under 3 from dividing by zero.
        const int coins = GameRandom().Int(coin.minCountFromTable ? event->scale2 : 1, coinLimit);
        // Drops more pictures for more coins: one, and another for each third of coinLimit that they reach.
        pendingLoot_[coin.kind] = coins / std::max(coinLimit / 3, 1) + 1;
        rolledGoods_.emplace_back(coin.goodsType, 1, coins);
    }
}

void StageRewards::DropLoot(Rank rank, Vec3 position) {
    const bool common = rank == Rank::Common;
    // Runs through 1, 2, 3, 4, 0, so every fifth common monster drops gold. Other ranks don't move
    // the count, and Reset leaves it alone, so it carries over into the next stage.
    if (common) killsSinceGold_ = (killsSinceGold_ + 1) % KillsForGold;
    if (!common || killsSinceGold_ == 0) {
        loot_.Drop(Gold, position);
        loot_.Drop(Experience, position);
    }
    // A boss drops a memory piece. It is just a picture: nothing is granted for it.
    if (!common && rank != Rank::Elite) return loot_.Drop(MemoryPiece, position);
    for (Loot::Kind kind : {Box, TradeEventCoin, RaiseEventCoin, RouletteEventCoin}) {
        if (pendingLoot_[kind] == 0) continue;
        // A common monster drops one picture at most. An elite takes all that are left, which
        // brings the count to 0.
        const int shown = !common ? pendingLoot_[kind] : GameRandom().Chance(DropRate) ? 1 : 0;
        loot_.Drop(kind, position, shown);
        pendingLoot_[kind] -= shown;
    }
}

std::vector<nGoods> StageRewards::Grant(const dArea& row, const Hero& hero) {
    loot_.FlyTo(hero.Position());
    const StatTotals& totals = StatTotals::Instance;
    // The two bonuses are added before scaling, so they don't multiply each other.
    const BigInt gold = Damage::Scaled(row.gold, totals.Total(eEffectType::GoldDropRate) +
                                                     hero.passives.TotalBonus(eEffectType::GoldDropRate));
    const BigInt experience = Damage::Scaled(
        row.exp, totals.Total(eEffectType::ExpDropRate) + hero.passives.TotalBonus(eEffectType::ExpDropRate));
    DataHandler::AddGold(gold);
    DataHandler::AddPlayerExp(experience);

    std::vector<nGoods> granted{{GoodsType::Currency, Currency::Gold, gold}, {GoodsType::Exp, 0, experience}};
    // Checks the coins again at the end, because a roll made at the start may no longer count.
    // Only goods that were really added get into the returned list.
    for (const nGoods& goods : rolledGoods_) {
        const int count = goods.propertyCount.ToInt();
        if (goods.propertyType == GoodsType::Box)
            DataHandler::AddBox(goods.propertyId, count);
        else if (DataHandler::CanWinEventCoins(goods.propertyType))
            DataHandler::AddEventCoins(goods.propertyType, count);
        else
            continue;  // The event has ended during the stage.
        granted.push_back(goods);
    }
    // Keeps a second call from granting the same rolled goods again.
    Reset();
    return granted;
}

void StageRewards::Discard() {
    loot_.ClearGround();
    Reset();
}

void StageRewards::Reset() {
    rolledGoods_.clear();
    pendingLoot_.fill(0);
}

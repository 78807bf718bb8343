/*
 * Decides what a stage's battle will yield, shows it as drops and pays it out.
 * GetStageItemGetPercent rolls chests and event coins into won_ before the fight, with
 * dropItemCount as the number of pieces to show for them. EnemyFell scatters those pieces, and
 * ClearReward credits won_ after a win, whatever was shown. Gold and experience are paid
 * separately by AddStageExpGold, and NoReward drops the whole roll.
 */
#include "battle/stage_rewards.h"

#include <algorithm>

#include "battle/battle_hud.h"
#include "combat/hit.h"
#include "data/store/events.h"
#include "data/store/goods.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "data/store/stat_totals.h"
#include "engine/base/random.h"

namespace {

using enum DropItems::DropItemKind;
using Damage::Rate;

constexpr int KillsForGold = 5;
constexpr int ShowChance = 40'000;  // that a fallen monster shows one of the things that were won

// Pointers to members, so that one loop can roll for all kinds of chests.
struct Chest {
    int dArea::*box;
    int dArea::*count;
    int dConst::*rate;
};
constexpr Chest chestRows[] = {{&dArea::normalBox, &dArea::normalBoxCnt, &dConst::normalBoxRate},
                               {&dArea::gearBox, &dArea::gearBoxCnt, &dConst::gearBoxRate},
                               {&dArea::accBox, &dArea::accBoxCnt, &dConst::gearBoxRate},
                               {&dArea::petBox, &dArea::petBoxCnt, &dConst::petBoxRate}};

struct EventCoin {
    int row;  // of eventRows
    int goodsType;
    DropItems::DropItemKind kind;
    bool fromTable;  // its least count is in the table, too; else it is 1
};
constexpr EventCoin Events[] = {{4, cGoods::TEventTrade, TradeEventCoin, true},
                                {7, cGoods::TEventRaise, RaiseEventCoin, false},
                                {6, cGoods::TEventRoulette, RouletteEventCoin, false}};

// The stage is looked up at each call, so a reward belongs to the stage that curStage names at
// that moment.
const dArea& CurrentRow() {
    return DataHandler::GetArea(DataHandler::PlayData->curStage);
}

}  // namespace

void StageRewards::GetStageItemGetPercent() {
    won_.clear();
    const dArea& row = CurrentRow();
    for (const Chest& chest : chestRows) {
        const int box = row.*chest.box, count = row.*chest.count;
        if (count < 1 || box == 0) continue;
        // The bonus multiplies the chest's own rate: a total of twice Rate doubles it. The product
        // is formed in 64 bits to keep it from overflowing. A chance of Rate or more always wins,
        // as the roll stays below Rate.
        const int64_t chance = int64_t{(*DataHandler::Const).*chest.rate} *
                               StatTotals::Instance.Total(eEffectType::ChestDropRate) / Rate;
        if (Dice().Int(0, Rate) >= chance) continue;
        ++dropItemCount[Box];
        won_.emplace_back(cGoods::TBox, box, count);
    }
    for (const EventCoin& event : Events) {
        const dEvent* row =
            DataHandler::EventRuns(event.goodsType) ? DataHandler::GetEvent(event.row) : nullptr;
        if (!row || !Dice().Chance(row->scale1)) continue;
        const int most = event.fromTable ? row->scale3 : row->scale2;
        const int coins = Dice().Int(event.fromTable ? row->scale2 : 1, most);
        // More coins show as more pieces. If `most` is 30, each 10 coins add one: 5 coins give 1
        // piece, 15 give 2 and 25 give 3. The max avoids a division by zero when `most` is below
        // 3.
        dropItemCount[event.kind] = coins / std::max(most / 3, 1) + 1;
        won_.emplace_back(event.goodsType, 1, coins);
    }
}

void StageRewards::DropAll(DropItems::DropItemKind kind, Vec3 position) {
    // The count is set to 0 as it is read, so the same pieces can't fall again from a later
    // monster.
    drops_.DropItem(std::exchange(dropItemCount[kind], 0), position, kind);
}

void StageRewards::EnemyFell(Rank cls, Vec3 position) {
    constexpr DropItems::DropItemKind hidden[] = {Box, TradeEventCoin, RaiseEventCoin, RouletteEventCoin};
    const auto goldAndExp = [&] {
        drops_.DropItem(1, position, Gold);
        drops_.DropItem(1, position, Exp);
    };
    if (cls == Rank::Normal) {
        // Every fifth common monster drops gold and experience. Forget leaves this count alone, so
        // it carries on into the next battle.
        if (++waveMonCount >= KillsForGold) {
            waveMonCount = 0;
            goldAndExp();
        }
        for (auto kind : hidden) {
            // Each kind is rolled separately, and at most one piece of it falls per monster. What
            // is left over falls together from the elite.
            if (dropItemCount[kind] <= 0 || !Dice().Chance(ShowChance)) continue;
            drops_.DropItem(1, position, kind);
            --dropItemCount[kind];
        }
        return;
    }
    goldAndExp();
    if (cls == Rank::Elite)
        for (auto kind : hidden) DropAll(kind, position);
    else
        drops_.DropItem(1, position, MemoryPiece);
}

void StageRewards::ClearReward(Vec3 hero) {
    drops_.FlyTo(hero);
    const dArea& row = CurrentRow();
    // Gold and experience are in the list only to be shown; this method credits just the contents
    // of won_.
    std::vector<nGoods> shown{
        {cGoods::TCurrency, cGoods::CGold,
         Damage::Part(row.gold, StatTotals::Instance.Total(eEffectType::GoldDropRate))},
        {cGoods::TExp, 0, Damage::Part(row.exp, StatTotals::Instance.Total(eEffectType::ExpDropRate))}};
    shown.insert(shown.end(), won_.begin(), won_.end());
    hud_.ShowClearReward(shown);

    for (const nGoods& won : won_) {
        const int count = won.propertyCount.ToInt();
        if (won.propertyType == cGoods::TBox)
            DataHandler::AddBox(won.propertyId, count);
        else if (DataHandler::EventRuns(won.propertyType))
            DataHandler::AddEventCoins(won.propertyType, count);
    }
    // With won_ emptied, a second call can't pay the same things again.
    Forget();
}

// One id for each chest entry, however many chests it holds; empty once the roll is paid or
// forgotten.
std::vector<int> StageRewards::Chests() const {
    std::vector<int> boxes;
    for (const nGoods& won : won_)
        if (won.propertyType == cGoods::TBox) boxes.push_back(won.propertyId);
    return boxes;
}

void StageRewards::Forget() {
    won_.clear();
    dropItemCount.fill(0);
}

void StageRewards::NoRewardRepeatDungeon() {
    drops_.Hide();
    Forget();
}

void StageRewards::NoReward() {
    NoRewardRepeatDungeon();
    hud_.CloseSuccessWindow();
}

bool StageRewards::AddStageExpGold(int64_t goldBonus, int64_t expBonus) {
    const dArea& row = CurrentRow();
    // The hero's bonus is added to the total, not multiplied with it: 120% and 30% make 150%.
    // StageFlow::PayStage plays its particles when the result is true.
    DataHandler::AddGold(
        Damage::Part(row.gold, StatTotals::Instance.Total(eEffectType::GoldDropRate) + goldBonus));
    return DataHandler::AddPlayerExp(
        Damage::Part(row.exp, StatTotals::Instance.Total(eEffectType::ExpDropRate) + expBonus));
}

/*
 * Handles the night's battles and the potions that are brewed with the coins won there.
 * HandleResult grants the rewards of a battle and remembers its coins, from which BuyBonus can
 * then grant more for gems. A potion is a path of cells that BrewPotion fills step by step, where
 * -1 stands for a step not yet taken. There are two sets of potions, and UsePotion moves a
 * complete one from the set being brewed to the equipped set. The handlers check a request before
 * they take payment, so a refused one costs nothing.
 */
#include "server/features/night.h"

#include <algorithm>
#include <map>

#include "data/records/answers/night_survival.h"
#include "data/records/currency.h"
#include "data/rules/night_rules.h"
#include "server/answers.h"
#include "server/loadout_index.h"
#include "server/new_day.h"
#include "server/tables/master_tables.h"

namespace {

const dConst& Rules(const Call& call) {
    return *call.tables.Data().constData;
}

bool IsOpen(const Call& call) {
    return call.play().playUser->clearStage >= Rules(call).hordeNightOpenStage;
}

// Returns the number of monsters on the map with the most of them.
int MaxMonsters(const Call& call) {
    std::map<int, int> monsters;
    int max = 0;
    // Adds up the rows of each map and keeps the largest sum so far. Rows of 30 for map 1, 50 for
    // map 2 and 40 for map 1 give 30, 50 and 70, so the result is 70.
    for (const dHordeNightArea& row : *call.tables.Data().sysHordeNightArea)
        max = std::max(max, monsters[row.sid] += row.monsterCount);
    return max;
}

// Returns the set of the equipped potions or of those that are being brewed. `type` is dConst::EquipType or
// SaveType.
cHordeNightEnhance* PotionsOf(const Call& call, int type) {
    // The result points into the player's own data, so what is written through it or through
    // PathOf changes his potions.
    auto& sets = *call.play().playHordeNightPotion;
    const auto set = std::ranges::find(sets, type, &cHordeNightEnhance::potionType);
    return set == sets.end() ? nullptr : &*set;
}

// Returns the cells through which a potion was brewed (see NightRules::PotionPath), or null if there is no
// such potion. Potions are numbered from 1.
std::vector<int>* PathOf(const Call& call, int type, int potionNumber) {
    cHordeNightEnhance* set = PotionsOf(call, type);
    const bool exists = set && potionNumber >= 1 && potionNumber <= int(set->potion.size());
    return exists ? &set->potion[size_t(potionNumber) - 1] : nullptr;
}

HordeNightPotionReturn MakeNightAnswer(const Call& call) {
    auto answer = MakeAnswer<HordeNightPotionReturn>(call.player());
    answer.playHordeNight = call.play().playHordeNight;
    answer.playHordeNightPotion = *PotionsOf(call, Rules(call).SaveType);
    return answer;
}

}  // namespace

Reply<HordeNightPotionReturn> Night::HandleResult(Call& call, const RequestHNResult& report) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    if (report.killCnt < 0 || !IsLoadoutIndex(report.totalPreset)) return eErrorCode::INVALID_DATA;
    cHordeNight& play = *call.play().playHordeNight;
    // Comes after the checks of the report, so that an invalid one can't use up a try. If this try
    // is granted, today's joinCnt isn't needed and stays as it is.
    const bool isFree = UseLastDaysTry(call.player(), GoodsType::None, call.now);
    if (!isFree && play.joinCnt <= 0) return eErrorCode::NOT_ENOUGH_DG_JOIN;
    const auto& rewards = *call.tables.Data().sysHordeNightReward;
    // The client reports the kills, so they are limited to what a map can hold. If that is 70, a
    // report of 500 counts as 70, for the reward as well as for the record.
    const int kills = std::min(report.killCnt, MaxMonsters(call));
    // Grades count from 1 and the rows from 0. With 5 rows, a grade of 7 becomes 5 and takes the
    // row at index 4.
    const int grade = std::min(NightRules::Grade(rewards, kills), int(rewards.size()));
    const auto& goods = rewards[size_t(grade) - 1].rewards;
    if (!isFree) --play.joinCnt;
    play.bestRank = std::max(play.bestRank, grade);
    play.bestKillCnt = std::max(play.bestKillCnt, kills);
    play.useTotalPreset = report.totalPreset;
    Grant(call.player(), goods);
    // The first reward of each grade is night coins.
    call.player().nightCoins = goods.empty() ? 0 : int(goods.front().rewardCount.ToInt64());
    // The coins and the bought bonuses are those of the latest battle only. A new result ends the
    // chance to buy a bonus for the one before it, and makes both parts available again.
    call.player().nightBonuses.clear();
    return MakeNightAnswer(call);
}

Reply<HordeNightPotionReturn> Night::BuyBonus(Call& call, const RequestHNBonus& request) {
    constexpr int half = 0, whole = 1;  // The part of the night's coins that is granted once more.
    if (request.bonusType != half && request.bonusType != whole) return eErrorCode::INVALID_DATA;
    Player& player = call.player();
    // Each part can be bought once per battle, in any order. Without coins there is nothing to
    // add, so no gems are taken.
    if (player.nightCoins == 0 || std::ranges::count(player.nightBonuses, request.bonusType) > 0)
        return eErrorCode::UNABLE_REWARD;
    const dConst& rules = Rules(call);
    const bool isHalf = request.bonusType == half;
    if (!Pay(player, GoodsType::Currency, Currency::Gems,
             isHalf ? rules.HordeNightRewardPrice1 : rules.HordeNightRewardPrice2))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    player.nightBonuses.push_back(request.bonusType);
    // Both parts are taken from the battle's own coins, which a bonus doesn't change. For 101
    // coins the half gives 50, rounded down, and the whole gives 101, so both together add 151.
    Grant(player, GoodsType::NightCoin, 0, isHalf ? player.nightCoins / 2 : player.nightCoins);
    return MakeNightAnswer(call);
}

Reply<HordeNightPotionReturn> Night::BrewPotion(Call& call, const nPotionRequest& step) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    const dConst& rules = Rules(call);
    auto* path = PathOf(call, rules.SaveType, step.sid);
    if (!path) return eErrorCode::INVALID_DATA;
    // The first -1 is the step to take now. If two cells are set, its index is 2, and `cnt` must
    // be 2 as well. A request that is sent twice thus fails the second time, and isn't paid for
    // again.
    const auto next = std::ranges::find(*path, -1);
    if (NightRules::IsComplete(*path, rules.hordeNightEndCell) || step.cnt != next - path->begin() ||
        std::ranges::count(NightRules::NextCells(*path, step.cnt), step.cell) == 0)
        return eErrorCode::NOT_MATCHED_COND;
    // Paid last, once the step is known to be allowed. The cell is set only if the player had
    // enough coins.
    if (!Pay(call.player(), GoodsType::NightCoin, 0, rules.HordeNightPotionEnhance))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    *next = step.cell;
    return MakeNightAnswer(call);
}

Reply<HordeNightPotionReturn> Night::EmptyPotion(Call& call, const nPotionRequest& potion) {
    const dConst& rules = Rules(call);
    auto* path = PathOf(call, rules.SaveType, potion.sid);
    if (!path) return eErrorCode::INVALID_DATA;
    // The first step always leads to the center, so there is nothing to change before the second one.
    if (path->size() < 2 || (*path)[1] < 0) return eErrorCode::NOT_MATCHED_COND;
    if (!Pay(call.player(), GoodsType::NightCoin, 0, rules.HordeNightPotionReset))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    // Clears the first step too, so the next request to brew this potion must have `cnt` 0.
    std::ranges::fill(*path, -1);
    return MakeNightAnswer(call);
}

Reply<HordeNightEquipReturn> Night::UsePotion(Call& call, const nPotionRequest& potion) {
    const dConst& rules = Rules(call);
    auto* brewed = PathOf(call, rules.SaveType, potion.sid);
    // The potion goes to the same number in the equipped set, and replaces the one that was there.
    auto* used = PathOf(call, rules.EquipType, potion.sid);
    if (!brewed || !used) return eErrorCode::INVALID_DATA;
    if (!NightRules::IsComplete(*brewed, rules.hordeNightEndCell)) return eErrorCode::NOT_MATCHED_COND;
    *used = *brewed;
    // Must follow the copy. The place is then empty, and a new potion can be brewed in it while
    // this one is in use.
    std::ranges::fill(*brewed, -1);
    // Returns both sets, since both have changed. The other handlers return only the one being
    // brewed.
    return HordeNightEquipReturn{*call.play().playHordeNightPotion};
}

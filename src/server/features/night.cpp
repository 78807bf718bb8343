#include "server/features/night.h"

#include <algorithm>
#include <map>

#include "data/records/answers/night_survival.h"
#include "data/records/currency.h"
#include "data/rules/night_rules.h"
#include "server/answers.h"
#include "server/full_sets.h"
#include "server/tables/master_tables.h"

namespace {

const dConst& Constants(const Call& call) {
    return *call.tables.Data().constData;
}

bool IsOpen(const Call& call) {
    return call.play().playUser->clearStage >= Constants(call).hordeNightOpenStage;
}

int MostMonsters(const Call& call) {  // of any map
    std::map<int, int> monsters;
    int most = 0;
    for (const dHordeNightArea& row : *call.tables.Data().sysHordeNightArea)
        most = std::max(most, monsters[row.sid] += row.monsterCount);
    return most;
}

cHordeNightEnhance* PotionsOf(const Call& call, int type) {
    auto& sets = *call.play().playHordeNightPotion;
    const auto set = std::ranges::find(sets, type, &cHordeNightEnhance::potionType);
    return set == sets.end() ? nullptr : &*set;
}

// The path of that potion, from 1, in one of the two sets; null where there is none.
std::vector<int>* PathOf(const Call& call, int type, int potion) {
    cHordeNightEnhance* set = PotionsOf(call, type);
    const bool known = set && potion >= 1 && potion <= int(set->potion.size());
    return known ? &set->potion[size_t(potion) - 1] : nullptr;
}

HordeNightPotionReturn AnswerOf(const Call& call) {
    auto answer = AnswerOf<HordeNightPotionReturn>(call.player());
    answer.playHordeNight = call.play().playHordeNight;
    answer.playHordeNightPotion = *PotionsOf(call, Constants(call).SaveType);
    return answer;
}

}  // namespace

Reply<HordeNightPotionReturn> Night::Judge(Call& call, const RequestHNResult& report) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    if (report.killCnt < 0 || !IsFullSet(report.totalPreset)) return eErrorCode::INVALID_DATA;
    cHordeNight& play = *call.play().playHordeNight;
    if (play.joinCnt <= 0) return eErrorCode::NOT_ENOUGH_DG_JOIN;
    const auto& rewards = *call.tables.Data().sysHordeNightReward;
    const int kills = std::min(report.killCnt, MostMonsters(call));
    const int grade = std::min(NightRules::Grade(rewards, kills), int(rewards.size()));
    const auto& goods = rewards[size_t(grade) - 1].rewards;
    --play.joinCnt;
    play.bestRank = std::max(play.bestRank, grade);
    play.bestKillCnt = std::max(play.bestKillCnt, kills);
    play.useTotalPreset = report.totalPreset;
    Grant(call.player(), goods);
    call.player().nightCoins = int(goods.front().rewardCount.ToInt64());
    call.player().nightBonuses.clear();
    return AnswerOf(call);
}

Reply<HordeNightPotionReturn> Night::SellBonus(Call& call, const RequestHNBonus& wanted) {
    constexpr int half = 0, whole = 1;  // of what the night has paid, once more
    if (wanted.bonusType != half && wanted.bonusType != whole) return eErrorCode::INVALID_DATA;
    Player& player = call.player();
    if (player.nightCoins == 0 || std::ranges::count(player.nightBonuses, wanted.bonusType) > 0)
        return eErrorCode::UNABLE_REWARD;
    const dConst& constants = Constants(call);
    const bool isHalf = wanted.bonusType == half;
    if (!Pay(player, GoodsType::Currency, Currency::Gems,
             isHalf ? constants.HordeNightRewardPrice1 : constants.HordeNightRewardPrice2))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    player.nightBonuses.push_back(wanted.bonusType);
    Grant(player, GoodsType::NightCoin, 0, isHalf ? player.nightCoins / 2 : player.nightCoins);
    return AnswerOf(call);
}

Reply<HordeNightPotionReturn> Night::Brew(Call& call, const nPotionRequest& step) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    const dConst& constants = Constants(call);
    auto* path = PathOf(call, constants.SaveType, step.sid);
    if (!path) return eErrorCode::INVALID_DATA;
    const auto next = std::ranges::find(*path, -1);
    if (NightRules::IsComplete(*path, constants.hordeNightEndCell) || step.cnt != next - path->begin() ||
        std::ranges::count(NightRules::NextCells(*path, step.cnt), step.cell) == 0)
        return eErrorCode::NOT_MATCHED_COND;
    if (!Pay(call.player(), GoodsType::NightCoin, 0, constants.HordeNightPotionEnhance))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    *next = step.cell;
    return AnswerOf(call);
}

Reply<HordeNightPotionReturn> Night::Empty(Call& call, const nPotionRequest& potion) {
    const dConst& constants = Constants(call);
    auto* path = PathOf(call, constants.SaveType, potion.sid);
    if (!path) return eErrorCode::INVALID_DATA;
    // The first step always leads to the center: there is nothing to try anew.
    if (path->size() < 2 || (*path)[1] < 0) return eErrorCode::NOT_MATCHED_COND;
    if (!Pay(call.player(), GoodsType::NightCoin, 0, constants.HordeNightPotionReset))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    std::ranges::fill(*path, -1);
    return AnswerOf(call);
}

Reply<HordeNightEquipReturn> Night::Use(Call& call, const nPotionRequest& potion) {
    const dConst& constants = Constants(call);
    auto* brewed = PathOf(call, constants.SaveType, potion.sid);
    auto* used = PathOf(call, constants.EquipType, potion.sid);
    if (!brewed || !used) return eErrorCode::INVALID_DATA;
    if (!NightRules::IsComplete(*brewed, constants.hordeNightEndCell)) return eErrorCode::NOT_MATCHED_COND;
    *used = *brewed;
    std::ranges::fill(*brewed, -1);
    return HordeNightEquipReturn{*call.play().playHordeNightPotion};
}

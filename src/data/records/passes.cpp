#include "data/records/passes.h"

std::vector<dPassLevel> dPassLevel::LocalDatas(int count, int step, int lastFreeType, int lastFreeId,
                                               int lastPaidType, int lastPaidId) {
    using namespace cGoods;
    std::vector<dPassLevel> levels;
    for (int n = 1; n <= count; n++)
        levels.push_back({n, n * step, TCurrency, CDia, 10 * n, TCurrency, CDia, 30 * n});
    if (count < 1) return levels;
    auto& last = levels.back();
    if (lastFreeType != 0) {
        last.freeRewardType = lastFreeType;
        last.freeRewardId = lastFreeId;
        last.freeReward = 1;
    }
    if (lastPaidType != 0) {
        last.paidRewardType = lastPaidType;
        last.paidRewardId = lastPaidId;
        last.paidReward = 1;
    }
    return levels;
}

std::vector<dPass> dPass::LocalDatas(DateTime nextMonth) {
    using namespace cGoods;
    auto pass = [](int id, int type, int unit, eCondition cond, std::vector<dPassLevel> levels,
                   DateTime start = DateTime::Min(), DateTime end = DateTime::Max()) {
        return dPass{.id = id,
                     .path = "img/pass_stage",
                     .bgTop = {44, 115, 231},
                     .bgBottom = {13, 37, 137},
                     .passType = type,
                     .passUnit = unit,
                     .condType = cond,
                     .levels = std::move(levels),
                     .startAt = start,
                     .endAt = end};
    };
    return {
        pass(1, PassTypeOne, 10, eCondition::MonsterCnt, dPassLevel::LocalDatas(50, 5)),
        pass(2, PassTypeOne, 20, eCondition::PlayerLv,
             dPassLevel::LocalDatas(20, 1, TCosWeapon, 20, TCosCloth, 20)),
        pass(3, PassTypeOne, 20, eCondition::StageClear,
             dPassLevel::LocalDatas(25, 10, TCosWeapon, 19, TCosCloth, 19)),
        pass(100, PassTypeEvent, 100, eCondition::MonsterCnt, dPassLevel::LocalDatas(20, 30), DateTime::Min(),
             nextMonth),
        pass(101, PassTypeEvent, 100, eCondition::StageClear, dPassLevel::LocalDatas(20, 10), nextMonth,
             nextMonth.AddMonths(1)),
    };
}

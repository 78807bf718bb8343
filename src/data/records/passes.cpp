/*
 * Builds the default passes together with their levels. For each pass, dPassLevel::BuiltIn makes
 * the levels, and a local helper adds the look and the period that passes share unless told
 * otherwise. Three passes have no time limit, while two event passes follow each other.
 */
#include "data/records/passes.h"

#include "data/records/currency.h"
#include "data/records/goods.h"

// A type of 0 for a last reward keeps the gems of the last level.
std::vector<dPassLevel> dPassLevel::BuiltIn(int count, int step, int lastFreeType, int lastFreeId,
                                            int lastPaidType, int lastPaidId) {
    std::vector<dPassLevel> levels;
    // `int64_t{n}` makes the product 64 bits wide, so it can't overflow an int. With a step of 5,
    // level 50 gets 250, 500 free gems and 1500 paid ones.
    for (int n = 1; n <= count; n++)
        levels.push_back({n, int64_t{n} * step, GoodsType::Currency, Currency::Gems, 10 * n,
                          GoodsType::Currency, Currency::Gems, 30 * n});
    // back() must not be called on an empty vector.
    if (count < 1) return levels;
    auto& last = levels.back();
    // The amount has to be replaced too. Otherwise level 20 would grant 200 weapon skins instead
    // of one.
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

std::vector<dPass> dPass::BuiltIn(DateTime nextMonth) {
    // The default period spans all time, so only the event passes give their own.
    auto pass = [](int id, int type, int unit, eCondition cond, std::vector<dPassLevel> levels,
                   DateTime start = DateTime::Min(), DateTime end = DateTime::Max()) {
        // `levels` is the helper's own copy, so it can be moved into the pass.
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
    // Pass 101 starts at the very time when pass 100 ends, and runs for one month. Both depend on
    // `nextMonth`, so the rows differ from month to month.
    return {
        pass(1, PassType::Once, 10, eCondition::MonsterCnt, dPassLevel::BuiltIn(50, 5)),
        pass(2, PassType::Once, 20, eCondition::PlayerLv,
             dPassLevel::BuiltIn(20, 1, GoodsType::WeaponSkin, 20, GoodsType::Outfit, 20)),
        pass(3, PassType::Once, 20, eCondition::StageClear,
             dPassLevel::BuiltIn(25, 10, GoodsType::WeaponSkin, 19, GoodsType::Outfit, 19)),
        pass(100, PassType::Event, 100, eCondition::MonsterCnt, dPassLevel::BuiltIn(20, 30), DateTime::Min(),
             nextMonth),
        pass(101, PassType::Event, 100, eCondition::StageClear, dPassLevel::BuiltIn(20, 10), nextMonth,
             nextMonth.AddMonths(1)),
    };
}

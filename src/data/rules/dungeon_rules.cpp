/*
 * Looks up dungeon levels, multiplies their rewards and finds the next level of the robot lab.
 * Sweeps get the same Rewards as wins, without the currencies that IsFirstWinReward names. Levels
 * count from 1, their rows from 0.
 */
#include "data/rules/dungeon_rules.h"

#include <algorithm>
#include <map>

#include "data/records/currency.h"
#include "data/rules/rates.h"

namespace {

bool IsFirstWinReward(const nGoods& goods) {
    constexpr int ids[] = {Currency::FreeGems, Currency::WeaponTicket, Currency::SkillTicket,
                           Currency::PetTicket, Currency::TreasureTicket};
    return goods.propertyType == GoodsType::Currency && std::ranges::count(ids, goods.propertyId) > 0;
}

}  // namespace

namespace DungeonRules {

const nDiffRew* FindLevel(const dDungeonInfo& dungeon, int level) {
    const bool exists = level >= 1 && level <= int(dungeon.diffs.size());
    return exists ? &dungeon.diffs[level - 1] : nullptr;
}

std::vector<nGoods> Rewards(const nDiffRew& level, float bonus, int wins) {
    // The factor is a whole number of FullRate parts. Dividing before the multiplication by `wins`
    // rounds each win down: 7 pieces with a bonus of 0.2 become 8, so three wins give 24, not 25.
    const BigInt factor(int64_t((bonus + 1) * float(FullRate)));
    std::vector<nGoods> goods;
    for (const nReward& reward : level.rewards)
        if (reward.rewardCount.Sign() > 0)
            goods.emplace_back(reward.rewardType, reward.rewardId,
                               reward.rewardCount * factor / BigInt(FullRate) * BigInt(wins));
    return goods;
}

std::vector<nGoods> SweepRewards(const nDiffRew& level, float bonus, int sweeps) {
    std::vector<nGoods> goods = Rewards(level, bonus, sweeps);
    std::erase_if(goods, IsFirstWinReward);
    return goods;
}

RobotDungeonLevel NextRobotDungeonLevel(const std::vector<dSysRobot>& rows,
                                        const std::vector<cPlayRobot>& robots) {
    std::map<int, const dSysRobot*> rowsByType;  // A table may have them in any order.
    for (const dSysRobot& row : rows) rowsByType[row.type] = &row;
    RobotDungeonLevel next{.isUnlocked = true};
    for (const auto& [type, row] : rowsByType) {
        const auto robot = std::ranges::find(robots, type, &cPlayRobot::type);
        const int levels = int(row->levels.size());
        const int reached = robot == robots.end() ? 0 : std::clamp(robot->lv, 0, levels);
        next.robot = type;
        // If robot 1 has reached all of its 10 levels and robot 2 has reached 3, the next lab
        // level is 1 + 10 + 3 = 14.
        next.level += reached;
        // A robot that isn't built yet leaves the flag as the robot before it set it, so that one
        // needs all experience of its last level first. `robot` is valid here, because `reached`
        // is 0 without an entry.
        if (reached > 0) next.isUnlocked = robot->exp >= row->levels[reached - 1].maxExp;
        if (reached < levels) return next;
    }
    // Either all robots have their highest level or the table is empty, so no next level exists.
    next.isUnlocked = false;
    return next;
}

}  // namespace DungeonRules

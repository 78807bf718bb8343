#include "server/features/growth_tabs/robots.h"

#include <algorithm>

#include "data/records/answers/robots.h"
#include "data/records/currency.h"
#include "data/rules/robot_rules.h"
#include "server/goods.h"
#include "server/tables/master_tables.h"

namespace {

int TotalRobotLevel(const Call& call) {
    int total = 0;
    for (const cPlayRobot& robot : *call.play().playRobot) total += robot.lv;
    return total;
}

// Grants the bolts that the mine has dug, and starts it anew. Returns false if there are none.
bool EmptyMine(Call& call) {
    cPlayMine& mine = call.play().playMine->back();
    const auto& levels = *call.tables.Data().sysMine;
    const auto level = std::ranges::find(levels, mine.lv, &dSysMine::lv);
    const int bolts = level == levels.end() ? 0 : RobotRules::MinedBolts(mine, *level, call.now);
    if (bolts <= 0) return false;
    Grant(call.player(), GoodsType::Currency, Currency::Bolt, bolts);
    mine.getAt = call.now;
    return true;
}

nMineGetReturn MakeMineAnswer(const Call& call) {
    return {call.play().playMine->back(), call.play().playCurrency};
}

}  // namespace

Reply<nRobotEnhanceReturn> Robots::Enhance(Call& call, const nRobotData& request) {
    const auto& kinds = *call.tables.Data().sysRobot;
    auto& robots = *call.play().playRobot;
    const auto kind = std::ranges::find(kinds, request.type, &dSysRobot::type);
    const auto robot = std::ranges::find(robots, request.type, &cPlayRobot::type);
    if (kind == kinds.end() || robot == robots.end()) return eErrorCode::INVALID_DATA;
    const dSysRobotLevels* level = RobotRules::FindLevel(*kind, robot->lv);
    // Bolts can't enhance a robot that has all experience of its level. A victory in the robot lab then gives
    // it the next level.
    if (!level || robot->exp >= level->maxExp) return eErrorCode::NOT_MATCHED_COND;
    if (!Pay(call.player(), GoodsType::Currency, Currency::Bolt, level->buyingCnt))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    *robot = RobotRules::Enhanced(*robot, *level);
    return nRobotEnhanceReturn{*robot, call.play().playCurrency};
}

Reply<nMineGetReturn> Robots::CollectBolts(Call& call, const nRobotData&) {
    if (TotalRobotLevel(call) == 0) return eErrorCode::NOT_MATCHED_COND;
    if (!EmptyMine(call)) return eErrorCode::UNABLE_REWARD;
    return MakeMineAnswer(call);
}

Reply<nMineGetReturn> Robots::UpgradeMine(Call& call, const nRobotData&) {
    cPlayMine& mine = call.play().playMine->back();
    if (mine.lv >= TotalRobotLevel(call) || mine.lv >= std::ssize(*call.tables.Data().sysMine))
        return eErrorCode::NOT_MATCHED_COND;
    EmptyMine(call);  // Grants what was dug until now, at the old level's speed.
    ++mine.lv;
    return MakeMineAnswer(call);
}

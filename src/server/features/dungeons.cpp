/*
 * Checks the dungeon runs that the device reports, charges tickets, counts the runs and grants
 * their rewards. AllKinds tells HandleResult which fields hold a dungeon's table row, the player's
 * record and its place in the answer, so one path serves all of these dungeons. The robot lab has
 * its own path, because its record and next level depend on the robot. Both paths use CheckRun
 * before anything is counted, and then RecordRun.
 */
#include "server/features/dungeons.h"

#include <algorithm>

#include "data/rules/dungeon_rules.h"
#include "server/answers.h"
#include "server/features/growth_tabs/awakening.h"
#include "server/loadout_index.h"
#include "server/new_day.h"
#include "server/tables/master_tables.h"

namespace {

using Result = nDungeonResultReturn;

// The device reports the player's bonus to a dungeon's rewards, as a fraction. No player can have more.
constexpr float MaxBonus = 10;

using enum eBattleType;
using Tables = nSystemData;
using Play = nPlayData;

// clang-format off
constexpr Dungeons::Kind AllKinds[] = {
    {GoldDungeon,         &Tables::sysDgGold,        &Play::playDgGold,        &Result::playDgGold,        GoodsType::GoldVaultTicket},
    {EnhanceStoneDungeon, &Tables::sysDgReinStone,   &Play::playDgReinStone,   &Result::playDgReinStone,   GoodsType::StoneQuarryTicket},
    {PetDungeon,          &Tables::sysDgPet,         &Play::playDgPet,         &Result::playDgPet,         GoodsType::PetMeadowTicket},
    {AwakenStoneDungeon,  &Tables::sysDgAwakenStone, &Play::playDgAwakenStone, &Result::playDgAwakenStone, GoodsType::BoltFactoryTicket},
    {RelicDungeon,        &Tables::sysDgRelic,       &Play::playDgRelic,       &Result::playDgRelic,       GoodsType::MaskTempleTicket},
    {AwakenDungeon,       &Tables::sysDgAwaken,      &Play::playDgAwaken,      &Result::playDgAwaken},
};
// clang-format on

// Returns why a run is refused, or NONE. Only the next level can be played, and only cleared ones can be
// swept.
eErrorCode CheckRun(const Call& call, const dDungeonInfo& row, int nextLevel, const nDungeonTryInfo& run) {
    if (call.play().playUser->clearStage < row.openStage) return eErrorCode::NOT_MATCHED_STAGE;
    // If the next level is 5, a fight must name 5 and a sweep one of the levels below it.
    if (!DungeonRules::FindLevel(row, run.lv) || (run.isSkip ? run.lv >= nextLevel : run.lv != nextLevel))
        return eErrorCode::UNABLE_DG_LV;
    // A sweep can't be lost, so it must come as cleared and with at least one try.
    if (!IsLoadoutIndex(run.totalPreset) || (run.isSkip && (!run.clear || run.skipCnt < 1)))
        return eErrorCode::INVALID_DATA;
    return eErrorCode::NONE;
}

int CountTries(const nDungeonTryInfo& run) {
    return run.isSkip ? run.skipCnt : 1;
}

// Counts the run and grants its rewards.
Result RecordRun(Call& call, const dDungeonInfo& row, cPlayerDungeonInfo& play, const nDungeonTryInfo& run,
                 float bonus) {
    const int tries = CountTries(run);
    play.useTotalPreset = run.totalPreset;
    play.dailyTry += tries;
    play.totalTry += tries;
    (run.clear ? play.dailyClear : play.dailyFail) += tries;
    (run.clear ? play.totalClear : play.totalFail) += tries;
    // A defeat changes the counts and the loadout but not `lv`, so the same level comes next.
    if (!run.clear) return MakeAnswer<Result>(call.player());
    // FindLevel can't return null here, because CheckRun has already found this level. RecordRun
    // must not be called without that check.
    const nDiffRew& level = *DungeonRules::FindLevel(row, run.lv);
    if (run.isSkip)
        return GrantAndAnswer<Result>(call.player(), DungeonRules::SweepRewards(level, bonus, tries));
    // For HandleResult, `lv` is the next level to play, so a won fight moves it on. Sweeps have
    // returned above and leave it as it is.
    ++play.lv;
    return GrantAndAnswer<Result>(call.player(), DungeonRules::Rewards(level, bonus));
}

template <class Row>
Row& FindOrAddType(Rows<Row>& rows, int type) {
    const auto found = std::ranges::find(*rows, type, &Row::type);
    // A new row has just its type set and otherwise starts from the defaults.
    return found != rows->end() ? *found : rows->emplace_back(Row{.type = type});
}

}  // namespace

std::span<const Dungeons::Kind> Dungeons::Kinds() {
    return AllKinds;
}

Reply<Result> Dungeons::HandleResult(Call& call, eBattleType dungeon, const nDungeonTryInfo& run) {
    // The type must be in AllKinds, because the result of the search is used unchecked. The robot
    // lab isn't in there and belongs to HandleRobotLabResult.
    const Kind& kind = *std::ranges::find(AllKinds, dungeon, &Kind::type);
    const auto& row = call.tables.Data().*kind.row;
    if (!row) return eErrorCode::EMPTY_DATA;
    cPlayerDungeonInfo& play = *(call.play().*kind.play);
    if (const eErrorCode refusal = CheckRun(call, *row, play.lv, run); refusal != eErrorCode::NONE)
        return refusal;
    if (kind.ticketType == GoodsType::None && run.isSkip) return eErrorCode::UNABLE_DG_LV;
    // The order of the conditions matters: UseLastDaysTry is reached only for a won fight in a
    // dungeon with tickets, so defeats and sweeps can't use up such a try. A sweep of 3 pays 3
    // tickets.
    const bool isFree = kind.ticketType == GoodsType::None || !run.clear ||
                        (!run.isSkip && UseLastDaysTry(call.player(), kind.ticketType, call.now));
    if (!isFree && !Pay(call.player(), kind.ticketType, 1, CountTries(run)))
        return eErrorCode::NOT_ENOUGH_DG_JOIN;

    // A reported bonus of 25 becomes 10, and a negative one becomes 0.
    const float bonus =
        kind.ticketType != GoodsType::None && run.bonus > 0 ? std::min(run.bonus, MaxBonus) : 0;
    Result answer = RecordRun(call, *row, play, run, bonus);
    // Copied after RecordRun, so the answer has the new counts and level.
    answer.*kind.answer = play;
    if (dungeon == AwakenDungeon) {
        // Must come after RecordRun, which has raised the dungeon's level if the run was won.
        Awakening::UnlockSlots(call.play());
        answer.playAwaken = call.play().playAwaken;
    }
    return answer;
}

Reply<Result> Dungeons::HandleRobotLabResult(Call& call, const nDungeonTryInfo& run) {
    const Tables& tables = call.tables.Data();
    if (!tables.sysDgRobot || tables.sysDgRobot->empty()) return eErrorCode::EMPTY_DATA;
    const dDungeonInfo& row = tables.sysDgRobot->front();
    Play& play = call.play();
    // The robot and its level follow from the robots that the player has, and the request must
    // name the same robot and level.
    const auto next = DungeonRules::NextRobotDungeonLevel(*tables.sysRobot, *play.playRobot);
    if (const eErrorCode refusal = CheckRun(call, row, next.level, run); refusal != eErrorCode::NONE)
        return refusal;
    if (run.isSkip || !next.isUnlocked || run.sid != next.robot) return eErrorCode::UNABLE_DG_LV;

    cPlayerDungeonInfo& record = FindOrAddType(play.playDgRobot, next.robot);
    Result answer = RecordRun(call, row, record, run, 0);
    answer.playDgRobot = record;
    if (!run.clear) return answer;

    cPlayRobot& robot = FindOrAddType(play.playRobot, next.robot);
    // The new value is built from the old `lv` before it is assigned, so level 2 becomes 3. Fields
    // that aren't named here go back to their defaults.
    robot = {.type = next.robot, .lv = robot.lv + 1, .have = true};
    answer.playRobot = robot;
    cPlayMine& mine = play.playMine->back();
    if (next.level == 1) mine.getAt = call.now;  // The mine opens with the first robot.
    answer.playMine = mine;
    return answer;
}

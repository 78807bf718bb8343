/*
 * Measures how far a player has come toward achievements, quests and missions. Records::Of gathers
 * the parts of the play data. The sorted table Rules gives each listed condition a function that
 * reads a value from these records, and a CountingRule that says how to judge the value. TimesMet
 * looks up the rule, gets the value through ValueOf, subtracts what earlier claims have used up
 * and returns how often the goal is met.
 */
#include "data/rules/goals.h"

#include <algorithm>
#include <cstdint>

#include "data/records/char_stats.h"
#include "data/records/play_data.h"
#include "data/rules/gold_stat_levels.h"

namespace Goals {

namespace {

using Total = cTotalRecord;
using Daily = cDailyRecord;
using Player = cPlayData;
using Dungeon = cPlayerDungeonInfo;
using GoldStat = eGoldEnhanceType;

bool IsDaily(const nAchievement& goal) {
    return goal.contentType == eContentType::DailyQuest;
}

// These return a field of one of the records.
template <auto field>
int64_t PlayerField(const nAchievement&, const Records& records) {
    return records.user.*field;
}
template <auto field>
int64_t SupplyField(const nAchievement&, const Records& records) {
    return records.supply.*field;
}
template <auto total>
int64_t TotalField(const nAchievement&, const Records& records) {
    return records.total.*total;
}
template <auto total, auto today>
int64_t TotalOrTodayField(const nAchievement& goal, const Records& records) {
    // The same condition can serve both kinds of goals: a daily quest reads today's record, all
    // other goals read the total.
    return IsDaily(goal) ? records.today.*today : records.total.*total;
}

int64_t HoursPlayed(const nAchievement&, const Records& records) {
    // Rounds down, so 119 minutes are 1 hour.
    return records.total.playTime / 60;  // `playTime` is in minutes.
}
// Daily quests and the guide's missions ask only for today's attendance.
int64_t DaysAttended(const nAchievement& goal, const Records& records) {
    const bool today = IsDaily(goal) || goal.contentType == eContentType::QuestMission;
    return today ? records.today.attendCnt : records.total.attendCnt;
}
int64_t DailyQuests(const nAchievement&, const Records& records) {
    return records.today.clearDailyQuest;
}

int64_t Summons(const nAchievement& goal, const Records& records) {
    // Works for both records because their four counters have the same names. The cast of the
    // first one makes the whole sum 64 bits wide.
    const auto all = [](const auto& record) {
        return int64_t(record.gachaWeaponCnt) + record.gachaSkillCnt + record.gachaPetCnt +
               record.gachaTreasureCnt;
    };
    return IsDaily(goal) ? all(records.today) : all(records.total);
}

template <GoldStat stat>
int64_t GoldStatLevel(const nAchievement&, const Records& records) {
    // The enum's value is the index, and Records::Of fills the array by the stored `sid`. Both
    // must therefore use the same numbers.
    return records.goldLevels[size_t(stat)];
}
template <GoldStat stat, auto today>
int64_t GoldStatLevelOrToday(const nAchievement& goal, const Records& records) {
    // The two values differ in meaning: a daily quest asks how often the stat was trained today,
    // other goals ask for its level.
    return IsDaily(goal) ? records.today.*today : GoldStatLevel<stat>(goal, records);
}
// Returns how often a stat was trained. It begins at level 1.
template <GoldStat stat>
int64_t TimesTrained(const nAchievement& goal, const Records& records) {
    // A stat at level 8 was trained 7 times.
    return GoldStatLevel<stat>(goal, records) - 1;
}
template <GoldStat stat, auto today>
int64_t TimesTrainedOrToday(const nAchievement& goal, const Records& records) {
    // Today's counter already counts trainings, so nothing is subtracted from it.
    return IsDaily(goal) ? records.today.*today : TimesTrained<stat>(goal, records);
}

template <auto count, auto... dungeons>
int64_t Runs(const Records& records) {
    // Adds up the same counter of each listed dungeon. `count` selects the counter, and each of
    // `dungeons` is one of the functions below that select a record.
    return (int64_t(dungeons(records).*count) + ...);
}
// These have no captures, so they can be template arguments, and the table can list dungeons by
// name. The explicit return type gives a reference instead of a copy.
constexpr auto GoldVault = [](const Records& records) -> const Dungeon& { return records.gold; };
constexpr auto Quarry = [](const Records& records) -> const Dungeon& { return records.reinStone; };
constexpr auto Factory = [](const Records& records) -> const Dungeon& { return records.awakenStone; };
constexpr auto Meadow = [](const Records& records) -> const Dungeon& { return records.pet; };
constexpr auto Temple = [](const Records& records) -> const Dungeon& { return records.relic; };

template <auto... dungeons>
int64_t Tries(const nAchievement&, const Records& records) {
    // Tries come from the total for all goals, whereas Wins tells daily quests apart.
    return Runs<&Dungeon::totalTry, dungeons...>(records);
}
template <auto... dungeons>
int64_t Wins(const nAchievement& goal, const Records& records) {
    return IsDaily(goal) ? Runs<&Dungeon::dailyClear, dungeons...>(records)
                         : Runs<&Dungeon::totalClear, dungeons...>(records);
}
template <auto dungeon>
int64_t HasCleared(const nAchievement& goal, const Records& records) {
    // A condValue of 5 needs `lv` 6, because level 6 unlocks once level 5 is won. The goal's
    // number is used up here and the result is only 0 or 1, so these rows need YesOrNo: comparing
    // 1 with a target of 5 would never succeed.
    return dungeon(records).lv > goal.condValue;  // `lv` is the highest unlocked level.
}

int64_t ArcadeBest(const nAchievement&, const Records& records) {
    return records.arcade.bestPoint.ToInt();
}
int64_t HasTriedArcade(const nAchievement&, const Records& records) {
    return records.arcade.bestPoint > 0;
}

struct Rule {
    eCondition kind;
    // All value functions share this signature so that one table can hold them, even those that
    // ignore the goal.
    int64_t (*value)(const nAchievement& goal, const Records& records);
    CountingRule counting{};
};

using enum eCondition;
// TimesMet compares Reach and Count in the same way. Repeatable lets a goal be met several times
// in repeat quests only, AlwaysRepeats in all goals except daily quests. YesOrNo suits functions
// that return 0 or 1.
constexpr CountingRule Reach{Meets::Reach}, YesOrNo{Meets::YesOrNo},
    Repeatable{Meets::Count, Repeats::Quests}, AlwaysRepeats{Meets::Count, Repeats::Always};

// Sorted by condition.
constexpr Rule Rules[] = {
    {StageClear, PlayerField<&Player::clearStage>, Reach},
    {PlayerLv, PlayerField<&Player::playerLv>},
    {PlayTimeM, TotalOrTodayField<&Total::playTime, &Daily::playTime>},
    {PlayTimeH, HoursPlayed},
    {PlayAttend, DaysAttended},
    {StageClearCnt, TotalField<&Total::stageClearCnt>, Repeatable},
    {MonsterCnt, TotalOrTodayField<&Total::monsterKill, &Daily::monsterKill>, Repeatable},
    {EnhanceGoldAtk, GoldStatLevelOrToday<GoldStat::Atk, &Daily::enhanceGoldAtk>, Repeatable},
    {EnhanceGoldHp, GoldStatLevelOrToday<GoldStat::Hp, &Daily::enhanceGoldHp>, Repeatable},
    {EnhanceGoldDef, GoldStatLevel<GoldStat::Def>, Repeatable},
    {EnhanceGoldCrtRate, GoldStatLevel<GoldStat::CrtRate>, Repeatable},
    {EnhanceGoldCrtDam, GoldStatLevel<GoldStat::CrtDam>, Repeatable},
    {EnhanceGoldPierce, GoldStatLevel<GoldStat::Pierce>, Repeatable},
    {EnhanceGoldAtkCount, TimesTrainedOrToday<GoldStat::Atk, &Daily::enhanceGoldAtk>, AlwaysRepeats},
    {EnhanceGoldHpCount, TimesTrainedOrToday<GoldStat::Hp, &Daily::enhanceGoldHp>, AlwaysRepeats},
    {EnhanceGoldDefCount, TimesTrained<GoldStat::Def>, AlwaysRepeats},
    {EnhanceGoldCrtRateCount, TimesTrained<GoldStat::CrtRate>, AlwaysRepeats},
    {EnhanceGoldCrtDamCount, TimesTrained<GoldStat::CrtDam>, AlwaysRepeats},
    {EnhanceGoldPierceCount, TimesTrained<GoldStat::Pierce>, AlwaysRepeats},
    {ChangeAbility, TotalField<&Total::changeAbility>, Repeatable},
    {SupplyUse, SupplyField<&cSupplyData::supplyUsed>, Repeatable},
    {SupplyLv, SupplyField<&cSupplyData::supplyLv>},
    {DecompArmorCount, TotalOrTodayField<&Total::armorDecompCnt, &Daily::armorDecompCnt>, Repeatable},
    {DgTryAll, Tries<GoldVault, Quarry, Factory, Meadow, Temple>},
    {DgTryGold, Tries<GoldVault>},
    {DgTryEnhance, Tries<Quarry>},
    {DgTryAwaken, Tries<Factory>},
    {DgTryPet, Tries<Meadow>},
    {DgTryRelic, Tries<Temple>},
    {DgClearAll, Wins<GoldVault, Quarry, Factory, Meadow, Temple>},
    {DgClearGold, Wins<GoldVault>},
    {DgClearEnhance, Wins<Quarry>},
    {DgClearAwaken, Wins<Factory>},
    {DgClearPet, Wins<Meadow>},
    {DgClearRelic, Wins<Temple>},
    {DgStageGold, HasCleared<GoldVault>, YesOrNo},
    {DgStageEnhance, HasCleared<Quarry>, YesOrNo},
    {DgStageAwaken, HasCleared<Factory>, YesOrNo},
    {DgStagePet, HasCleared<Meadow>, YesOrNo},
    {DgStageRelic, HasCleared<Temple>, YesOrNo},
    {EquipComposeAll, TotalOrTodayField<&Total::composeWeaponCnt, &Daily::composeWeaponCnt>},
    {EquipComposeWeapon, TotalField<&Total::composeWeaponCnt>, Repeatable},
    {DailyQuestClear, DailyQuests},
    {GachaAll, Summons, Repeatable},
    {GachaWeapon, TotalField<&Total::gachaWeaponCnt>, Repeatable},
    {GachaSkill, TotalField<&Total::gachaSkillCnt>, Repeatable},
    {GachaPet, TotalField<&Total::gachaPetCnt>, Repeatable},
    {GachaTreasure, TotalField<&Total::gachaTreasureCnt>, Repeatable},
    {GachaWeaponLv, PlayerField<&Player::gachaWeaponLv>},
    {GachaSkillLv, PlayerField<&Player::gachaSkillLv>},
    {GachaPetLv, PlayerField<&Player::gachaPetLv>},
    {ArcadePoint, ArcadeBest},
    {TryArcade, HasTriedArcade, YesOrNo},
    {RenameCnt, TotalField<&Total::renameCnt>, Reach},
};
// RuleOf uses a binary search, which could miss rows in an unsorted table. A new row in the wrong
// place stops the build here.
static_assert(std::ranges::is_sorted(Rules, {}, &Rule::kind));

const Rule* RuleOf(eCondition kind) {
    const auto* rule = std::ranges::lower_bound(Rules, kind, {}, &Rule::kind);
    // The search returns the first row that isn't below `kind`, which can be another condition or
    // the end. Conditions without a row give null.
    return rule != std::end(Rules) && rule->kind == kind ? rule : nullptr;
}

}  // namespace

// Dereferences each part without a check, so the caller must have all of them present. The order
// of the values must match the order of the fields in Records.
Records Records::Of(const nPlayData& play) {
    Records records{*play.playUser,   *play.playRecordTotal, *play.playRecordDaily, *play.playSupply,
                    *play.playArcade, *play.playDgGold,      *play.playDgReinStone, *play.playDgAwakenStone,
                    *play.playDgPet,  *play.playDgRelic};
    for (const nIdLv& stat : GoldStatLevels::FromStored(*play.playCharEnhanceGold))
        if (stat.sid > 0 && size_t(stat.sid) < records.goldLevels.size())
            records.goldLevels[stat.sid] = stat.lv;
    return records;
}

// Daily goals are never repeatable, because they start again each day anyway.
bool CountingRule::IsRepeatable(const nAchievement& goal) const {
    // Repeat quests accept both Repeats::Quests and Repeats::Always. Other goals need Always.
    return goal.contentType == eContentType::RepeatQuest
               ? repeats != Repeats::No
               : repeats == Repeats::Always && goal.contentType != eContentType::DailyQuest;
}

const CountingRule* FindCountingRule(eCondition kind) {
    const Rule* rule = RuleOf(kind);
    // The pointer leads into the constant table, so it stays valid and the caller must not delete
    // it.
    return rule ? &rule->counting : nullptr;
}

int64_t ValueOf(const nAchievement& goal, const Records& records) {
    const Rule* rule = RuleOf(goal.condition);
    // A condition without a rule gives -1, which differs from a count of 0.
    return rule ? rule->value(goal, records) : -1;
}

int TimesMet(const CountingRule& rule, const nAchievement& goal, int64_t value) {
    const int target = goal.condValue;
    // A value of 25 with a target of 10 gives 2. The value can be negative after claims were
    // subtracted and then counts as 0. A target of 0 or less gives 0 instead of a division by
    // zero.
    if (rule.IsRepeatable(goal)) return target > 0 ? int(std::max<int64_t>(value, 0) / target) : 0;
    switch (rule.meets) {
        case Meets::Never: return 0;
        case Meets::Count:
        // Goals that don't repeat give 0 or 1, however far the value is above the target.
        case Meets::Reach: return value >= target;
        // Ignores the target, which the value function has already considered if it matters.
        case Meets::YesOrNo: return value > 0;
    }
    return 0;
}

int TimesMet(const nAchievement& goal, const Records& records, int claims) {
    const CountingRule* rule = FindCountingRule(goal.condition);
    if (!rule) return 0;
    // Each claim uses up one target. With a target of 10 and a value of 25, one claim leaves 15,
    // which is enough for one more, and two leave 5, which isn't. For goals that don't repeat,
    // `claims` has no effect: the result stays 1 after the reward was claimed, so the caller must
    // check that itself. The cast prevents an overflow of the product.
    const int64_t claimed = rule->IsRepeatable(goal) ? int64_t(goal.condValue) * claims : 0;
    return TimesMet(*rule, goal, ValueOf(goal, records) - claimed);
}

int CountClaimed(const std::vector<cQuestDaily>& quests) {
    return int(std::ranges::count(quests, Claimed, &cQuestDaily::cond));
}

// In a new record `missionLv` is 0.
int CurrentMission(const cTotalRecord& record) {
    // Stored values of 0 and 1 both mean mission 1.
    return std::max(record.missionLv, 1);
}

}  // namespace Goals

#include "data/rules/goals.h"

#include <algorithm>
#include <cstdint>

#include "data/records/char_stats.h"
#include "data/records/play_data.h"
#include "data/rules/gold_lines.h"

namespace Goals {

namespace {

using Total = cTotalRecord;
using Daily = cDailyRecord;
using Player = cPlayData;
using Dungeon = cPlayerDungeonInfo;
using Line = eGoldEnhanceType;

bool IsDaily(const nAchievement& goal) {
    return goal.contentType == eContentType::DailyQuest;
}

// These return a field of one of the records.
template <auto field>
int64_t User(const nAchievement&, const Records& records) {
    return records.user.*field;
}
template <auto field>
int64_t Supply(const nAchievement&, const Records& records) {
    return records.supply.*field;
}
template <auto total>
int64_t InAll(const nAchievement&, const Records& records) {
    return records.total.*total;
}
template <auto total, auto today>
int64_t InAllOrToday(const nAchievement& goal, const Records& records) {
    return IsDaily(goal) ? records.today.*today : records.total.*total;
}

int64_t Hours(const nAchievement&, const Records& records) {
    return records.total.playTime / 60;
}
int64_t Attended(const nAchievement& goal, const Records& records) {
    const bool today = IsDaily(goal) || goal.contentType == eContentType::QuestMission;
    return today ? records.today.attendCnt : records.total.attendCnt;
}
int64_t DailyQuests(const nAchievement&, const Records& records) {
    return records.today.clearDailyQuest;
}

int64_t Summons(const nAchievement& goal, const Records& records) {
    const auto all = [](const auto& record) {
        return int64_t(record.gachaWeaponCnt) + record.gachaSkillCnt + record.gachaPetCnt +
               record.gachaTreasureCnt;
    };
    return IsDaily(goal) ? all(records.today) : all(records.total);
}

template <Line line>
int64_t Gold(const nAchievement&, const Records& records) {
    return records.goldLevels[size_t(line)];
}
template <Line line, auto today>
int64_t Trained(const nAchievement& goal, const Records& records) {
    return IsDaily(goal) ? records.today.*today : Gold<line>(goal, records);
}
// Returns how often a stat was trained. It begins at level 1.
template <Line line>
int64_t Times(const nAchievement& goal, const Records& records) {
    return Gold<line>(goal, records) - 1;
}
template <Line line, auto today>
int64_t TimesOrToday(const nAchievement& goal, const Records& records) {
    return IsDaily(goal) ? records.today.*today : Times<line>(goal, records);
}

template <auto count, auto... dungeons>
int64_t Runs(const Records& records) {
    return (int64_t(dungeons(records).*count) + ...);
}
constexpr auto GoldVault = [](const Records& records) -> const Dungeon& { return records.gold; };
constexpr auto Quarry = [](const Records& records) -> const Dungeon& { return records.reinStone; };
constexpr auto Factory = [](const Records& records) -> const Dungeon& { return records.awakenStone; };
constexpr auto Meadow = [](const Records& records) -> const Dungeon& { return records.pet; };
constexpr auto Temple = [](const Records& records) -> const Dungeon& { return records.relic; };

template <auto... dungeons>
int64_t Tries(const nAchievement&, const Records& records) {
    return Runs<&Dungeon::totalTry, dungeons...>(records);
}
template <auto... dungeons>
int64_t Wins(const nAchievement& goal, const Records& records) {
    return IsDaily(goal) ? Runs<&Dungeon::dailyClear, dungeons...>(records)
                         : Runs<&Dungeon::totalClear, dungeons...>(records);
}
template <auto dungeon>
int64_t Cleared(const nAchievement& goal, const Records& records) {
    return dungeon(records).lv > goal.condValue;
}

int64_t ArcadeBest(const nAchievement&, const Records& records) {
    return records.arcade.bestPoint.ToInt();
}
int64_t ArcadeTried(const nAchievement&, const Records& records) {
    return records.arcade.bestPoint > 0;
}

struct Rule {
    eCondition kind;
    int64_t (*value)(const nAchievement& goal, const Records& records);
    Form form{};
};

using enum eCondition;
constexpr Form Reach{Meets::Reach}, YesOrNo{Meets::YesOrNo}, Repeatable{Meets::Count, Repeats::Quests},
    AlwaysRepeats{Meets::Count, Repeats::Always};

// Sorted by condition.
constexpr Rule Rules[] = {
    {StageClear, User<&Player::clearStage>, Reach},
    {PlayerLv, User<&Player::playerLv>},
    {PlayTimeM, InAllOrToday<&Total::playTime, &Daily::playTime>},
    {PlayTimeH, Hours},
    {PlayAttend, Attended},
    {StageClearCnt, InAll<&Total::stageClearCnt>, Repeatable},
    {MonsterCnt, InAllOrToday<&Total::monsterKill, &Daily::monsterKill>, Repeatable},
    {EnhanceGoldAtk, Trained<Line::Atk, &Daily::enhanceGoldAtk>, Repeatable},
    {EnhanceGoldHp, Trained<Line::Hp, &Daily::enhanceGoldHp>, Repeatable},
    {EnhanceGoldDef, Gold<Line::Def>, Repeatable},
    {EnhanceGoldCrtRate, Gold<Line::CrtRate>, Repeatable},
    {EnhanceGoldCrtDam, Gold<Line::CrtDam>, Repeatable},
    {EnhanceGoldPierce, Gold<Line::Pierce>, Repeatable},
    {EnhanceGoldAtkCount, TimesOrToday<Line::Atk, &Daily::enhanceGoldAtk>, AlwaysRepeats},
    {EnhanceGoldHpCount, TimesOrToday<Line::Hp, &Daily::enhanceGoldHp>, AlwaysRepeats},
    {EnhanceGoldDefCount, Times<Line::Def>, AlwaysRepeats},
    {EnhanceGoldCrtRateCount, Times<Line::CrtRate>, AlwaysRepeats},
    {EnhanceGoldCrtDamCount, Times<Line::CrtDam>, AlwaysRepeats},
    {EnhanceGoldPierceCount, Times<Line::Pierce>, AlwaysRepeats},
    {ChangeAbility, InAll<&Total::changeAbility>, Repeatable},
    {SupplyUse, Supply<&cSupplyData::supplyUsed>, Repeatable},
    {SupplyLv, Supply<&cSupplyData::supplyLv>},
    {DecompArmorCount, InAllOrToday<&Total::armorDecompCnt, &Daily::armorDecompCnt>, Repeatable},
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
    {DgStageGold, Cleared<GoldVault>, YesOrNo},
    {DgStageEnhance, Cleared<Quarry>, YesOrNo},
    {DgStageAwaken, Cleared<Factory>, YesOrNo},
    {DgStagePet, Cleared<Meadow>, YesOrNo},
    {DgStageRelic, Cleared<Temple>, YesOrNo},
    {EquipComposeAll, InAllOrToday<&Total::composeWeaponCnt, &Daily::composeWeaponCnt>},
    {EquipComposeWeapon, InAll<&Total::composeWeaponCnt>, Repeatable},
    {DailyQuestClear, DailyQuests},
    {GachaAll, Summons, Repeatable},
    {GachaWeapon, InAll<&Total::gachaWeaponCnt>, Repeatable},
    {GachaSkill, InAll<&Total::gachaSkillCnt>, Repeatable},
    {GachaPet, InAll<&Total::gachaPetCnt>, Repeatable},
    {GachaTreasure, InAll<&Total::gachaTreasureCnt>, Repeatable},
    {GachaWeaponLv, User<&Player::gachaWeaponLv>},
    {GachaSkillLv, User<&Player::gachaSkillLv>},
    {GachaPetLv, User<&Player::gachaPetLv>},
    {ArcadePoint, ArcadeBest},
    {TryArcade, ArcadeTried, YesOrNo},
    {RenameCnt, InAll<&Total::renameCnt>, Reach},
};
static_assert(std::ranges::is_sorted(Rules, {}, &Rule::kind));

const Rule* RuleOf(eCondition kind) {
    const auto* rule = std::ranges::lower_bound(Rules, kind, {}, &Rule::kind);
    return rule != std::end(Rules) && rule->kind == kind ? rule : nullptr;
}

}  // namespace

Records Records::Of(const nPlayData& play) {
    Records records{*play.playUser,   *play.playRecordTotal, *play.playRecordDaily, *play.playSupply,
                    *play.playArcade, *play.playDgGold,      *play.playDgReinStone, *play.playDgAwakenStone,
                    *play.playDgPet,  *play.playDgRelic};
    for (const nIdLv& line : GoldLines::FromStored(*play.playCharEnhanceGold))
        if (line.sid > 0 && size_t(line.sid) < records.goldLevels.size())
            records.goldLevels[line.sid] = line.lv;
    return records;
}

// Daily goals are never repeatable, because they start again each day anyway.
bool Form::StartsOver(const nAchievement& goal) const {
    return goal.contentType == eContentType::RepeatQuest
               ? repeats != Repeats::No
               : repeats == Repeats::Always && goal.contentType != eContentType::DailyQuest;
}

const Form* FormOf(eCondition kind) {
    const Rule* rule = RuleOf(kind);
    return rule ? &rule->form : nullptr;
}

int64_t ValueOf(const nAchievement& goal, const Records& records) {
    const Rule* rule = RuleOf(goal.condition);
    return rule ? rule->value(goal, records) : -1;
}

int TimesMet(const Form& form, const nAchievement& goal, int64_t value) {
    const int target = goal.condValue;
    if (form.StartsOver(goal)) return target > 0 ? int(std::max<int64_t>(value, 0) / target) : 0;
    switch (form.meets) {
        case Meets::Never: return 0;
        case Meets::Count:
        case Meets::Reach: return value >= target;
        case Meets::YesOrNo: return value > 0;
    }
    return 0;
}

int TimesMet(const nAchievement& goal, const Records& records, int claims) {
    const Form* form = FormOf(goal.condition);
    if (!form) return 0;
    const int64_t claimed = form->StartsOver(goal) ? int64_t(goal.condValue) * claims : 0;
    return TimesMet(*form, goal, ValueOf(goal, records) - claimed);
}

int CountTaken(const std::vector<cQuestDaily>& quests) {
    return int(std::ranges::count(quests, Taken, &cQuestDaily::cond));
}

// A new record contains 0.
int CurrentMission(const cTotalRecord& record) {
    return std::max(record.missionLv, 1);
}

}  // namespace Goals

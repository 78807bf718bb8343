/*
 * Counts what the player does, and decides from these counts and the rest of the player's state
 * whether goals are met. AddRecord raises the counters of the total and the daily record and
 * remembers opened screens. In the other direction, a goal's value is looked up in a fixed order:
 * earned titles, opened screens, then the counting rules, less what was already rewarded. From
 * this value follows how many times the goal is met, and the checks of pending goals rely on that.
 * They also write earned titles into the total record, which later lookups read first.
 */
#include "store/families/conditions.h"

#include <algorithm>

#include "store/changes.h"
#include "store/families/condition_rules.h"
#include "store/families/quests.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

using Total = cTotalRecord;
using Daily = cDailyRecord;
using enum eCondition;

// The counters that are increased for a condition.
struct Counter {
    eCondition kind;
    int Total::* total;
    // Null in this field or in `total` means that the record has no such counter, and AddRecord
    // skips it.
    int Daily::* daily = nullptr;
};
// MonsterCnt and MonsterCntNew raise the same two counters, so a kill has to be reported under one
// of them only, or it counts twice.
constexpr Counter Counters[] = {
    {PlayTimeM, &Total::playTime, &Daily::playTime},
    {PlayAttend, &Total::attendCnt, &Daily::attendCnt},
    {StageClearCnt, &Total::stageClearCnt},
    {MonsterCnt, &Total::monsterKill, &Daily::monsterKill},
    {MonsterCntNew, &Total::monsterKill, &Daily::monsterKill},
    {EnhanceGoldAtk, nullptr, &Daily::enhanceGoldAtk},
    {EnhanceGoldHp, nullptr, &Daily::enhanceGoldHp},
    {ChangeAbility, &Total::changeAbility},
    {SupplyUse, nullptr},  // AddRecord counts these three only for the current mission.
    {SupplyUseNew, nullptr},
    {EnhanceRobot, nullptr},
    {DecompArmorCount, &Total::armorDecompCnt, &Daily::armorDecompCnt},
    {EquipComposeWeapon, &Total::composeWeaponCnt, &Daily::composeWeaponCnt},
    {DailyQuestClearTotal, &Total::clearDailyQuest},
    {GachaWeapon, &Total::gachaWeaponCnt, &Daily::gachaWeaponCnt},
    {GachaSkill, &Total::gachaSkillCnt, &Daily::gachaSkillCnt},
    {GachaPet, &Total::gachaPetCnt, &Daily::gachaPetCnt},
    {GachaTreasure, &Total::gachaTreasureCnt, &Daily::gachaTreasureCnt},
    {GachaWeaponAd, &Total::gachaWeaponAdCnt, &Daily::gachaWeaponAdCnt},
    {GachaSkillAd, &Total::gachaSkillAdCnt, &Daily::gachaSkillAdCnt},
    {GachaPetAd, &Total::gachaPetAdCnt, &Daily::gachaPetAdCnt},
    {GuildFacility, nullptr, &Daily::guildFacilityRein},
    {GuildSos, nullptr, &Daily::guildSosJoin},
    {GuildShop, nullptr, &Daily::guildShopUse},
    {GuildChat, nullptr, &Daily::guildChatUse},
    {RenameCnt, &Total::renameCnt},
};

// A condition that is met when the player opens a certain screen, and the field that remembers this.
struct Opening {
    eCondition kind;
    bool MissionRecord::* mark;
};
constexpr Opening Openings[] = {
    {OpenGoldEnhance, &MissionRecord::OpenGoldEnhance},
    {OpenPointEnhance, &MissionRecord::OpenPointEnhance},
    {OpenTreasure, &MissionRecord::OpenTreasure},
    {OpenTraining, &MissionRecord::OpenTraining},
    {OpenMakeup, &MissionRecord::OpenMakeup},
    {OpenRobot, &MissionRecord::OpenRobot},
    {OpenMine, &MissionRecord::OpenMine},
    {OpenSkillActive, &MissionRecord::OpenSkillActive},
    {OpenSkillPassive, &MissionRecord::OpenSkillPassive},
    {OpenSupply, &MissionRecord::OpenSupply},
    {OpenWeapon, &MissionRecord::OpenWeapon},
    {OpenArmor, &MissionRecord::OpenArmor},
    {OpenConsume, &MissionRecord::OpenConsume},
    {OpenGacha, &MissionRecord::OpenGacha},
    {OpenPet, &MissionRecord::OpenPet},
    {OpenPetSearch, &MissionRecord::OpenPetSearch},
    {OpenBattle, &MissionRecord::OpenBattle},
    {OpenPvp, &MissionRecord::OpenPvp},
    {OpenArcade, &MissionRecord::OpenArcade},
    {OpenHordeNight, &MissionRecord::OpenHordeNight},
    {OpenTower, &MissionRecord::OpenTower},
    {OpenShop, &MissionRecord::OpenShop},
    {OpenShopGeneral, &MissionRecord::OpenShopGeneral},
    {OpenShopArcade, &MissionRecord::OpenShopArcade},
    {OpenPass, &MissionRecord::OpenPass},
    {OpenGuild, &MissionRecord::OpenGuild},
    {OpenBook, &MissionRecord::OpenBook},
    {OpenQuestDaily, &MissionRecord::OpenQuestDaily},
    {OpenQuestRepeat, &MissionRecord::OpenQuestRepeat},
    {OpenAttend, &MissionRecord::OpenAttend},
    {OpenInfo, &MissionRecord::OpenInfo},
    {OpenIcon, &MissionRecord::OpenIcon},
    {OpenTitle, &MissionRecord::OpenTitle},
    {OpenAdbuff, &MissionRecord::OpenAdbuff},
    {OpenCostume, &MissionRecord::OpenCostume},
};

// Returns a pointer, so that AddRecord can set the mark through it. Null tells the callers that
// the condition isn't about opening a screen.
bool* OpeningMark(eCondition kind) {
    for (auto& opening : Openings)
        if (opening.kind == kind) return &(PlayerTotalRecord->missionRecord.*opening.mark);
    return nullptr;
}

bool IsEarnedTitle(const nAchievement& goal) {
    // The list holds bare ids, so without the test of the type, an icon with the same id as an
    // earned title would pass.
    return goal.contentType == eContentType::Title &&
           std::ranges::count(PlayerTotalRecord->earnedTitles, goal.id) > 0;
}

}  // namespace

int GetAchievementValue(const nAchievement& goal) {
    // An earned title keeps its full value, even if the player's real value has dropped since. The
    // minimum of 1 keeps the value positive for a goal whose number is 0.
    if (IsEarnedTitle(goal)) return std::max(goal.condValue, 1);
    // Has to come before the search for a rule: these kinds have none, and would give -1.
    if (const bool* mark = OpeningMark(goal.condition)) return *mark;
    const Goals::CountingRule* rule = FindCountingRule(goal.condition);
    if (!rule) return -1;
    // With a goal of 100 and three rewards taken, 300 of a total of 350 are used up, and the value
    // is 50. The product is made in 64 bits, because it can exceed an int.
    const int64_t claimed =
        rule->IsRepeatable(goal) ? int64_t(goal.condValue) * GetRepeatQuestState(goal.id).totalCnt : 0;
    return ClampToInt(GetTotalAchievementValue(goal) - claimed);
}

int GetTimesMet(const nAchievement& goal, int eventDay) {
    // Handled first, because the value depends on the day, which GetAchievementValue doesn't
    // receive.
    if (goal.condition == EventQuestDayClear) return CountClaimedEventQuests(eventDay) >= goal.condValue;
    const int value = GetAchievementValue(goal);
    // An opened screen has no counting rule, so without this line the goal would end up as not met
    // below.
    if (OpeningMark(goal.condition)) return value;
    const Goals::CountingRule* rule = FindCountingRule(goal.condition);
    return rule ? Goals::TimesMet(*rule, goal, value) : 0;
}

bool IsYesNo(eCondition condition) {
    if (OpeningMark(condition)) return true;
    const Goals::CountingRule* rule = FindCountingRule(condition);
    return rule && (rule->meets == Goals::Meets::Reach || rule->meets == Goals::Meets::YesOrNo);
}

void AddRecord(eCondition condition, int count) {
    // `count` doesn't matter here: opening a screen once is enough.
    if (bool* mark = OpeningMark(condition)) *mark = true;
    bool counted = false;
    for (auto& counter : Counters) {
        if (counter.kind != condition) continue;
        // The count can be negative. Giving back gold levels of attack or health passes the
        // difference, which lowers the counter of the day again.
        if (counter.total) AddClamped((*PlayerTotalRecord).*counter.total, count);
        if (counter.daily) AddClamped((*PlayerDailyRecord).*counter.daily, count);
        counted = true;
    }
    // Called once after the loop, so the mission gets the count a single time. Kinds without a row
    // in Counters, such as opened screens, aren't passed on.
    if (counted) PlayerTotalRecord->CountForMission(condition, count);
    MarkCountersChanged();
}

void CheckAchievement(int content) {
    // Topics start at 1. Topic 0 wraps around to the largest number, so the next line rejects it
    // just like a topic that is too high.
    const auto group = size_t(content) - 1;
    if (group >= conditions.pending.size()) return;
    std::erase_if(conditions.pending[group], [](const nAchievement& goal) {
        if (GetTimesMet(goal) <= 0) return false;
        // The title is stored before its goal leaves the list, since the goal may be unmet again
        // later. One that is already stored isn't added twice.
        if (goal.contentType == eContentType::Title && !IsEarnedTitle(goal)) {
            PlayerTotalRecord->earnedTitles.push_back(goal.id);
            MarkCountersChanged();
        }
        return true;
    });
}

void CheckAllAchievements() {
    // Counts from 1, because CheckAchievement takes the topic and not the index.
    for (int content = 1; content <= int(conditions.pending.size()); content++) CheckAchievement(content);
}

}  // namespace DataHandler

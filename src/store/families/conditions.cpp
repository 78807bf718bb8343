#include "store/families/conditions.h"

#include <algorithm>

#include "store/changes.h"
#include "store/families/condition_rules.h"
#include "store/families/profile.h"
#include "store/families/quests.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

using Total = cTotalRecord;
using Daily = cDailyRecord;
using Local = MissionRecord;
using enum eCondition;

// The counters that grow with each condition.
struct Counter {
    eCondition kind;
    int Total::* total;
    int Daily::* daily = nullptr;
};
constexpr Counter Counters[] = {
    {PlayTimeM, &Total::playTime, &Daily::playTime},
    {PlayAttend, &Total::attendCnt, &Daily::attendCnt},
    {StageClearCnt, &Total::stageClearCnt},
    {MonsterCnt, &Total::monsterKill, &Daily::monsterKill},
    {MonsterCntNew, &Total::monsterKill, &Daily::monsterKill},
    {EnhanceGoldAtk, nullptr, &Daily::enhanceGoldAtk},
    {EnhanceGoldHp, nullptr, &Daily::enhanceGoldHp},
    {ChangeAbility, &Total::changeAbility},
    {SupplyUse, nullptr},  // these three count on the device alone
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

// The marks for what a player has opened once.
struct Opening {
    eCondition kind;
    bool Local::* mark;
};
constexpr Opening Openings[] = {
    {OpenGoldEnhance, &Local::OpenGoldEnhance},
    {OpenPointEnhance, &Local::OpenPointEnhance},
    {OpenTreasure, &Local::OpenTreasure},
    {OpenTraining, &Local::OpenTraining},
    {OpenMakeup, &Local::OpenMakeup},
    {OpenRobot, &Local::OpenRobot},
    {OpenMine, &Local::OpenMine},
    {OpenSkillActive, &Local::OpenSkillActive},
    {OpenSkillPassive, &Local::OpenSkillPassive},
    {OpenSupply, &Local::OpenSupply},
    {OpenWeapon, &Local::OpenWeapon},
    {OpenArmor, &Local::OpenArmor},
    {OpenConsume, &Local::OpenConsume},
    {OpenGacha, &Local::OpenGacha},
    {OpenPet, &Local::OpenPet},
    {OpenPetSearch, &Local::OpenPetSearch},
    {OpenBattle, &Local::OpenBattle},
    {OpenPvp, &Local::OpenPvp},
    {OpenArcade, &Local::OpenArcade},
    {OpenHordeNight, &Local::OpenHordeNight},
    {OpenTower, &Local::OpenTower},
    {OpenShop, &Local::OpenShop},
    {OpenShopGeneral, &Local::OpenShopGeneral},
    {OpenShopArcade, &Local::OpenShopArcade},
    {OpenPass, &Local::OpenPass},
    {OpenGuild, &Local::OpenGuild},
    {OpenBook, &Local::OpenBook},
    {OpenQuestDaily, &Local::OpenQuestDaily},
    {OpenQuestRepeat, &Local::OpenQuestRepeat},
    {OpenAttend, &Local::OpenAttend},
    {OpenInfo, &Local::OpenInfo},
    {OpenIcon, &Local::OpenIcon},
    {OpenTitle, &Local::OpenTitle},
    {OpenAdbuff, &Local::OpenAdbuff},
    {OpenCostume, &Local::OpenCostume},
};

bool* MarkOf(eCondition kind) {
    for (auto& opening : Openings)
        if (opening.kind == kind) return &(PlayerTotalRecord->missionRecord.*opening.mark);
    return nullptr;
}

}  // namespace

int GetAchievementValue(const nAchievement& goal) {
    if (const bool* mark = MarkOf(goal.condition)) return *mark;
    const Goals::Form* form = FormOf(goal.condition);
    if (!form) return -1;
    const int64_t claimed =
        form->StartsOver(goal) ? int64_t(goal.condValue) * GetRepeatQuestPlay(goal.id).totalCnt : 0;
    return ToCount(ReachedOf(goal) - claimed);
}

int MeetsAchievement(const nAchievement& goal, int clearAllDay) {
    if (goal.condition == EventQuestDayClear) return CountEventQuestsDone(clearAllDay) >= goal.condValue;
    const int value = GetAchievementValue(goal);
    if (MarkOf(goal.condition)) return value;
    const Goals::Form* form = FormOf(goal.condition);
    return form ? Goals::TimesMet(*form, goal, value) : 0;
}

bool IsYesNo(eCondition condition) {
    if (MarkOf(condition)) return true;
    const Goals::Form* form = FormOf(condition);
    return form && (form->meets == Goals::Meets::Reach || form->meets == Goals::Meets::YesOrNo);
}

void AddRecord(eCondition condition, int count) {
    if (bool* mark = MarkOf(condition)) *mark = true;
    bool counted = false;
    for (auto& counter : Counters) {
        if (counter.kind != condition) continue;
        if (counter.total) AddCount((*PlayerTotalRecord).*counter.total, count);
        if (counter.daily) AddCount((*PlayerDailyRecord).*counter.daily, count);
        counted = true;
    }
    if (counted) PlayerTotalRecord->CountForMission(condition, count);
    NoteCount();
}

void CheckAchievement(int content) {
    const auto group = size_t(content) - 1;
    if (group >= conditions.pending.size()) return;
    std::erase_if(conditions.pending[group], [](const nAchievement& goal) {
        const bool met = MeetsAchievement(goal) > 0;
        if (met) NoteEarned(goal);
        return met;
    });
}

void CheckAllAchievements() {
    for (int content = 1; content <= int(conditions.pending.size()); content++) CheckAchievement(content);
}

}  // namespace DataHandler

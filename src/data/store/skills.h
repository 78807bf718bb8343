/*
 * Declares the skill store and its functions, most of which take a kind and an id to serve active
 * and passive skills alike. Ids are looked up within their kind, so the two kinds may use the same
 * numbers. Rarity and awakening level both start at 1, while the lists they lead to start at 0.
 */
#pragma once

#include <array>
#include <vector>

#include "data/records/fighters.h"
#include "data/records/shapes.h"
#include "data/records/skills.h"

// Active and passive skills. A kind is its goods type: 251 active, 252 passive.
namespace DataHandler {

struct SkillState {
    // The outer place is rarity - 1, the inner one awakening level - 1.
    std::vector<std::vector<dSkillAwaken>> skillAwakens;  // by rarity
    // Rewards for the summed levels of both kinds; a tier is a place in here.
    std::vector<dTotalLvValue> skillLvEffects;
    OrderedMap<int, dSkillActive> activeRows;
    OrderedMap<int, dSkillPassive> passiveRows;
    OrderedMap<int, cSkill> playSkillActive;  // one a skill, owned or not
    OrderedMap<int, cSkill> playSkillPassive;
    // activesOwned plus passivesOwned.
    int skillsOwned = 0;
    // activeLevels plus passiveLevels; it picks the reward in skillLvEffects.
    int skillLevels = 0;  // sum of the owned ones' levels
    int activesOwned = 0;
    int activeLevels = 0;
    int passivesOwned = 0;
    int passiveLevels = 0;
    OrderedMap<int, dActiveInfo> activeInfos;  // for the descriptions
    // Kept from their own load until the passive rows arrive and take them over.
    std::vector<PassiveEffect> passiveEffects;
};
extern SkillState skills;

// References into `skills`, not copies, so both names reach the same lists.
inline auto& skillAwakens = skills.skillAwakens;
inline auto& skillLvEffects = skills.skillLvEffects;

void LoadSkillGeneral(const std::vector<dSkillAwaken>& awakens, std::vector<dTotalLvValue> lvEffects);
void LoadSkills(std::vector<dSkillActive> rows);
void loadPassiveEffect(std::vector<PassiveEffect> effects);
void loadPassiveSkill(std::vector<dSkillPassive> rows);
void LoadSkillsPlay(const std::vector<cSkill>& records);
void loadPlayPassiveSkill(const std::vector<cSkill>& records);

bool CalcSkillLevelEffect(int change, bool recalc);
// In order: the sum of levels, the tier counted from 1, its bonus, and the sum that the next tier
// needs.
std::array<int, 4> GetSkillTotalLevels();
bool IsSkillNew(int kind, int id);
int GetSkillAwakenLevel(int kind, int id);
// Gives 1 for a skill without a record, so it doesn't show whether the skill is owned; IsSkillNew
// does.
int GetSkillLevel(int kind, int id);
inline int GetPlaySkillLevel(int kind, int id) {
    return GetSkillLevel(kind, id);
}
const cSkill* GetPlaySkill(int kind, int id);
const std::vector<dSkillAwaken>& GetSkillAwakens(int rarity);
int GetSkillMaxAwakenLevel(int rarity);
// The number of copies that the awakening step asks for, taken from its buyingCnt.
int GetSkillMaxExp(int rarity, int awakenLevel);
int GetSkillMaxLevel(int rarity, int awakenLevel);
bool CanAwaken(int kind, int id);
bool CanAwakenAny(int kind);
int GetSkillLevelCap(int kind, int id);
int GetSkillAwakenPrice(int kind, int id);
const OrderedMap<int, dSkillActive>& GetSkillActives();
const OrderedMap<int, dSkillPassive>& GetSkillPassives();
const dSkillActive* GetSkillActive(int id);
const dSkillPassive* GetSkillPassive(int id);
const dActiveInfo& GetActiveInfo(int id);
void SetActiveInfo(int id, int atkValue, float cool, float size, float interval, int count, float time,
                   int debuff, float debuffTime);
int GetSkillRarity(int kind, int id);
// 99 for an unknown skill; otherwise the cooldown after the awakenings' cuts.
float GetSkillCool(int id);
void AddSkillCount(int itype, int key, int count);
void LevelUpSkill(int kind, int id, int level);
void AwakenSkill(int kind, int id, cSkill skill);
void ChangeSkillPreset(int preset);
void EditSkillPreset(int preset, int slot, int id);
const OrderedMap<int, dSkillPassive>& GetPassiveRows();
const OrderedMap<int, cSkill>& GetAllPlayPassive();
const dSkillPassive& GetPassiveRow(int id);
const cSkill* GetPlayPassive(int id);

}  // namespace DataHandler

#pragma once

#include <array>
#include <vector>

#include "data/records/shapes.h"
#include "data/records/skills.h"
#include "data/rules/mastery.h"
#include "store/level_tier.h"
#include "store/new_marks.h"

// What an active skill does at the player's level of it, in the numbers that its description prints.
struct ActiveSkillInfo {
    int64_t damage = 0;     // of one hit, in millionths of the attack
    int64_t perSecond = 0;  // per second, if one enemy takes all hits of each use
    float cooldown = 0;
    float size = 0;      // of its areas, in millionths
    float interval = 0;  // between the hits or shots of a series
    int count = 0;       // the number of hits or shots in a series
    float seconds = 0;   // in which an area goes on hitting
    int debuff = 0;
    float debuffSeconds = 0;
};

// Active and passive skills. A kind is its goods type: 251 active, 252 passive.
namespace DataHandler {

struct SkillState {
    std::vector<std::vector<dSkillAwaken>> awakenSteps;  // by rarity
    std::vector<dTotalLvValue> tiers;
    OrderedMap<int, dSkillActive> activeRows;
    OrderedMap<int, dSkillPassive> passiveRows;
    OrderedMap<int, cSkill> actives;  // one a skill, owned or not
    OrderedMap<int, cSkill> passives;
    int skillsOwned = 0;
    int skillLevels = 0;  // sum of the owned ones' levels
    int activesOwned = 0;
    int activeLevels = 0;
    int passivesOwned = 0;
    int passiveLevels = 0;
    OrderedMap<int, ActiveSkillInfo> activeSummaries;  // for the descriptions
    std::vector<PassiveEffect> passiveEffects;
    NewMarks activeMarks, passiveMarks;
};
extern SkillState skills;

void LoadSkillGeneral(const std::vector<dSkillAwaken>& awakens, std::vector<dTotalLvValue> tiers);
void LoadSkills(std::vector<dSkillActive> rows);
void LoadPassiveEffects(std::vector<PassiveEffect> effects);
void LoadPassiveSkills(std::vector<dSkillPassive> rows);
void LoadSkillsPlay(const std::vector<cSkill>& records);
void LoadPassiveSkillsPlay(const std::vector<cSkill>& records);

LevelTier GetSkillTier();  // value: skill damage
bool LacksSkill(int kind, int id);
int GetSkillAwakenLevel(int kind, int id);
int GetSkillLevel(int kind, int id);
const cSkill* GetPlaySkill(int kind, int id);
Mastery GetSkillMastery(int kind, int id);
NewMarks& GetSkillMarks(int kind);
bool CanAwaken(int kind, int id);
bool CanAwakenAny(int kind);
const OrderedMap<int, dSkillActive>& GetSkillActives();
const OrderedMap<int, dSkillPassive>& GetSkillPassives();
const dSkillActive* GetSkillActive(int id);
const dSkillPassive* GetSkillPassive(int id);
const ActiveSkillInfo& GetActiveInfo(int id);
void SetActiveInfo(int id, const ActiveSkillInfo& info);  // by the fight, which reads the skill files
int GetSkillRarity(int kind, int id);
float GetSkillCooldown(int id);
void AddSkillCount(int type, int key, int count);
void LevelUpSkill(int kind, int id, int level);
void AwakenSkill(int kind, int id, cSkill skill);
void ChangeSkillPreset(int preset);
void EditSkillPreset(int preset, int slot, int id);
const dSkillPassive& GetPassiveRow(int id);

}  // namespace DataHandler

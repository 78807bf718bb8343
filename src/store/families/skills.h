#pragma once

#include <array>
#include <vector>

#include "data/records/common_records.h"
#include "data/records/skills.h"
#include "data/rules/mastery.h"
#include "store/level_tier.h"

// The effects of an active skill at the player's level of it, as its description shows them.
struct ActiveSkillInfo {
    int64_t damage = 0;       // The damage of one hit, in millionths of the attack.
    float cooldown = 0;       // Seconds.
    float size = 0;           // The size of its areas, in millionths of the normal size.
    float interval = 0;       // Seconds between the hits or shots of a series.
    int count = 0;            // The number of hits or shots in a series.
    float areaSeconds = 0;    // How long an area hits enemies, in seconds.
    float summonSeconds = 0;  // How long its summoned fighters stay.
    int debuff = 0;           // The strength of its debuff, in millionths.
    float debuffSeconds = 0;
};

// Active and passive skills. `kind` is GoodsType::ActiveSkill or PassiveSkill.
namespace DataHandler {

struct SkillState {
    std::vector<std::vector<dSkillAwaken>> awakenSteps;  // The index is rarity - 1.
    std::vector<dTotalLvValue> tiers;
    OrderedMap<int, dSkillActive> activeRows;
    OrderedMap<int, dSkillPassive> passiveRows;
    OrderedMap<int, cSkill> actives;  // Contains all active skills, owned or not.
    OrderedMap<int, cSkill> passives;
    int skillsOwned = 0;
    int skillLevels = 0;  // The sum of the owned skills' levels.
    int activesOwned = 0;
    int activeLevels = 0;
    int passivesOwned = 0;
    int passiveLevels = 0;
    OrderedMap<int, ActiveSkillInfo> activeInfos;
    std::vector<PassiveEffect> passiveEffects;
};
extern SkillState skills;

void LoadSkillTables(const std::vector<dSkillAwaken>& awakens, std::vector<dTotalLvValue> tiers);
void LoadActiveSkillTable(std::vector<dSkillActive> rows);
void LoadPassiveEffectTable(std::vector<PassiveEffect> effects);
void LoadPassiveSkillTable(std::vector<dSkillPassive> rows);
void SetActiveSkillStates(const std::vector<cSkill>& activeSkills);
void SetPassiveSkillStates(const std::vector<cSkill>& states);

LevelTier GetSkillTier();  // `value` is the bonus to skill damage.
bool LacksSkill(int kind, int id);
int GetSkillAwakenLevel(int kind, int id);
int GetSkillLevel(int kind, int id);
const cSkill* GetSkillState(int kind, int id);
Mastery GetSkillMastery(int kind, int id);
bool CanAwakenSkill(int kind, int id);
bool CanAwakenAnySkill(int kind);
const OrderedMap<int, dSkillActive>& GetSkillActives();
const OrderedMap<int, dSkillPassive>& GetSkillPassives();
const dSkillActive* GetSkillActive(int id);
const dSkillPassive* GetSkillPassive(int id);
const ActiveSkillInfo& GetActiveInfo(int id);
// Called by the battle, which reads the files in content/skills/.
void SetActiveInfo(int id, const ActiveSkillInfo& info);
int GetSkillRarity(int kind, int id);
float GetSkillCooldown(int id);
void AddSkillCount(int kind, int id, int copies);
void SetSkillLevel(int kind, int id, int level);
void SetSkillState(int kind, const cSkill& state);
void EquipSkillPreset(int preset);
void FillSkillSlot(int preset, int slot, int id);
// Logs a warning and returns an empty row if there is no such skill.
const dSkillPassive& GetPassiveSkillRow(int id);

}  // namespace DataHandler

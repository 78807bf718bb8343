#pragma once

#include <vector>

struct cSkill;
struct dPetAwaken;
struct dSkillAwaken;
struct nIdLvInfo;

// A player's progress with a skill or a pet. Both level up to a maximum. There they can be awakened with
// spare copies, which raises the maximum.
struct Mastery {
    // `steps` is the table of awakenings. Rows of other rarities are ignored.
    static Mastery Of(const cSkill& skill, int rarity, const std::vector<dSkillAwaken>& steps);
    static Mastery Of(const nIdLvInfo& pet, int rarity, const std::vector<dPetAwaken>& steps);

    bool IsAtMaxLevel() const { return owned && level >= maxLevel; }
    bool IsFullyAwakened() const { return awakening >= maxAwakening; }
    bool IsComplete() const { return IsAtMaxLevel() && IsFullyAwakened(); }
    bool CanAwaken() const { return IsAtMaxLevel() && !IsFullyAwakened() && copies >= copiesNeeded; }

    bool owned = false;
    int level = 0;      // 0 if it isn't owned.
    int awakening = 1;  // 1 if it was never awakened.
    int copies = 0;
    int maxLevel = 0, maxAwakening = 0, copiesNeeded = 0;
};

// Returns the price in skill stones from this level to the next one. `skill` is a row for an active or a
// passive skill.
constexpr int SkillLevelPrice(const auto& skill, int level) {
    return skill.buyingCnt + skill.buyingCntInc * (level - 1);
}

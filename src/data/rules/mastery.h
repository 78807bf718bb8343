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

    bool AtCap() const { return owned && level >= cap; }
    bool FullyAwakened() const { return awakening >= lastAwakening; }
    bool Complete() const { return AtCap() && FullyAwakened(); }
    bool CanAwaken() const { return AtCap() && !FullyAwakened() && copies >= copiesNeeded; }

    bool owned = false;
    int level = 0;  // 0 if it isn't owned.
    int awakening = 1;
    int copies = 0;
    int cap = 0, lastAwakening = 0, copiesNeeded = 0;
};

// Returns the price in stones from this level to the next one. `skill` is a row for an active or a passive
// skill.
constexpr int SkillLevelPrice(const auto& skill, int level) {
    return skill.buyingCnt + skill.buyingCntInc * (level - 1);
}

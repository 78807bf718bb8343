#pragma once

#include <vector>

struct cSkill;
struct dPetAwaken;
struct dSkillAwaken;
struct nIdLvInfo;

// How far a player is with a skill or a pet. Both rise in level up to a cap; there, spare copies awaken them,
// which lifts the cap.
struct Mastery {
    // `steps` are those of the awakening, of that rarity or of all.
    static Mastery Of(const cSkill& skill, int rarity, const std::vector<dSkillAwaken>& steps);
    static Mastery Of(const nIdLvInfo& pet, int rarity, const std::vector<dPetAwaken>& steps);

    bool AtCap() const { return owned && level >= cap; }
    bool FullyAwakened() const { return awakening >= lastAwakening; }
    bool Complete() const { return AtCap() && FullyAwakened(); }
    bool CanAwaken() const { return AtCap() && !FullyAwakened() && copies >= copiesNeeded; }

    bool owned = false;
    int level = 0;  // 0 until it is owned
    int awakening = 1;
    int copies = 0;
    int cap = 0, lastAwakening = 0, copiesNeeded = 0;
};

// Returns the price in stones from that level to the next. `skill` is the row of an active or a passive one.
constexpr int SkillLevelPrice(const auto& skill, int level) {
    return skill.buyingCnt + skill.buyingCntInc * (level - 1);
}

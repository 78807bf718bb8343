#pragma once

#include "combat/fighters/stats.h"
#include "combat/hit.h"
#include "data/records/skills.h"

// How far a hero has trained one skill.
struct SkillGrade {
    static SkillGrade OfPlayer(int id);

    int level = 1;  // Includes the bonus to the levels of all active skills.
    int awakening = 1;
    int64_t skillDamage = Damage::Rate;  // The owner's total skill damage.
};

// What a skill does to the fighters it hits, beside its damage.
struct Debuff {
    eSkillDebuff kind = eSkillDebuff::None;
    int value = 0;
};

// The values of a skill at one grade, including its awakenings. Rates are in millionths.
struct SkillPower {
    SkillPower() = default;
    SkillPower(const dSkillActive& row, const SkillGrade& grade);

    // Returns one hit of the caster. `damageBonusRate` is the bonus of the skill's slot.
    Hit HitOf(const FighterStats& caster, int damageBonusRate) const;
    float Interval(float baseInterval) const;  // Returns the interval in a series, in seconds.

    int skill = 0, rarity = 0;
    size_t stage = 0;  // The number of awakenings.
    float cooldown = 0;
    int64_t value = 0;  // Damage of a hit, as a rate of the attack, or the value of a buff.
    int64_t ownerDamage = Damage::Rate;
    Debuff debuff, secondDebuff;
    float debuffSeconds = 0;

    int damage = Damage::Rate, size = Damage::Rate;
    int moreBeats = 0, moreHops = 0;
    int haste = 0, burnHaste = 0;
    int areaDebuff = 0;  // Areas that aren't hollow add this to the first debuff.
    float moreRange = 0;
    bool allCritical = false;
    bool thunder = false, greatThunder = false;  // Thunder follows each hit.
    float rockStun = 0;                          // Stun by a rock that falls with each hit; 0: there is none.
    float cutByHit = 0;                          // Seconds.
    int cutPercent = 0;                          // The chance that a cast shortens its cooldown.
    float cutPart = 0;                           // 0 to 1
    SummonBonus summons;
    struct Buff {
        eActiveType kind = eActiveType::None;
        int value = 0;
    };
    std::array<Buff, 2> buffs;  // The buffs that its awakenings add.

private:
    void Awaken(eActiveType type, int amount);
    void AwakenSummons(eActiveType type, int amount);
};

#pragma once

#include "combat/fighters/stats.h"
#include "combat/hit.h"
#include "data/records/skills.h"

// How far a hero has brought one skill.
struct SkillGrade {
    static SkillGrade OfPlayer(int id);

    int level = 1;  // with the bonus to all skill levels
    int awakening = 1;
    int64_t skillDamage = Damage::Rate;  // its owner's total
};

// What a skill does to those it hits, beside its damage.
struct Debuff {
    eSkillDebuff kind = eSkillDebuff::None;
    int value = 0;
};

// A skill's row at one grade, with its awakenings counted in. Rates are millionths.
struct SkillPower {
    SkillPower() = default;
    SkillPower(const dSkillActive& row, const SkillGrade& grade);

    // One hit of a caster; `strength` is what its slot adds.
    Hit HitOf(const FighterStats& caster, int strength) const;
    float Interval(float plain) const;  // between the beats of a series

    int skill = 0, rarity = 0;
    size_t stage = 0;  // awakenings reached
    float cooldown = 0;
    int64_t value = 0;  // of the attack in a hit or a summoned fighter's blow; what a buff gives
    int64_t ownerDamage = Damage::Rate;
    Debuff debuff, secondDebuff;
    float debuffSeconds = 0;

    int damage = Damage::Rate, size = Damage::Rate;
    int moreBeats = 0, moreHops = 0;
    int haste = 0, burnHaste = 0;
    int areaDebuff = 0;  // on top of the first debuff's value, in plain areas
    float moreRange = 0;
    bool allCritical = false;
    bool thunder = false, greatThunder = false;  // with every hit
    float rockStun = 0;                          // … and seconds for which a rock stuns
    float cutByHit = 0;                          // seconds off its cooldown
    int cutPercent = 0;                          // the chance that a cast …
    float cutPart = 0;                           // … takes this part of it off
    SummonBonus summons;
    struct Buff {
        eActiveType kind = eActiveType::None;
        int value = 0;
    };
    std::array<Buff, 2> buffs;  // that its awakenings grant

private:
    void Awaken(eActiveType type, int amount);
    void AwakenSummons(eActiveType type, int amount);
};

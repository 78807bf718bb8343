#pragma once

#include "combat/fighters/fighter_stats.h"
#include "combat/hit.h"
#include "data/records/skills.h"

// How far a hero has trained one skill.
struct SkillGrade {
    static SkillGrade OfPlayer(int id);

    int level = 1;                   // Includes the bonus to the levels of all active skills.
    int awakening = 1;               // The awakening level. Two of the levels unlock an awakened effect each.
    int64_t skillDamage = FullRate;  // The owner's total skill damage.
};

// What a skill does to the fighters it hits, beside its damage.
struct Debuff {
    eSkillDebuff kind = eSkillDebuff::None;
    int value = 0;  // In millionths: the seconds of a stun, the force of a push, otherwise a rate.
};

// The values of a skill at one grade, including its awakenings. Rates are in millionths.
struct SkillPower {
    SkillPower() = default;
    SkillPower(const dSkillActive& row, const SkillGrade& grade);

    // Returns a hit that the caster deals with the skill. `damageBonusRate` is the bonus of the skill's slot.
    Hit MakeHit(const FighterStats& caster, int damageBonusRate) const;
    float Interval(float baseInterval) const;  // Returns the interval, shortened by `haste`.

    int skillId = 0, rarity = 0;
    size_t awakenings = 0;  // The number of unlocked awakened effects, 0 to 2.
    float cooldown = 0;
    int64_t value = 0;  // Damage of a hit, as a rate of the attack, or the value of a buff or of healing.
    int64_t ownerSkillDamage = FullRate;
    Debuff debuff, awakenedDebuff;  // The skill's own, and the one that an awakening adds.
    float debuffSeconds = 0;

    int damageRate = FullRate, sizeRate = FullRate;
    int extraRepetitions = 0;  // How many more times a series repeats its steps.
    int extraHops = 0;         // How many more times a bomb hops to another enemy.
    int haste = 0;             // Shortens the interval between repetitions.
    int burnHaste = 0;         // Shortens the interval between the hits of a burn.
    // The step "strike" adds this to `debuff`, unless its area is hollow or it is a step of a shot, a bomb or
    // a summoned fighter.
    int areaDebuffBonus = 0;
    float extraRange = 0;  // Added to the skill's range, in units.
    bool alwaysCritical = false;
    // Thunder comes with each shot and bomb, and with each strike by a step of the skill itself, even if it
    // hits nobody. The shots of an opponent in a duel bring none.
    bool thunder = false, greatThunder = false;
    float rockStunSeconds = 0;      // Adds thunder that stuns for this long, called a rock; 0: none.
    float cooldownCutPerHit = 0;    // Seconds.
    int cooldownCutChance = 0;      // The chance that a cast shortens its cooldown, in percent.
    float cooldownCutFraction = 0;  // How much of the cooldown is then cut.
    SummonBonus summonBonus;
    struct Buff {
        eActiveType kind = eActiveType::None;
        int value = 0;
    };
    std::array<Buff, 2> buffs;  // The buffs that its awakenings add.

private:
    void ApplyAwakening(eActiveType type, int amount);
    void ApplySummonAwakening(eActiveType type, int amount);
};

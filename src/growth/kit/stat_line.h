#pragma once

#include <cstdint>
#include <string>

#include "ui/kit/text_colors.h"

class InfoLines;
enum class eEffectType;

// Returns the value of an effect as text. From 1,000 % on, digits are grouped and decimals are left out.
std::string StatText(eEffectType type, int64_t value);

// Returns " (at max)" if more of a stat would bring the hero nothing. It follows the stat's name where
// something raises that stat.
std::string LimitNote(eEffectType type);

// The hero's stats. StatTotalsPanel shows those up to BoltFactory in this order.
enum class Stat {
    Power,
    Attack,
    Health,
    Defense,
    Pierce,
    CriticalChance,
    CriticalDamage,
    AttackSpeed,
    MoveSpeed,
    GoldFound,
    ExperienceGained,
    BoxesFound,
    SkillDamage,
    Cooldowns,
    Healing,
    GoldVault,  // The bonus to the rewards of this dungeon, as in the next three.
    StoneQuarry,
    PetMeadow,
    BoltFactory,
    NormalAttack,    // The bonus to the damage of basic attacks.
    NormalMonsters,  // The damage to monsters that are neither elite nor bosses.
    ActiveLevels,    // The levels that potions add to all active skills.
    PassiveLevels,
    FinalDamage,
    DamageReduction,
    NightDamage  // The bonus to damage in Horde Night.
};

// The text key and the value of a stat.
struct StatLine {
    std::string key, value;

    enum NumberFormat { Short, Full };  // How attack, health and defense are written: 48.2A or 48,210.
    static StatLine Of(Stat stat, NumberFormat format = Short);

    // Adds a line. The name gets the width that the value leaves.
    void AddTo(InfoLines& lines, const char* lineTemplate = "StatLine",
               Color color = TextColors::Value) const;
};

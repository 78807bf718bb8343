#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>

#include "data/records/effects.h"
#include "engine/base/big_int.h"

// The sources of the hero's strength. Each has one value for each effect type.
enum class StatSource {
    Enhance,     // Stats that are leveled up with gold.
    LevelPoint,  // Stats that are leveled up with level points.
    AwakenLevel,
    AwakenExtra,  // The abilities in the awakening set.
    WeaponEquip,
    WeaponHave,   // The bonuses of all owned weapons.
    WeaponExtra,  // The abilities in the equipped weapon's slots.
    ArmorBase,
    ArmorExtra,
    Treasure,
    SkillLevel,  // The bonus for the sum of all skill levels.
    PetEquip,
    PetHave,  // The bonuses of all owned pets.
    Makeup,
    Costume,
    Title,
    PvpTier,
    Guild,
    AdBuff,
    HotTime,
    Robot,
    BookStep,  // The bonus for the sum of all book levels.
    BookSet,
    HordeNight,  // The potions of Horde Night.
    Count
};

// Adds up the hero's stats from all sources. Rates are millionths. Effect types that a source doesn't support
// are ignored, and read as 0.
class StatTotals {
public:
    static const StatTotals& Instance;  // The player's totals. RefreshStrength updates them.

    void Add(StatSource source, eEffectType type, int64_t value);
    void Clear(StatSource source);

    // Returns the value of one source, or the sum of several.
    int64_t Value(StatSource source, eEffectType type) const;
    int64_t Value(std::initializer_list<StatSource> sources, eEffectType type) const;

    // Some totals are factors, such as that of NormalMonDmg: without a bonus they are FullRate.
    int64_t Total(eEffectType type) const;
    int TotalInt(eEffectType type) const;  // The total as a 32-bit number.
    // Returns the total without Happy Hour and the skill levels, which multiply it.
    int64_t TotalBeforeFactor(eEffectType type) const;
    BigInt Attack() const;
    BigInt AttackWithoutBoost() const;
    BigInt Health() const;
    BigInt Defense() const { return Total(eEffectType::DefBase); }
    BigInt BattlePower() const;

    bool operator==(const StatTotals&) const = default;

private:
    static constexpr int MaxTypes = 32;  // Room for the effect types that the sources use.

    std::array<std::array<int64_t, MaxTypes>, size_t(StatSource::Count)> values_{};
};

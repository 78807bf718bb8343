#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>

#include "data/records/effects.h"
#include "engine/base/big_int.h"

// The sources of the hero's strength. Each keeps one value per effect type.
enum class StatSource {
    Enhance,     // stats bought with gold
    LevelPoint,  // and with level points
    AwakenLevel,
    AwakenExtra,  // abilities of the awakening preset
    WeaponEquip,
    WeaponHave,   // owned weapons
    WeaponExtra,  // the equipped weapon's slots
    ArmorBase,
    ArmorExtra,
    Treasure,
    SkillLevel,
    PetEquip,
    PetHave,  // owned pets
    Makeup,
    Costume,
    Title,
    PvpTier,
    Guild,
    AdBuff,
    HotTime,
    Robot,
    BookStep,  // the sum of all book levels
    BookSet,
    HordeNight,  // potions of the night survival
    Count
};

// Adds up the hero's stats from all sources. Rates are millionths. Effect types that a source doesn't know
// are ignored and read as 0.
class StatTotals {
public:
    static const StatTotals& Instance;  // the player's; the store keeps them up to date

    void Add(StatSource source, eEffectType type, int64_t value);
    void Clear(StatSource source);

    // What one source gives, or several together.
    int64_t Part(StatSource source, eEffectType type) const;
    int64_t Part(std::initializer_list<StatSource> sources, eEffectType type) const;

    int64_t Total(eEffectType type) const;
    int Rate(eEffectType type) const;  // the same, cut to 32 bits
    // Without the hot time and the skill levels, which multiply.
    int64_t BeforeFactor(eEffectType type) const;
    BigInt Attack() const;
    BigInt AttackWithoutAdBuff() const;
    BigInt Health() const;
    BigInt Defense() const { return Total(eEffectType::DefBase); }
    BigInt BattlePower() const;

    bool operator==(const StatTotals&) const = default;

private:
    static constexpr int Types = 32;  // room for the effect types that the sources use

    std::array<std::array<int64_t, Types>, size_t(StatSource::Count)> parts_{};
};

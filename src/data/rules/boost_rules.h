#pragma once

#include <array>
#include <vector>

#include "data/records/ad_buffs.h"
#include "data/records/effects.h"

// The three boosts that players get for watching advertisements.
namespace BoostRules {

// Where the tables and the player's state have the values of one boost.
struct Boost {
    eEffectType effect;
    int cAdBuffLevel::* level;
    int cAdBuffLevel::* experience;  // The total experience; a new level doesn't reset it.
    int dAdBuff::* value;            // The bonus at a level, in millionths.
};
// The order is that of cAdBuffLevel::adTimer.
inline constexpr std::array<Boost, 3> Boosts{{
    {eEffectType::AtkBuff, &cAdBuffLevel::atkLv, &cAdBuffLevel::atkExp, &dAdBuff::atkValue},
    {eEffectType::GoldDropRate, &cAdBuffLevel::goldLv, &cAdBuffLevel::goldExp, &dAdBuff::goldValue},
    {eEffectType::ExpDropRate, &cAdBuffLevel::expLv, &cAdBuffLevel::expExp, &dAdBuff::expValue},
}};

// How long a boost runs after an advertisement. Each of these seconds adds a point of experience.
constexpr int SecondsPerAd = 1800;

const dAdBuff* NextLevel(const std::vector<dAdBuff>& levels, int level);  // Null at the highest level.
bool CanLevelUp(const std::vector<dAdBuff>& levels, const cAdBuffLevel& state, const Boost& boost);

}  // namespace BoostRules

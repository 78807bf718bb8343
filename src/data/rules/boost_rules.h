#pragma once

#include <array>
#include <vector>

#include "data/records/ad_buffs.h"
#include "data/records/effects.h"

// The three boosts that advertisements give.
namespace BoostRules {

struct Boost {
    eEffectType effect;
    int cAdBuffLevel::* level;
    int cAdBuffLevel::* experience;  // in all: a new level takes none away
    int dAdBuff::* value;            // what a level adds, in millionths
};
// In the order of cAdBuffLevel::adTimer.
inline constexpr std::array<Boost, 3> All{{
    {eEffectType::AtkBuff, &cAdBuffLevel::atkLv, &cAdBuffLevel::atkExp, &dAdBuff::atkValue},
    {eEffectType::GoldDropRate, &cAdBuffLevel::goldLv, &cAdBuffLevel::goldExp, &dAdBuff::goldValue},
    {eEffectType::ExpDropRate, &cAdBuffLevel::expLv, &cAdBuffLevel::expExp, &dAdBuff::expValue},
}};

constexpr int SecondsAFilm = 1800;  // each of them brings a point of experience

const dAdBuff* NextLevel(const std::vector<dAdBuff>& levels, int level);  // null at the best
bool CanRise(const std::vector<dAdBuff>& levels, const cAdBuffLevel& state, const Boost& boost);

}  // namespace BoostRules

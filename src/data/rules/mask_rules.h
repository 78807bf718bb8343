#pragma once

#include <vector>

#include "data/records/effects.h"
#include "data/records/makeup.h"
#include "data/rules/rates.h"

// The rules for masks, which client and server share. Rates are in millionths.
namespace MaskRules {

constexpr int PartCount = 4;

// The prices and chances to level a mask up from its current level.
struct Terms {
    int paintPrice = 0, wipePrice = 0, tryPrice = 0;
    int minRate = 0, maxRate = 0;  // The range of the rates that a painted part adds to the chance.
    int failRate = 0;              // Raises the chance after each failed try.
    int wrenchRate = 0;            // Raises the chance if the player uses a wrench.
};
Terms TermsAt(const std::vector<dMakeupEnhance>& rows, int level);

struct Effect {
    eEffectType type;
    int value;  // An amount for DefBase; a rate for all others.
};
std::vector<Effect> EffectsAt(const std::vector<dMakeup>& rows, int level);
int MaxLevel(const std::vector<dMakeup>& rows);
std::string NameKeyAt(const std::vector<dMakeup>& rows, int level);

int PaintedPartCount(const cMakeup& mask);
int Chance(const Terms& terms, const cMakeup& mask, bool wrench);
// Returns the rarity of a painted part, from 1 to 7. Each rarity has a seventh of the range of rates.
int RarityOfPart(const Terms& terms, int rate);

}  // namespace MaskRules

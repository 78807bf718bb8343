#pragma once

#include <vector>

#include "data/records/effects.h"
#include "data/records/makeup.h"

// What client and server both work out about masks. Rates are in millionths.
namespace MaskRules {

constexpr int Parts = 4;
constexpr int Certain = 1'000'000;

// What the way from a level to the next costs and promises.
struct Terms {
    int paintPrice = 0, wipePrice = 0, tryPrice = 0;
    int leastRate = 0, mostRate = 0;  // of a painted part
    int failRate = 0;                 // for each failed try
    int wrenchRate = 0;
};
Terms TermsAt(const std::vector<dMakeupEnhance>& rows, int level);

struct Effect {
    eEffectType type;
    int value;
};
std::vector<Effect> EffectsAt(const std::vector<dMakeup>& rows, int level);
int BestLevel(const std::vector<dMakeup>& rows);
std::string NameKeyAt(const std::vector<dMakeup>& rows, int level);

int PaintedParts(const cMakeup& mask);  // they are painted in order
int Chance(const Terms& terms, const cMakeup& mask, bool wrench);
int RarityOfPart(const Terms& terms, int rate);  // 1 to 7: in which seventh of the range it lies

}  // namespace MaskRules

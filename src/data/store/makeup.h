/*
 * Declares the shared makeup state, its loaders and the lookups by level. The tables and the
 * player's record load separately, so either may be there without the other. Values and prices are
 * computed from a row that the caller passes in, along with a level and a start.
 */
#pragma once

#include <vector>

#include "data/records/effects.h"
#include "data/records/makeup.h"
#include "data/store/loaded.h"

// The makeup mask: values and prices in bands of levels.
namespace DataHandler {

struct MakeupState {
    std::vector<dMakeup> effects;
    std::vector<dMakeupEnhance> prices;
    Loaded<cMakeup> play;
};
extern MakeupState makeup;

void LoadMakeup(std::vector<dMakeup> effects, std::vector<dMakeupEnhance> enhances);
void LoadMakeupPlay(std::optional<cMakeup> record);

const dMakeup& GetMakeupEffect(int level);
const dMakeupEnhance& GetMakeupEnhance(int level);
int GetMakeupEffectMinLevel(int level);
int GetMakeupEnhanceMinLevel(int level);
int GetMakeupEffectValue(eEffectType type, int level, int start, const dMakeup& row);
int GetMakeupMaxLevel();
int GetMakeupPrice(int kind, int level, int start, const dMakeupEnhance& row);

}  // namespace DataHandler

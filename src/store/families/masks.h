#pragma once

#include <vector>

#include "data/records/makeup.h"
#include "store/loaded.h"

// The masks. They share one level, which decides which of them the hero wears. Each row of the two tables is
// for a range of levels.
namespace DataHandler {

struct MaskState {
    std::vector<dMakeup> effects;
    std::vector<dMakeupEnhance> prices;
    Loaded<cMakeup> state;
};
extern MaskState masks;

void LoadMakeupTable(std::vector<dMakeup> effects, std::vector<dMakeupEnhance> prices);
void SetMakeupState(std::optional<cMakeup> state);

bool AreMasksComplete();  // Returns whether the highest level is reached.

}  // namespace DataHandler

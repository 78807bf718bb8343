#pragma once

#include <vector>

#include "data/records/makeup.h"
#include "store/loaded.h"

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

bool AreMasksComplete();  // none takes might any more

}  // namespace DataHandler

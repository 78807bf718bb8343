/*
 * Holds the mask tables and the shared level, and lets strength and looks follow a new state.
 */
#include "store/families/masks.h"

#include "data/rules/mask_rules.h"
#include "store/changes.h"
#include "store/load_rows.h"

namespace DataHandler {

void LoadMakeupTable(std::vector<dMakeup> effects, std::vector<dMakeupEnhance> prices) {
    ReplaceUnlessEmpty(masks.effects, effects);
    ReplaceUnlessEmpty(masks.prices, prices);
}

void SetMakeupState(std::optional<cMakeup> state) {
    if (!state) return;
    masks.state = std::move(state);
    RefreshStrength();
    Changes::Report(Change::Looks);
}

bool AreMasksComplete() {
    // A level above the highest one in the table also counts as complete.
    return masks.state->lv >= MaskRules::MaxLevel(masks.effects);
}

}  // namespace DataHandler

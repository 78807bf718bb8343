#include "store/families/masks.h"

#include "data/rules/mask_rules.h"
#include "store/changes.h"
#include "store/load_rows.h"

namespace DataHandler {

void LoadMakeup(std::vector<dMakeup> effects, std::vector<dMakeupEnhance> enhances) {
    ReplaceUnlessEmpty(masks.effects, effects);
    ReplaceUnlessEmpty(masks.prices, enhances);
}

void LoadMakeupPlay(std::optional<cMakeup> record) {
    if (!record) return;
    masks.state = std::move(record);
    RefreshStrength();
    Changes::Report(Change::Looks);
}

bool AreMasksComplete() {
    return masks.state->lv >= MaskRules::MaxLevel(masks.effects);
}

}  // namespace DataHandler

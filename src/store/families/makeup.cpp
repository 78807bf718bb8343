/*
 * Stores the makeup tables and the player's record, and lets strength and looks follow a new
 * record.
 */
#include "store/families/makeup.h"

#include "data/rules/mask_rules.h"
#include "store/changes.h"
#include "store/load_rows.h"

namespace DataHandler {

void LoadMakeup(std::vector<dMakeup> effects, std::vector<dMakeupEnhance> enhances) {
    KeepFilled(makeup.effects, effects);
    KeepFilled(makeup.prices, enhances);
}

void LoadMakeupPlay(std::optional<cMakeup> record) {
    // An answer without a record changes nothing and reports nothing.
    if (!record) return;
    makeup.play = std::move(record);
    RefreshStrength();
    Changes::Report(Change::Looks);
}

bool AreMasksComplete() {
    return makeup.play->lv >= MaskRules::BestLevel(makeup.effects);
}

}  // namespace DataHandler

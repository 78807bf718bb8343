/*
 * Takes in the makeup tables and the player's record, where an empty table or a missing record
 * leaves what is held. The strength is refreshed before the change is reported, so listeners find
 * the new values.
 */
#include "data/store/makeup.h"

#include "data/store/changes.h"
#include "data/store/load_rows.h"
#include "data/store/strength.h"

namespace DataHandler {

void LoadMakeup(std::vector<dMakeup> effects, std::vector<dMakeupEnhance> enhances) {
    KeepFilled(makeup.effects, effects);
    KeepFilled(makeup.prices, enhances);
}

void LoadMakeupPlay(std::optional<cMakeup> record) {
    if (!record) return;
    makeup.play = std::move(record);
    RefreshStrength();
    Changes::Report(Change::Looks);
}

}  // namespace DataHandler

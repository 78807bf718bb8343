#include "store/families/makeup.h"

#include "store/changes.h"
#include "store/load_rows.h"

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

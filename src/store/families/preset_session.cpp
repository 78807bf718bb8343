#include "store/families/preset_session.h"

#include <utility>

using DataHandler::presets;

void PresetSession::Wear(SetChoice sets, Skills skills) {
    const SetChoice worn = DataHandler::WornSets();
    if (!presets.putAside) {
        presets.putAside = worn;
        remembers_ = true;
    }
    if (skills == Skills::Kept) sets.skills = worn.skills;
    DataHandler::WearSets(sets);
}

void PresetSession::End() {
    if (std::exchange(remembers_, false) && presets.putAside)
        DataHandler::WearSets(*std::exchange(presets.putAside, std::nullopt));
}

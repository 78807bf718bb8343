#include "store/families/preset_session.h"

#include <utility>

using DataHandler::presets;

void PresetSession::Wear(SetChoice sets, Skills skills) {
    const SetChoice equipped = DataHandler::WornSets();
    if (!presets.putAside) {
        presets.putAside = equipped;
        remembers_ = true;
    }
    if (skills == Skills::Kept) sets.skills = equipped.skills;
    DataHandler::WearSets(sets);
}

void PresetSession::End() {
    if (!remembers_) return;
    remembers_ = false;
    const std::optional<SetChoice> own = std::exchange(presets.putAside, std::nullopt);
    if (own) DataHandler::WearSets(*own);
}

/*
 * Lends the equipped sets to a battle and gives them back through presets.replacedSets, which all
 * sessions share.
 */
#include "store/families/preset_session.h"

#include <utility>

using DataHandler::presets;

void PresetSession::Equip(SetChoice sets, Skills skills) {
    const SetChoice equipped = DataHandler::GetEquippedSets();
    // Only the first Equip stores the player's sets. A later one would find a battle's sets
    // equipped and store those instead.
    if (!presets.replacedSets) {
        presets.replacedSets = equipped;
        hasReplacedSets_ = true;
    }
    if (skills == Skills::Kept) sets.skills = equipped.skills;
    DataHandler::EquipSets(sets);
}

void PresetSession::End() {
    if (!hasReplacedSets_) return;
    hasReplacedSets_ = false;
    Interrupt();
}

void PresetSession::Interrupt() {
    // The exchange empties replacedSets, so a second call changes nothing.
    const std::optional<SetChoice> playersSets = std::exchange(presets.replacedSets, std::nullopt);
    if (playersSets) DataHandler::EquipSets(*playersSets);
}

/*
 * Reads and switches the four kinds of sets together. Three of the equipped indexes are in
 * PlayData and the one for abilities is in the awakening state, so GetEquippedSets and EquipSets
 * join them into one SetChoice. While presets.replacedSets has a value, the equipped sets are not
 * the player's own, and the WithPlayersSets functions put his into the copies to be saved.
 */
#include "store/families/presets.h"

#include "store/changes.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

SetChoice SetsOf(const cPlayPreset& loadout) {
    return {loadout.useArmorPreset, loadout.useSkillPreset, loadout.usePetPreset, loadout.useExtraPreset};
}

}  // namespace

void SetLoadouts(std::vector<cPlayPreset> rows) {
    // This replaces the whole state, so replacedSets becomes empty too.
    presets = {.loadouts = std::move(rows)};
}

void SetLoadout(const nPreset& preset) {
    // The preset's idx counts from 1, so idx 1 changes loadouts[0]. The other functions here take
    // indexes from 0.
    if (preset.idx < 1 || preset.idx > int(presets.loadouts.size())) return;
    cPlayPreset& loadout = presets.loadouts[preset.idx - 1];
    loadout.useSkillPreset = preset.skillPreset;
    loadout.useArmorPreset = preset.armorPreset;
    loadout.usePetPreset = preset.petPreset;
    loadout.useExtraPreset = preset.extraPreset;
}

void RenameLoadout(int index, std::string name) {
    if (RowAt(presets.loadouts, index)) presets.loadouts[index].name = std::move(name);
}

SetChoice GetLoadout(int index) {
    const cPlayPreset* loadout = RowAt(presets.loadouts, index);
    return loadout ? SetsOf(*loadout) : SetChoice{};
}

bool IsPresetEqual(int index) {
    // GetLoadout returns set 0 of each kind for an unknown index. Without the row check, such an
    // index would seem equal whenever those sets are equipped.
    return RowAt(presets.loadouts, index) && GetLoadout(index) == GetEquippedSets();
}

void ApplyLoadout(int index) {
    EquipSets(GetLoadout(index));
    PlayData->selectedPreset = index;
    MarkHoldingsChanged();
}

int GetAppliedLoadout() {
    return IsPresetEqual(PlayData->selectedPreset) ? PlayData->selectedPreset : -1;
}

SetChoice GetEquippedSets() {
    return {PlayData->useArmorPreset, PlayData->usePreset, PlayData->usePetPreset,
            awakening.state->usePreset};
}

void EquipSets(SetChoice sets) {
    const SetChoice equipped = GetEquippedSets();
    // Each kind is equipped only if it differs, which spares the refreshes and reports that a
    // switch causes.
    if (sets.armor != equipped.armor) EquipArmorPreset(sets.armor);
    if (sets.skills != equipped.skills) EquipSkillPreset(sets.skills);
    if (sets.pets != equipped.pets) EquipPetPreset(sets.pets);
    if (sets.abilities != equipped.abilities) EquipAwakenPreset(sets.abilities);
}

void SelectSet(int SetChoice::* kind, int set) {
    SetChoice sets = GetEquippedSets();
    sets.*kind = set;
    PlayData->selectedPreset = -1;
    EquipSets(sets);
    // Only the selected kind is replaced here. The other three still return to the player's
    // earlier choice when the session ends.
    if (presets.replacedSets) (*presets.replacedSets).*kind = set;
    MarkHoldingsChanged();
}

cPlayData WithPlayersSets(cPlayData record) {
    if (const auto& sets = presets.replacedSets) {
        record.useArmorPreset = sets->armor;
        record.usePreset = sets->skills;
        record.usePetPreset = sets->pets;
    }
    return record;
}

cAwakenData WithPlayersSets(cAwakenData record) {
    if (presets.replacedSets) record.usePreset = presets.replacedSets->abilities;
    return record;
}

}  // namespace DataHandler

#include "store/families/presets.h"

#include <algorithm>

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

void LoadPlayPreset(std::vector<cPlayPreset> rows) {
    presets = {.totals = std::move(rows)};
}

void EditPlayPreset(const nPreset& preset) {
    if (preset.idx < 1 || preset.idx > int(presets.totals.size())) return;
    cPlayPreset& loadout = presets.totals[preset.idx - 1];
    loadout.useSkillPreset = preset.skillPreset;
    loadout.useArmorPreset = preset.armorPreset;
    loadout.usePetPreset = preset.petPreset;
    loadout.useExtraPreset = preset.extraPreset;
}

void RenameFullSet(int index, std::string name) {
    if (RowAt(presets.totals, index)) presets.totals[index].name = std::move(name);
}

SetChoice GetFullSet(int index) {
    const cPlayPreset* loadout = RowAt(presets.totals, index);
    return loadout ? SetsOf(*loadout) : SetChoice{};
}

SetChoice SetsForBattle(int index) {
    const bool noneSaved = std::ranges::equal(presets.totals, cPlayPreset::BuiltIn(), {}, SetsOf, SetsOf);
    return index == 0 && noneSaved ? WornSets() : GetFullSet(index);
}

bool IsPresetEqual(int index) {
    return RowAt(presets.totals, index) && GetFullSet(index) == WornSets();
}

void ApplyFullSet(int index) {
    WearSets(GetFullSet(index));
    PlayData->selectedPreset = index;
    NoteChange();
}

int GetAppliedFullSet() {
    return IsPresetEqual(PlayData->selectedPreset) ? PlayData->selectedPreset : -1;
}

SetChoice WornSets() {
    return {PlayData->useArmorPreset, PlayData->usePreset, PlayData->usePetPreset, awakening.play->usePreset};
}

void WearSets(SetChoice sets) {
    const SetChoice equipped = WornSets();
    if (sets.armor != equipped.armor) ChangeArmorPreset(sets.armor);
    if (sets.skills != equipped.skills) ChangeSkillPreset(sets.skills);
    if (sets.pets != equipped.pets) ChangePetPreset(sets.pets);
    if (sets.abilities != equipped.abilities) ChooseAwakenPreset(sets.abilities);
}

void PickSet(int SetChoice::* kind, int set) {
    SetChoice sets = WornSets();
    sets.*kind = set;
    PlayData->selectedPreset = -1;
    WearSets(sets);
    if (presets.putAside) (*presets.putAside).*kind = set;
    NoteChange();
}

cPlayData WithOwnSets(cPlayData record) {
    if (const auto& sets = presets.putAside) {
        record.useArmorPreset = sets->armor;
        record.usePreset = sets->skills;
        record.usePetPreset = sets->pets;
    }
    return record;
}

cAwakenData WithOwnSets(cAwakenData record) {
    if (presets.putAside) record.usePreset = presets.putAside->abilities;
    return record;
}

}  // namespace DataHandler

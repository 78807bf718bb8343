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

SetChoice SetsOf(const cPlayPreset& total) {
    return {total.useArmorPreset, total.useSkillPreset, total.usePetPreset, total.useExtraPreset};
}

}  // namespace

void LoadPlayPreset(std::vector<cPlayPreset> rows) {
    presets = {.totals = std::move(rows)};
}

void EditPlayPreset(const nPreset& preset) {
    if (preset.idx < 1 || preset.idx > int(presets.totals.size())) return;
    cPlayPreset& total = presets.totals[preset.idx - 1];
    total.useSkillPreset = preset.skillPreset;
    total.useArmorPreset = preset.armorPreset;
    total.usePetPreset = preset.petPreset;
    total.useExtraPreset = preset.extraPreset;
}

void RenameFullSet(int index, std::string name) {
    if (RowAt(presets.totals, index)) presets.totals[index].name = std::move(name);
}

SetChoice GetFullSet(int index) {
    const cPlayPreset* total = RowAt(presets.totals, index);
    return total ? SetsOf(*total) : SetChoice{};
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
    const SetChoice worn = WornSets();
    if (sets.armor != worn.armor) ChangeArmorPreset(sets.armor);
    if (sets.skills != worn.skills) ChangeSkillPreset(sets.skills);
    if (sets.pets != worn.pets) ChangePetPreset(sets.pets);
    if (sets.abilities != worn.abilities) ChooseAwakenPreset(sets.abilities);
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
    if (const auto& own = presets.putAside) {
        record.useArmorPreset = own->armor;
        record.usePreset = own->skills;
        record.usePetPreset = own->pets;
    }
    return record;
}

cAwakenData WithOwnSets(cAwakenData record) {
    if (presets.putAside) record.usePreset = presets.putAside->abilities;
    return record;
}

}  // namespace DataHandler

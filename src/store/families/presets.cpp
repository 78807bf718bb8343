#include "store/families/presets.h"

#include "store/changes.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "store/rows.h"

namespace DataHandler {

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
    if (!total) return {};
    return {total->useArmorPreset, total->useSkillPreset, total->usePetPreset, total->useExtraPreset};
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

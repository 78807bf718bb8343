/*
 * Stores the total presets and compares them with what is in use. Editing one only changes the
 * stored choice and doesn't put it on.
 */
#include "data/store/presets.h"

#include "data/store/awakening.h"
#include "data/store/player.h"
#include "data/store/rows.h"

namespace DataHandler {

void LoadPlayPreset(std::vector<cPlayPreset> rows) {
    presets.totals = std::move(rows);
}

void EditPlayPreset(const nPreset& preset) {
    // idx counts from 1, so idx 3 is entry 2; others are ignored.
    if (preset.idx < 1 || preset.idx > static_cast<int>(presets.totals.size())) return;
    cPlayPreset& total = presets.totals[static_cast<size_t>(preset.idx - 1)];
    total.useSkillPreset = preset.skillPreset;
    total.useArmorPreset = preset.armorPreset;
    total.usePetPreset = preset.petPreset;
    total.useExtraPreset = preset.extraPreset;
}

// Here the index counts from 0, unlike idx above. An index without a row is never equal.
bool IsPresetEqual(int index) {
    const cPlayPreset* total = RowAt(presets.totals, index);
    return total && total->useSkillPreset == PlayData->usePreset &&
           total->useArmorPreset == PlayData->useArmorPreset &&
           total->usePetPreset == PlayData->usePetPreset &&
           total->useExtraPreset == awakening.play->usePreset;
}

}  // namespace DataHandler

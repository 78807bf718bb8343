#include "store/families/awakening.h"

#include "data/rules/owners.h"
#include "store/changes.h"
#include "store/families/dungeons.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

void LoadAwakenReward(std::vector<dAwakenReward> rows) {
    ReplaceRowsByPlace(awakening.rewards, rows);
}

void TakeAwakening(cAwakenData answer) {
    awakening.play = Owners::KeepOwn(&nPlayData::playAwaken, std::move(answer), *awakening.play);
    RefreshStrength();
}

void ChooseAwakenPreset(int preset) {
    awakening.play->usePreset = preset;
    RefreshStrength();
    NoteChange();
}

void LockAwakenSlot(int preset, int slot, bool isLocked) {
    SetPresetSlot(awakening.play->awakenUnlock, preset, slot, !isLocked);
    NoteChange();
}

// Uses the record of the awakening's dungeon, once a level was won there, because it is updated first.
int GetAwakenLevel() {
    const auto& trial = dungeons.awaken.play;
    return trial && trial->lv != 1 ? trial->lv - 1 : awakening.play ? awakening.play->awaken : 0;
}

}  // namespace DataHandler

#include "store/families/awakening.h"

#include "data/rules/owners.h"
#include "store/changes.h"
#include "store/families/dungeons.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

void LoadAwakenRewardTable(std::vector<dAwakenReward> rows) {
    ReplaceRowsByNumber(awakening.rewards, rows);
}

void SetAwakeningState(cAwakenData answer) {
    awakening.state = Owners::KeepDeviceValues(&nPlayData::playAwaken, std::move(answer), *awakening.state);
    RefreshStrength();
}

void EquipAwakenPreset(int preset) {
    awakening.state->usePreset = preset;
    RefreshStrength();
    MarkHoldingsChanged();
}

void LockAwakenSlot(int preset, int slot, bool isLocked) {
    SetPresetSlot(awakening.state->awakenUnlock, preset, slot, !isLocked);
    MarkHoldingsChanged();
}

// Returns the number of levels won in the Trial of Awakening. If the trial's state shows no win, returns how
// many ability slots the player has, because each of the first wins adds one.
int GetAwakenLevel() {
    const auto& trial = dungeons.awakeningTrial.state;
    return trial && trial->lv != 1 ? trial->lv - 1 : awakening.state ? awakening.state->awaken : 0;
}

}  // namespace DataHandler

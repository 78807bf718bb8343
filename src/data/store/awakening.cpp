#include "data/store/awakening.h"

#include "data/store/changes.h"
#include "data/store/rows.h"

namespace DataHandler {

void SaveAwakenPreset() {
    if (AwakenSlot) AwakenSlot->Save();
}

void SetServerAwakenSlot(cAwakenData data, int preset) {
    data.usePreset = preset;
    data.awakenUnlock = AwakenSlot->awakenUnlock;  // the server doesn't know the locks
    AwakenSlot = std::move(data);
}

void btnAwakenPresetSet(int preset, bool save) {
    AwakenSlot->usePreset = preset;
    if (save) SaveAwakenPreset();
}

void AwakenSlotUnlock(int number) {
    Changes::Report(Change::AwakenSlotOpen, number);
}

const dAwakenReward& GetAwakenEffect(int level) {
    return RowOf(AwakenReward, level, "awakening level");
}

}  // namespace DataHandler

#include "data/store/awakening.h"

#include "data/store/changes.h"
#include "data/store/load_rows.h"
#include "data/store/rows.h"
#include "data/store/stat_totals.h"
#include "data/store/weapons.h"

namespace DataHandler {

void LoadAwakenReward(std::vector<dAwakenReward> rows) {
    ReplaceRowsByPlace(AwakenReward, rows);
}

void LoadServerAwakenSlots(cAwakenData data) {
    const cAwakenData local = cAwakenData::Load(data);
    data.usePreset = local.usePreset;
    data.awakenUnlock = local.awakenUnlock;
    AwakenSlot = std::move(data);
    SaveAwakenPreset();
}

void ApplyAwakenPreset(StatTotals& totals, int preset) {
    totals.AwakenReset();
    for (int id : PresetOf(AwakenSlot->extras, preset))
        if (const dExtraAbility* ability = GetExtraAbility(id))
            totals.ChangeAwakenStat(ability->abilityType, ability->abilityValue, false);
}

void StartSetAwakenPreset() {
    ApplyAwakenPreset(StatTotals::Instance, AwakenSlot->usePreset);
    StatTotals::Instance.CalcAllStat();
    SaveAwakenPreset();
}

void SaveAwakenPreset() {
    if (AwakenSlot) AwakenSlot->Save();
}

void SetServerAwakenSlot(cAwakenData data, int preset) {
    data.usePreset = preset;
    data.awakenUnlock = AwakenSlot->awakenUnlock;  // the server doesn't know the locks
    AwakenSlot = std::move(data);
}

void ChooseAwakenPreset(int preset, bool save) {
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

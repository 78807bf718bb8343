/*
 * Keeps the awakening's data and joins the server's values with the two that the device decides:
 * the preset in use and the slot locks. LoadAwakening takes these two from the device's save, and
 * later answers keep those in memory.
 */
#include "data/store/awakening.h"

#include "data/store/changes.h"
#include "data/store/dungeons.h"
#include "data/store/load_rows.h"
#include "data/store/rows.h"
#include "data/store/strength.h"

namespace DataHandler {

void LoadAwakenReward(std::vector<dAwakenReward> rows) {
    ReplaceRowsByPlace(awakening.rewards, rows);
}

void LoadAwakening(cAwakenData data) {
    const cAwakenData local = cAwakenData::Load(data);
    data.usePreset = local.usePreset;
    data.awakenUnlock = local.awakenUnlock;
    awakening.play = std::move(data);
    awakening.play->Save();
}

// Needs a loaded awakening, since it reads both device values from it before replacing it.
void TakeAwakening(cAwakenData answer) {
    answer.usePreset = awakening.play->usePreset;
    answer.awakenUnlock = awakening.play->awakenUnlock;
    awakening.play = std::move(answer);
    RefreshStrength();
}

void ChooseAwakenPreset(int preset) {
    awakening.play->usePreset = preset;
    RefreshStrength();
    awakening.play->Save();
}

void LockAwakenSlot(int preset, int slot, bool locked) {
    // The record stores which slots are unlocked, hence the negation.
    SetPresetSlot(awakening.play->awakenUnlock, preset, slot, !locked);
    awakening.play->Save();
}

// The dungeon's record is younger than the awakening's once a level was won there.
int GetAwakenLevel() {
    const auto& trial = dungeons.awaken.play;
    // The dungeon's lv is one above the level won, so 5 means 4. At 1 nothing was won there, and
    // the awakening's own level counts, or 0 before it is loaded.
    return trial && trial->lv != 1 ? trial->lv - 1 : awakening.play ? awakening.play->awaken : 0;
}

void ReportAwakenSlotOpen(int number) {
    Changes::Report(Change::AwakenSlotOpen, number);
}

const dAwakenReward& GetAwakenEffect(int level) {
    return RowOf(awakening.rewards, level, "awakening level");
}

}  // namespace DataHandler

/*
 * Keeps the switches in memory and in save files. Load fills the array that IsOn reads, and Set
 * changes the array and the file together, so both agree without a further call. Before Load, the
 * defaults of SwitchTable hold.
 */
#include "core/preferences.h"

#include <algorithm>

#include "core/global.h"
#include "engine/base/save_store.h"

// Index uses an id as the position in both SwitchTable and isOn_, so the rows must stand in the
// order of the enum: the last id is 6, and 6 + 1 = 7 rows.
static_assert(std::ranges::is_sorted(SwitchTable, {}, &SwitchRow::id) &&
              size_t(SwitchTable.back().id) + 1 == SwitchTable.size());

// The player allows notifications beside the terms of each server.
static const char* FileOf(Switch id) {
    return id == Switch::Notifications || id == Switch::NightNotifications ? "" : Global::DeviceFile;
}

void Preferences::Load() {
    for (const SwitchRow& row : SwitchTable)
        isOn_[Index(row.id)] = Saves().Load(row.saveKey, row.isOnByDefault, FileOf(row.id));
}

void Preferences::Set(Switch id, bool on) {
    isOn_[Index(id)] = on;
    Saves().Save(SwitchTable[Index(id)].saveKey, on, FileOf(id));
}

#include "core/preferences.h"

#include <algorithm>

#include "engine/base/save_store.h"

static_assert(std::ranges::is_sorted(SwitchTable, {}, &SwitchRow::id) &&
              size_t(SwitchTable.back().id) + 1 == SwitchTable.size());

void Preferences::Load() {
    for (const SwitchRow& row : SwitchTable)
        isOn_[Index(row.id)] = Saves().Load(row.saveKey, row.isOnByDefault);
}

void Preferences::Set(Switch id, bool on) {
    isOn_[Index(id)] = on;
    Saves().Save(SwitchTable[Index(id)].saveKey, on);
}

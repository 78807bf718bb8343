#include "core/preferences.h"

#include <algorithm>

#include "engine/base/save_store.h"

static_assert(std::ranges::is_sorted(SwitchTable, {}, &SwitchRow::id) &&
              size_t(SwitchTable.back().id) + 1 == SwitchTable.size());

void Preferences::Load() {
    for (const SwitchRow& row : SwitchTable) on_[Place(row.id)] = Saves().Load(row.saveKey, row.onAtFirst);
}

void Preferences::Set(Switch id, bool on) {
    on_[Place(id)] = on;
    Saves().Save(SwitchTable[Place(id)].saveKey, on);
}

#include "core/preferences.h"

#include <algorithm>

#include "engine/base/save_store.h"

static_assert(std::ranges::is_sorted(SwitchTable, {}, &SwitchRow::id) &&
              size_t(SwitchTable.back().id) + 1 == SwitchTable.size());

void Preferences::Load() {
    for (const SwitchRow& row : SwitchTable)
        turned_[Place(row.id)] = Saves().Load(row.saveKey, row.onAtFirst) != row.onAtFirst;
}

void Preferences::Set(Switch id, bool on) {
    const SwitchRow& row = SwitchTable[Place(id)];
    turned_[Place(id)] = on != row.onAtFirst;
    Saves().Save(row.saveKey, on);
}

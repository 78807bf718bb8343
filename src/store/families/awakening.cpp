#include "store/families/awakening.h"

#include <algorithm>

#include "data/rules/owners.h"
#include "store/changes.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/weapons.h"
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

void LockAwakenSlot(int preset, int slot, bool locked) {
    SetPresetSlot(awakening.play->awakenUnlock, preset, slot, !locked);
    NoteChange();
}

// The dungeon's record is younger than the awakening's once a level was won there.
int GetAwakenLevel() {
    const auto& trial = dungeons.awaken.play;
    return trial && trial->lv != 1 ? trial->lv - 1 : awakening.play ? awakening.play->awaken : 0;
}

// Kept abilities make the roll dearer.
bool CanFillAwakenSlot() {
    const auto set = size_t(awakening.play->usePreset);
    const auto& abilities = awakening.play->extras.at(set);
    const size_t open = std::min(size_t(awakening.play->awaken), abilities.size());
    int empty = 0, kept = 0;
    for (size_t slot = 0; slot < open; ++slot) {
        const bool filled = GetExtraAbility(abilities[slot]);
        empty += !filled;
        kept += filled && !awakening.play->awakenUnlock.at(set).at(slot);
    }
    return empty > 0 &&
           GetGoodsCount(GoodsType::Currency, Currency::Dice) >= (1 + kept) * Const->awakenChangeStonePrice;
}

int GetRareAwakenSlot() {
    constexpr int rare = 6;
    const auto set = size_t(awakening.play->usePreset);
    const auto& abilities = awakening.play->extras.at(set);
    for (size_t slot = 0; slot < abilities.size(); ++slot) {
        const dExtraAbility* ability = GetExtraAbility(abilities[slot]);
        if (ability && ability->rarity >= rare && awakening.play->awakenUnlock.at(set).at(slot))
            return int(slot);
    }
    return -1;
}

}  // namespace DataHandler

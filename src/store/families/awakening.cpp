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

bool CanFillAwakenSlot() {
    const auto& abilities = awakening.play->extras.at(size_t(awakening.play->usePreset));
    const auto open =
        abilities.begin() + std::min<std::ptrdiff_t>(awakening.play->awaken, std::ssize(abilities));
    return GetGoodsCount(GoodsType::Currency, Currency::Dice) >= Const->awakenChangeStonePrice &&
           std::any_of(abilities.begin(), open, [](int id) { return !GetExtraAbility(id); });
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

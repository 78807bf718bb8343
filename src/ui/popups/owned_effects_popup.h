#pragma once

#include <string>

#include "data/records/effects.h"
#include "engine/base/ordered_map.h"
#include "ui/goods/effect_rows.h"
#include "ui/popups/game_popup.h"

class ScrollView;

// Shows the sums of the effects of all weapons, pets or other goods that the player owns.
class OwnedEffectsPopup : public GamePopup {
public:
    static void Open(std::string title, const OrderedMap<eEffectType, int64_t>& effects);

    void Bind(Binder& bind) override;

private:
    ScrollView* list_ = nullptr;
    Object* emptyNote_ = nullptr;  // Says that there are no effects.
    EffectRows rows_{"OwnedEffectRow"};
};

#pragma once

#include "ui/goods/effect_rows.h"
#include "ui/popups/game_popup.h"

class ScrollView;

// How likely each rarity of an extra effect is, and what every effect is worth in each of them.
class RarityRatePopup : public GamePopup {
public:
    void Bind(Binder& bind) override;
    void OpenPopupRarityRate();

private:
    std::vector<Label*> rates_;
    ScrollView* svOption = nullptr;
    EffectRows rows_{"RowRarityRate"};
};

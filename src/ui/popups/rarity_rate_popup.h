#pragma once

#include "ui/goods/effect_rows.h"
#include "ui/popups/game_popup.h"

class ScrollView;

// How likely each rarity of an extra effect is, and what every effect is worth in each of them.
class RarityRatePopup : public GamePopup {
public:
    static void Open();

    void Bind(Binder& bind) override;

private:
    void ShowRates();
    void ShowValues();

    std::vector<Label*> rates_;
    ScrollView* list_ = nullptr;
    EffectRows rows_{"RarityRateRow"};
};

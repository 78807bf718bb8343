#pragma once

#include "ui/goods/effect_rows.h"
#include "ui/popups/game_popup.h"

class ScrollView;

// Shows the probability of each rarity of an extra ability, and each ability's value in each rarity.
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

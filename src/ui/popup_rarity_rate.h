#pragma once

#include "ui/effect_rows.h"
#include "ui/qz_popup.h"

class ScrollView;

// How likely each rarity of an extra effect is, and what every effect is worth in each of them.
class PopupRarityRate : public QZPopup {
public:
    void Bind(Binder& bind) override;
    void OpenPopupRarityRate();

private:
    std::vector<Label*> rates_;
    ScrollView* svOption = nullptr;
    EffectRows rows_{"RowRarityRate"};
};

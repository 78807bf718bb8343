#pragma once

#include "growth/bag/armor_panel.h"
#include "growth/bag/items_panel.h"
#include "growth/bag/weapons_panel.h"
#include "ui/plan/tab_panel_screen.h"

// The bag, with a tab each for weapons, armor and boxes. A jump selects the tab, and can also select a part
// of armor, such as caps.
class BagScreen : public TabPanelScreen {
public:
    void Bind(Binder& bind) override;
    void EverySecond() override;

private:
    void Closed() override;
    void TabEntered() override;
    int InnerViewCode() const override { return weapons_.Abilities().InnerViewCode(); }
    void CloseInnerView() override { weapons_.Abilities().CloseAutoReroll(); }

    WeaponsPanel weapons_{*this};
    ArmorPanel armor_{*this};
    ItemsPanel items_{*this};
    Vec2 fullHeroSize_;  // The hero is smaller between the slots for armor.
};

#pragma once

#include <array>

#include "growth/bag/armor_panel.h"
#include "growth/bag/items_panel.h"
#include "growth/bag/weapons_panel.h"
#include "ui/plan/plan_screen.h"

// Weapons, armour and boxes, a panel for each. A jump chooses the tab, and of armour the part.
class BagScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void EverySecond() override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override { shown_->Draw(); }
    bool TabBadge(int tab) const override { return panels_.at(static_cast<size_t>(tab))->Badge(); }
    int InnerView() const override { return weapons_.Abilities().InnerView(); }
    void CloseInnerView() override { weapons_.Abilities().Leave(); }

    WeaponsPanel weapons_{*this, busy};
    ArmorPanel armor_{*this, busy};
    ItemsPanel items_{*this, busy};
    const std::array<TabPanel*, 3> panels_{&weapons_, &armor_, &items_};
    TabPanel* shown_ = nullptr;  // while it is open
    Vec2 heroSize_;
    eMoveType jump_ = eMoveType::None;  // while it opens
};

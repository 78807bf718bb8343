#pragma once

#include "growth/bag/weapon_abilities.h"
#include "growth/bag/weapon_forge.h"
#include "growth/kit/level_up_batcher.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class DetailPane;
class GaugeTile;
class SelectableList;
class Tabs;
struct dGear;

// The tab for weapons: a list of all weapons of the game, owned or not, and the details and actions of the
// selected one.
class WeaponsPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    bool HasBadge() const override;

    WeaponAbilities& Abilities() { return abilities_; }
    const WeaponAbilities& Abilities() const { return abilities_; }

private:
    bool IsBusy() const override { return TabPanel::IsBusy() || abilities_.IsRolling(); }
    const dGear& Selected() const;
    void Select(int id);
    void DrawTile(GaugeTile& tile, const dGear& weapon) const;
    void DrawEffects(const dGear& weapon);
    void DrawButtons(const dGear& weapon);
    Routine Equip();
    void Enhance();

    WeaponAbilities abilities_;
    WeaponForge forge_{screen_};
    LevelUpBatcher levelUpBatcher_{screen_};
    SelectableList* list_ = nullptr;
    DetailPane* detail_ = nullptr;
    Tabs* detailTabs_ = nullptr;
    Object *effects_ = nullptr, *oddsButton_ = nullptr;
    Vec2 effectsSizeWithoutTabs_;
    CostButton *equip_ = nullptr, *enhance_ = nullptr, *combine_ = nullptr, *awaken_ = nullptr,
               *combineAll_ = nullptr;
    int selectedId_ = 1;  // Ids begin at 1, the list's indexes at 0.
};

#pragma once

#include <vector>

#include "growth/bag/weapon_abilities.h"
#include "growth/bag/weapon_forge.h"
#include "growth/kit/held_level_up.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Detail;
class GaugeTile;
class PowerPlate;
class Shelf;
class Tabs;
struct dGear;

// The tab for weapons: a list of all that the game has, owned or not, and the details and actions of the
// selected one.
class WeaponsPanel : public TabPanel {
public:
    using TabPanel::TabPanel;
    ~WeaponsPanel() override { StopAllRoutines(); }

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    bool Badge() const override;

    WeaponAbilities& Abilities() { return abilities_; }
    const WeaponAbilities& Abilities() const { return abilities_; }

private:
    bool Busy() const override { return TabPanel::Busy() || abilities_.Rolling(); }
    const dGear& Chosen() const;
    void Choose(int id);
    void DrawTile(GaugeTile& tile, const dGear& weapon) const;
    void DrawEffects(const dGear& weapon);
    void ArrangeButtons(const dGear& weapon);
    void OfferButtons(const dGear& weapon);
    Routine Equip();
    void Enhance(const CostButton& button);

    WeaponAbilities abilities_;
    WeaponForge forge_{screen_};
    HeldLevelUp levelUp_{screen_};
    Shelf* shelf_ = nullptr;
    Detail* detail_ = nullptr;
    PowerPlate* damage_ = nullptr;
    Tabs* views_ = nullptr;
    Object* odds_ = nullptr;
    CostButton *equip_ = nullptr, *equipAside_ = nullptr, *enhance_ = nullptr, *enhanceAside_ = nullptr,
               *combine_ = nullptr, *awaken_ = nullptr, *combineAll_ = nullptr;
    int chosen_ = 1;  // Ids begin at 1, the list's indexes at 0.
};

#pragma once

#include <bitset>

#include "data/rules/bag_rules.h"
#include "growth/kit/reroller.h"

class Binder;
class RerollPanel;

// The extra abilities of the selected weapon, and their reroll. The player can choose slots that a reroll
// keeps. This choice isn't saved, and ends when another weapon is selected.
class WeaponAbilities {
public:
    WeaponAbilities();

    void Bind(Binder& bind);
    void SetWeapon(int id);
    void Draw();
    void CloseAutoReroll();

    bool IsRolling() const { return reroller_.IsRolling(); }
    // Returns the code of the view that the back key closes first, or 0.
    int InnerViewCode() const;

private:
    std::vector<Reroller::Slot> Slots() const;

    int weaponId_ = 0;  // 0 until the first call of SetWeapon.
    std::bitset<BagRules::AbilitySlots> keptSlots_;
    Reroller reroller_;
    RerollPanel* panel_ = nullptr;
};

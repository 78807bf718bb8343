#pragma once

#include <bitset>

#include "data/rules/bag_rules.h"
#include "growth/kit/reroller.h"

class Binder;
class RerollPanel;

// The bonus abilities of the chosen weapon and their reroll. What is kept is known to the screen alone, and
// forgotten with the next weapon.
class WeaponAbilities {
public:
    WeaponAbilities();

    void Bind(Binder& bind);
    void Show(int weapon);
    void Draw();
    void Leave();  // ends an automatic run, or the choice of wishes

    bool Rolling() const { return reroller_.Rolling(); }
    int InnerView() const;  // the back key's code of what Leave would end

private:
    std::vector<Reroller::Slot> Slots() const;

    int weapon_ = 0;
    std::bitset<BagRules::AbilitySlots> kept_;
    Reroller reroller_;
    RerollPanel* panel_ = nullptr;
};

#pragma once

#include <vector>

#include "engine/scene/object.h"

class CostButton;
class RecyclingView;
class Reroller;
class Tabs;

// Shows a Reroller: a row for each ability, which a tap keeps; "Reroll" and "Auto reroll"; and for the latter
// the wished abilities as switches, in the template "WishPane" that set.wishes names and that lies over the
// shelf. Its screen calls Draw when the abilities change. Whatever hides the panel, be it another tab, view
// or screen, ends an automatic run and the choice of wishes.
class RerollPanel : public Component {
public:
    void Attach(Reroller& reroller);
    void Draw();

    bool Automatic() const;  // wishes are being chosen, or a run goes on: what the back key ends first
    void Leave();

    void Bind(Binder& bind) override;
    void Hidden() override { Leave(); }

private:
    void DrawWish(Object& row, int n);
    void DrawAbility(Object& row, int n);
    void OpenWishes();

    Reroller* reroller_ = nullptr;
    RecyclingView *abilities_ = nullptr, *switches_ = nullptr;
    Object* wishes_ = nullptr;
    Tabs* rarity_ = nullptr;
    CostButton *automatic_ = nullptr, *roll_ = nullptr, *cancel_ = nullptr, *start_ = nullptr,
               *stop_ = nullptr;
};

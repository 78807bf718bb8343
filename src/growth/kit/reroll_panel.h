#pragma once

#include "engine/scene/object.h"

class CostButton;
class RecyclingView;
class Reroller;
class Tabs;

// Shows a Reroller: a row for each ability, which a tap protects from the reroll, and the buttons "Reroll"
// and "Auto reroll". The latter first opens a pane on the left of the sheet, in which the player chooses the
// abilities that he wants. The attribute set.wishes names that pane, which uses the template "WishPane". The
// screen calls Draw when the abilities change. Hiding the panel closes the pane and stops an automatic
// reroll.
class RerollPanel : public Component {
public:
    void Attach(Reroller& reroller);  // Call it before Draw; a repeated call does nothing.
    void Draw();

    // Returns whether the pane is open or an automatic reroll runs. The back key ends these before it closes
    // the screen.
    bool IsAutoRerollOpen() const;
    void CloseAutoReroll();

    void Bind(Binder& bind) override;
    void Hidden() override { CloseAutoReroll(); }

private:
    void DrawWishSwitch(Object& row, int index);
    void DrawAbility(Object& row, int index);
    void OpenAutoReroll();

    Reroller* reroller_ = nullptr;
    RecyclingView *abilities_ = nullptr, *wishSwitches_ = nullptr;
    Object *autoRerollPane_ = nullptr, *progressNote_ = nullptr;
    Tabs* minRarityTabs_ = nullptr;
    CostButton *autoReroll_ = nullptr, *reroll_ = nullptr, *cancel_ = nullptr, *start_ = nullptr,
               *stop_ = nullptr;
};

#pragma once

#include "store/families/presets.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Label;
class SetRows;

// Edits the six loadouts. Two screens use it: "Presets" equips the selected loadout; "BattlePresets"
// (set.enters) passes its sets to the screen of a battle, which equips them with a PresetSession:
//
//     Screens::Open("BattlePresets", {.number = lastLoadout, .onSetsChosen = [](int loadout, auto& sets) { …
//     }});
//
// The jump HordeNight covers the skills, because a night has its own.
class FullSetsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockedText(const Opening&) const override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    bool ConfirmClose() override;
    void TabEntered() override;
    void Draw() override;

    SetChoice Offered() const;  // The sets before the player's changes.
    bool Changed() const;
    // Returns true if nothing has changed. Otherwise it asks the player, and calls `onDropped` if he agrees.
    bool ConfirmDroppingChanges(std::function<void()> onDropped);
    void DrawTabs();
    Routine Confirm();
    Routine Save();
    void AskName();
    Routine Rename(std::string typedName);

    SetRows* rows_ = nullptr;
    Label* name_ = nullptr;
    CostButton *save_ = nullptr, *confirm_ = nullptr;
    bool enters_ = false;
    Opening asking_;  // Empty once its callback was called.
};

#pragma once

#include "store/families/presets.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Label;
class SetRows;

// The six full sets: what each holds, its name, and putting it on. It stands twice in the game: as "Presets"
// it applies the shown one; as "BattlePresets" (set.enters) it hands the shown sets to a battle's screen:
//
//     Screens::Open("BattlePresets", {.number = lastFullSet, .setsChosen = [](int fullSet, auto& sets) { …
//     }});
//
// Chooses a full set. The jump HordeNight covers the skills. The battle's screen puts the sets on with a
// PresetSession.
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

    SetChoice Offered() const;  // what the shown full set begins with
    bool Changed() const;
    bool ConfirmDroppingChanges(std::function<void()> dropped);  // asks where there are any
    void DrawTabs();
    Routine Confirm();
    Routine Save();
    void AskName();
    Routine Rename(std::string typed);

    SetRows* rows_ = nullptr;
    Label* name_ = nullptr;
    CostButton *save_ = nullptr, *confirm_ = nullptr;
    bool enters_ = false;
    Opening asking_;  // until it is answered
};

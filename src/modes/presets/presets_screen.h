#pragma once

#include "ui/plan/plan_screen.h"

class CostButton;
class Label;
class LoadoutRows;
class PowerPlate;

// Edits the six loadouts. Two screens use it: "Presets" equips the selected loadout; "BattlePresets"
// (with set.enters="true") passes its sets to the screen of a battle, which equips them with a PresetSession:
//
//     Screens::Open("BattlePresets", {.number = loadout, .onSetsSelected = startBattle});
//
// With the jump HordeNight, a notice hides the skills, because the hero gets his skills from the night's
// cards.
class PresetsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments&) const override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    bool ConfirmClose() override;
    void TabEntered() override;
    void Draw() override;

    bool HasChanges() const;  // Returns whether other sets are shown than the loadout has.
    // Returns true if nothing has changed. Otherwise it asks the player, and calls `onDropped` if he agrees.
    bool ConfirmDroppingChanges(std::function<void()> onDropped);
    void DrawTabs();
    void Confirm();
    Routine Save();
    void OpenRenamePopup();
    Routine Rename(std::string typedName);

    LoadoutRows* rows_ = nullptr;
    Label* name_ = nullptr;
    PowerPlate* power_ = nullptr;
    CostButton *save_ = nullptr, *confirm_ = nullptr;
    bool isForBattle_ = false;
    ScreenArguments arguments_;  // Empty after one of its callbacks was called.
};

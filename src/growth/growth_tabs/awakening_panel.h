#pragma once

#include "growth/growth_tabs/trial_list.h"
#include "growth/kit/reroller.h"
#include "ui/plan/tab_panel.h"

class RerollPanel;
class SetPicker;
class TotalStrip;

// The tab for awakening: the levels of its trial, and the abilities in the slots that these unlock. There are
// three sets of abilities, and the hero uses the one that is shown.
class AwakeningPanel : public TabPanel {
public:
    AwakeningPanel(PlanScreen& screen);

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override { CloseAutoReroll(); }

    bool IsAutoRerollOpen() const;
    void CloseAutoReroll();

private:
    bool IsBusy() const override { return TabPanel::IsBusy() || reroller_.IsRolling(); }
    void UseSet(int set);
    Routine UnlockSlots();  // Unlocks the slots of all levels that were won.

    Reroller reroller_;
    TrialList trials_{eBattleType::AwakenDungeon};
    RerollPanel* rerollPanel_ = nullptr;
    SetPicker* setPicker_ = nullptr;
    TotalStrip* total_ = nullptr;
};

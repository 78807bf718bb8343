#pragma once

#include "growth/hub/trial_shelf.h"
#include "growth/kit/reroller.h"
#include "ui/plan/tab_panel.h"

class RerollPanel;
class SetPicker;
class TotalStrip;

// The awakening's trial, and the abilities in the slots that it opens: three sets, of which the one that is
// shown is the one that counts.
class AwakeningPanel : public TabPanel {
public:
    AwakeningPanel(PlanScreen& screen);

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;        // ends an automatic run, or the choice of wishes
    bool Badge() const override;  // the first trial waits, or a slot is empty and its roll can be paid

    bool Automatic() const;  // there is something for Leave to end

private:
    bool Busy() const override { return TabPanel::Busy() || reroller_.Rolling(); }
    void Wear(int set);
    Routine OpenSlots();  // those of won trials that are still closed

    Reroller reroller_;
    TrialShelf trials_{eBattleType::AwakenDungeon};
    RerollPanel* abilities_ = nullptr;
    SetPicker* sets_ = nullptr;
    TotalStrip* total_ = nullptr;
    bool attached_ = false;
};

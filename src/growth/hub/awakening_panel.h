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
    AwakeningPanel(PlanScreen& screen, int& busy);

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;        // ends an automatic run, or the choice of wishes
    bool Badge() const override;  // the first trial waits, or a slot is empty and its roll can be paid

    bool Automatic() const;  // there is something for Leave to end

private:
    bool Busy() const override { return busy_ > 0 || rolls_ > 0 || reroller_.Running(); }
    void Wear(int set);

    int rolls_ = 0;  // on their way; not the screen's count, so that a run can be left at any moment
    Reroller reroller_;
    TrialShelf trials_{eBattleType::AwakenDungeon};
    RerollPanel* abilities_ = nullptr;
    SetPicker* sets_ = nullptr;
    TotalStrip* total_ = nullptr;
    bool attached_ = false;
};

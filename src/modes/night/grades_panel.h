#pragma once

#include "ui/plan/tab_panel.h"

class Label;
class RecyclingView;

// What each grade of a night takes and pays.
class GradesPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return false; }

private:
    RecyclingView* grades_ = nullptr;
    Label *bestGrade_ = nullptr, *mostKills_ = nullptr;
};

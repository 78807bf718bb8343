#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class Label;
class Object;
class RecyclingView;

// Lists the grades with the kills that they need and the coins that they pay.
class GradesPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return false; }

private:
    static void DrawRow(Object& row, int n);

    RecyclingView* grades_ = nullptr;
    Label *bestGrade_ = nullptr, *mostKills_ = nullptr;
};

#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class Label;
class Object;
class RecyclingView;

// Lists the grades of a night, each with the kills that reach it and the coins that it brings.
class NightGradesPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;

private:
    static void DrawRow(Object& row, int index);

    RecyclingView* gradeList_ = nullptr;
    Label *bestGrade_ = nullptr, *bestKills_ = nullptr;
};

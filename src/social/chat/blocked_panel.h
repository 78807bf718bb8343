#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class Label;
class Object;
class RecyclingView;

// The players whose messages are hidden, each with a button that shows them again.
class BlockedPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return false; }

private:
    void DrawRow(Object& row, int n);
    void Unblock(int n);

    RecyclingView* list_ = nullptr;
    Object* empty_ = nullptr;
    Label* limit_ = nullptr;
};

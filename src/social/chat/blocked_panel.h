#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class Label;
class Object;
class RecyclingView;

// The list of blocked players, each with a button to unblock him.
class BlockedPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;

private:
    void DrawRow(Object& row, int index);
    void Unblock(int index);

    RecyclingView* list_ = nullptr;
    Object* emptyNote_ = nullptr;
    Label* limitText_ = nullptr;
};

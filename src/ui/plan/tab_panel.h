#pragma once

#include <functional>
#include <string_view>

#include "engine/base/routine.h"

class Binder;
class PlanScreen;
enum class eMoveType;

// One tab of a TabPanelScreen. It binds and draws the tab's part of the screen file. The screen owns the
// panel, and stops its routines before both are deleted.
class TabPanel : public RoutineHost {
public:
    explicit TabPanel(PlanScreen& screen);

    virtual void Bind(Binder& bind) = 0;
    // Called when the tab is selected, also when the screen opens on it. `jump` is None unless a jump has
    // just opened the screen.
    virtual void Enter(eMoveType /*jump*/) {}
    virtual void Draw() = 0;
    // Called when another tab is selected or the screen closes. Mark new things as seen here.
    virtual void Leave() {}
    virtual void ScreenClosed() {}
    virtual bool HasBadge() const { return false; }

protected:
    virtual bool IsBusy() const;
    // Adds a button handler that plays the button's sound, calls `action` and redraws the screen. It does
    // nothing while the screen is busy.
    void BindTap(Binder& bind, std::string_view name, std::function<void()> action);

    PlanScreen& screen_;
};

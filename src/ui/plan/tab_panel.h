#pragma once

#include <functional>
#include <string_view>

#include "engine/base/routine.h"

class Binder;
class PlanScreen;
enum class eMoveType;

// The code of one tab: it binds and draws the tab's parts of the screen's file.
class TabPanel : public RoutineHost {
public:
    explicit TabPanel(PlanScreen& screen) : screen_(screen) {}

    virtual void Bind(Binder& bind) = 0;
    virtual void Enter(eMoveType jump) = 0;
    virtual void Draw() = 0;
    virtual void Leave() = 0;  // another tab is chosen or the screen closes: mark new things as seen
    virtual void ScreenClosed() {}
    virtual bool Badge() const = 0;

protected:
    virtual bool Busy() const;
    // Adds a button handler that plays the sound, calls `action` and redraws the screen. It does nothing
    // while the screen is busy.
    void OnTap(Binder& bind, std::string_view name, std::function<void()> action);

    PlanScreen& screen_;
};

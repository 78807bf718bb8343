#pragma once

#include <functional>
#include <string_view>

#include "engine/base/routine.h"

class Binder;
class PlanScreen;
enum class eMoveType;

// One tab of a screen, with what it has on the sheet and on the stage. It binds to the screen's file.
class TabPanel : public RoutineHost {
public:
    explicit TabPanel(PlanScreen& screen) : screen_(screen) {}

    virtual void Bind(Binder& bind) = 0;
    virtual void Enter(eMoveType jump) = 0;
    virtual void Draw() = 0;
    virtual void Leave() = 0;  // for another tab, or as the screen closes: what was new has been seen
    virtual void ScreenClosed() {}
    virtual bool Badge() const = 0;

protected:
    virtual bool Busy() const;
    // A button's handler: refused while busy; else it sounds, acts and draws the screen anew.
    void OnTap(Binder& bind, std::string_view name, std::function<void()> action);

    PlanScreen& screen_;
};

#pragma once

#include <functional>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

class Label;

// Shows the remaining time until something ends, beside a clock that shakes now and then. It hides itself if
// the end is in 2099 or later, which means never.
class Countdown : public Component {
public:
    std::function<void()> onEnd;  // Called once if the end comes while the countdown is shown.

    void Show(DateTime end);

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override;

private:
    Routine Run();
    void Draw();

    Label* time_ = nullptr;
    Object* clock_ = nullptr;
    DateTime end_;
    Routine routine_;
};

#pragma once

#include <functional>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

class Label;

// The time that is left until something ends, beside a clock that shakes now and then. It hides itself where
// the end lies in 2099 or later, which stands for never.
class Countdown : public Component {
public:
    std::function<void()> onEnd;  // once, when the time comes while it is shown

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
    Routine running_;
};

#pragma once

#include <functional>

#include "engine/scene/component.h"

class Countdown;

// Tells on the stage when the raids' season ends. In the hours after it, that the results are being counted.
class SeasonPlate : public Component {
public:
    std::function<void()> onTurn;  // a season has ended or begun while the plate is shown

    static bool Counting();

    void Bind(Binder& bind) override;
    void Shown() override;

private:
    Routine Follow();

    Countdown* ends_ = nullptr;
    Object* counting_ = nullptr;
};

#pragma once

#include <functional>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

class Countdown;

// Tells when the week's season ends and, in the hours after it, that its results are being counted.
class SeasonPlate : public Component {
public:
    std::function<void()> onTurn;  // a season has ended or begun while the plate is shown

    static bool Counting();      // the season has ended, and the next one hasn't begun
    static DateTime NextTurn();  // when the season ends, or the next one begins

    void Bind(Binder& bind) override;
    void Shown() override;

private:
    Routine Follow();

    Countdown* ends_ = nullptr;
    Object* counting_ = nullptr;
};

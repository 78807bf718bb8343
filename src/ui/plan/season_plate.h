#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

class Countdown;
class Label;

// Tells when the week's season ends, for some minutes after it that its results are being counted, and then
// when the next one begins.
class SeasonPlate : public Component {
public:
    static bool Pausing();       // the season has ended, and the next one hasn't begun
    static DateTime NextTurn();  // when the season ends, its results are there or the next one begins

    void Bind(Binder& bind) override;
    void Shown() override;

private:
    Routine Follow();

    Countdown* clock_ = nullptr;
    Label* caption_ = nullptr;
    Object* counting_ = nullptr;
};

#pragma once

#include <functional>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

class Countdown;
class Label;

// Shows when the weekly season of the arcade and the guilds' raids ends. After its end it says for some
// minutes that the results are being counted, and then shows when the next season begins.
class SeasonPlate : public Component {
public:
    // Called while the plate is shown, at each time that NextChange returns.
    std::function<void()> onChange;

    static bool IsBetweenSeasons();  // The season has ended, and the next one hasn't begun.
    // Returns the time of the next change: this season's end, its results, or the start of the next season.
    static DateTime NextChange();

    void Bind(Binder& bind) override;
    void Shown() override;

private:
    Routine KeepUpdated();

    Countdown* countdown_ = nullptr;
    Label* caption_ = nullptr;
    Object* countingNote_ = nullptr;
};

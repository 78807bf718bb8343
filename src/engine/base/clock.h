#pragma once

#include "engine/base/date_time.h"

// The device's clock. Tests and the windowless client put their own time in its place.
// Reading is safe from every thread: the local server runs in threads of its own.
class Clock {
public:
    static DateTime UtcNow();
    // What UtcNow told at the start, carried on by a clock that nobody can set and that counts sleep too.
    static DateTime Steady();
    static TimeSpan LocalOffset(DateTime utc);  // local time minus UTC, which changes with the season

    // From here on the clock stands at `now` and moves by Advance alone.
    static void UseVirtual(DateTime now, TimeSpan localOffset = {});
    static void Advance(double seconds);    // does nothing on the device's clock
    static void Misadjust(double seconds);  // the virtual UtcNow is that far ahead of Steady
    static void UseDevice();
    static bool IsVirtual();
};

#pragma once

#include "engine/base/date_time.h"

// The device's clock. Tests and the windowless client put their own time in its place.
// Reading is safe from every thread: the local server runs in threads of its own.
class Clock {
public:
    static DateTime UtcNow();
    static TimeSpan LocalOffset();  // local time minus UTC

    // From here on the clock stands at `now` and moves by Advance alone.
    static void UseVirtual(DateTime now, TimeSpan localOffset = {});
    static void Advance(double seconds);  // does nothing on the device's clock
    static void UseDevice();
    static bool IsVirtual();
};

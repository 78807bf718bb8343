#pragma once

#include "engine/base/date_time.h"

// The device's clock. Tests and the windowless client replace it by a virtual one. It can be read from every
// thread, since the local server runs in threads of its own.
class Clock {
public:
    static DateTime UtcNow();
    // Returns the time of the first call plus the time since then. It never jumps when the device's clock is
    // set, and it includes the time in which the device sleeps.
    static DateTime SteadyNow();
    static TimeSpan LocalOffset(DateTime utc);  // Local time minus UTC; summer time changes it.

    // Sets the clock to `now`. From then on only Advance moves it.
    static void UseVirtual(DateTime now, TimeSpan localOffset = {});
    static void Advance(double seconds);          // Does nothing on the device's clock.
    static void SetVirtualError(double seconds);  // Sets how far the virtual UtcNow is ahead of SteadyNow.
    static void UseDeviceClock();
    static bool IsVirtual();
};

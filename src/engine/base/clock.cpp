/*
 * Reads the time either from the system or from virtual counters, and isVirtual decides which on
 * each call. Both kinds count ticks from the start of year 1, as DateTime does. UseVirtual sets
 * the counters, and Advance then moves them.
 */
#include "engine/base/clock.h"

#include <atomic>
#include <chrono>
#include <cmath>
#include <ctime>

namespace {

constexpr int64_t UnixEpochTicks = 621355968000000000;

std::atomic<bool> isVirtual = false;
std::atomic<int64_t> virtualTicks = 0, virtualLocalOffset = 0, virtualError = 0;
// Only UseVirtual and Advance touch this, so unlike the values above it isn't atomic.
double fractionalTick = 0;  // Fraction of a tick, carried over to the next Advance.

int64_t TicksSinceBoot() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return time.tv_sec * TimeSpan::TicksPerSecond + time.tv_nsec / (1'000'000'000 / TimeSpan::TicksPerSecond);
}

}  // namespace

DateTime Clock::UtcNow() {
    if (isVirtual) return DateTime(virtualTicks + virtualError);
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    const auto since1970 = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(UnixEpochTicks + std::chrono::duration_cast<Ticks>(since1970).count());
}

DateTime Clock::SteadyNow() {
    if (isVirtual) return DateTime(virtualTicks);
    // Fixed at the first call on the device's clock. Later changes to the system time therefore
    // don't reach the result.
    static const int64_t boot = UtcNow().Ticks() - TicksSinceBoot();
    return DateTime(boot + TicksSinceBoot());
}

TimeSpan Clock::LocalOffset(DateTime utc) {
    if (isVirtual) return {virtualLocalOffset};
    const std::time_t unixSeconds = (utc.Ticks() - UnixEpochTicks) / TimeSpan::TicksPerSecond;
    std::tm local{};
    localtime_r(&unixSeconds, &local);
    return {local.tm_gmtoff * TimeSpan::TicksPerSecond};
}

void Clock::UseVirtual(DateTime now, TimeSpan localOffset) {
    virtualTicks = now.Ticks();
    virtualLocalOffset = localOffset.ticks;
    virtualError = 0;
    fractionalTick = 0;
    // Comes last, so that a thread which sees the switch to virtual time also finds the new
    // values.
    isVirtual = true;
}

void Clock::Advance(double seconds) {
    if (!isVirtual) return;
    const double ticks = seconds * TimeSpan::TicksPerSecond + fractionalTick;
    // A step of 1/60 s is 166666.67 ticks: 166666 are added and 0.67 is carried over. Without the
    // carry, 60 steps would lose about 40 ticks.
    const double wholeTicks = std::floor(ticks);
    fractionalTick = ticks - wholeTicks;
    virtualTicks += int64_t(wholeTicks);
}

void Clock::SetVirtualError(double seconds) {
    virtualError = TimeSpan::Seconds(seconds).ticks;
}

void Clock::UseDeviceClock() {
    isVirtual = false;
}
bool Clock::IsVirtual() {
    return isVirtual;
}

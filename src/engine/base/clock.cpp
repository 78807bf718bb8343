#include "engine/base/clock.h"

#include <atomic>
#include <chrono>
#include <cmath>
#include <ctime>

namespace {

constexpr int64_t Year1970 = 621355968000000000;

std::atomic<bool> isVirtual = false;
std::atomic<int64_t> virtualTicks = 0, virtualOffset = 0, virtualError = 0;
double rest = 0;  // Fraction of a tick, carried over to the next Advance.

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
    return DateTime(Year1970 + std::chrono::duration_cast<Ticks>(since1970).count());
}

DateTime Clock::Steady() {
    if (isVirtual) return DateTime(virtualTicks);
    static const int64_t boot = UtcNow().Ticks() - TicksSinceBoot();
    return DateTime(boot + TicksSinceBoot());
}

TimeSpan Clock::LocalOffset(DateTime utc) {
    if (isVirtual) return {virtualOffset};
    const std::time_t unixSeconds = (utc.Ticks() - Year1970) / TimeSpan::TicksPerSecond;
    std::tm local{};
    localtime_r(&unixSeconds, &local);
    return {local.tm_gmtoff * TimeSpan::TicksPerSecond};
}

void Clock::UseVirtual(DateTime now, TimeSpan localOffset) {
    virtualTicks = now.Ticks();
    virtualOffset = localOffset.ticks;
    virtualError = 0;
    rest = 0;
    isVirtual = true;
}

void Clock::Advance(double seconds) {
    if (!isVirtual) return;
    const double ticks = seconds * TimeSpan::TicksPerSecond + rest;
    const double wholeTicks = std::floor(ticks);
    rest = ticks - wholeTicks;
    virtualTicks += int64_t(wholeTicks);
}

void Clock::Misadjust(double seconds) {
    virtualError = TimeSpan::Seconds(seconds).ticks;
}

void Clock::UseDevice() {
    isVirtual = false;
}
bool Clock::IsVirtual() {
    return isVirtual;
}

#include "data/rules/guild_rules.h"

bool GuildRules::MayBanish(DateTime now) {
    constexpr int hoursAhead = 9, resumesAt = 10;
    constexpr int monday = 1, friday = 5;
    const DateTime local = now.AddHours(hoursAhead);
    const int day = local.DayOfWeek();  // Saturday is the last, Sunday the first
    return day == monday ? local.Hour() >= resumesAt : day > monday && day < friday;
}

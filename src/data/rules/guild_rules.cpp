#include "data/rules/guild_rules.h"

#include <algorithm>

#include "data/records/play_records.h"
#include "data/rules/game_calendar.h"

namespace {

struct Counters {
    int cGuildFacilityPlay::* free;
    int cGuildFacilityPlay::* paid;
};
constexpr Counters ByFacility[GuildRules::Facilities] = {
    {&cGuildFacilityPlay::gunAvail, &cGuildFacilityPlay::gunAvailP},
    {&cGuildFacilityPlay::aidAvail, &cGuildFacilityPlay::aidAvailP},
    {&cGuildFacilityPlay::foodAvail, &cGuildFacilityPlay::foodAvailP},
    {&cGuildFacilityPlay::cashAvail, &cGuildFacilityPlay::cashAvailP},
};

int Sum(const cGuildFacilityPlay& left, int cGuildFacilityPlay::* Counters::* kind) {
    int sum = 0;
    for (const Counters& counter : ByFacility) sum += left.*(counter.*kind);
    return sum;
}

}  // namespace

bool GuildRules::MayBanish(DateTime now) {
    constexpr int hoursAhead = 9, resumesAt = 10;
    constexpr int monday = 1, friday = 5;
    const DateTime local = now.AddHours(hoursAhead);
    const int day = local.DayOfWeek();  // Saturday is the last, Sunday the first
    return day == monday ? local.Hour() >= resumesAt : day > monday && day < friday;
}

GuildRules::Donation GuildRules::DonationTo(const cGuildFacility& facility,
                                            const std::vector<dGuildFacilityLv>& levels, int highestLevel,
                                            const cGuildFacilityPlay& left) {
    if (facility.lv >= std::ssize(levels)) return Donation::AtBest;
    if (facility.lv >= highestLevel && facility.exp >= FullExp(levels, facility.lv))
        return Donation::NeedsGuildLevel;
    const auto slot = size_t(facility.facilityId - 1);
    if (slot < std::size(ByFacility) && left.*ByFacility[slot].free > 0) return Donation::Free;
    return Sum(left, &Counters::paid) >= Facilities ? Donation::Paid : Donation::Used;
}

void GuildRules::UseUp(Donation donation, int facility, cGuildFacilityPlay& left) {
    const Counters& counter = ByFacility[facility];
    left.*(donation == Donation::Paid ? counter.paid : counter.free) = 0;
}

int GuildRules::FullExp(const std::vector<dGuildFacilityLv>& levels, int highestLevel) {
    if (levels.empty()) return 0;
    return highestLevel < std::ssize(levels) ? levels[highestLevel].exp : levels.back().exp;
}

int GuildRules::CountOf(eCondition quest, const Deeds& deeds) {
    switch (quest) {
        case eCondition::GuildQuestClearTotal: return deeds.questsTaken;
        case eCondition::GuildFacility:
            if (!deeds.canDonate) return CannotBeDone;
            return 2 * Facilities - Sum(deeds.left, &Counters::free) - Sum(deeds.left, &Counters::paid);
        case eCondition::GuildSos:
            if (deeds.today.guildSosJoin == 0 && (deeds.tickets == 0 || deeds.raidsPause))
                return CannotBeDone;
            return deeds.today.guildSosJoin;
        case eCondition::GuildShop: return deeds.today.guildShopUse;
        case eCondition::GuildChat: return deeds.today.guildChatUse;
        default: return 0;
    }
}

void GuildRules::BeginRaidDay(cGuildSosPlay& play, DateTime now, DateTime nextDay) {
    constexpr int most = 2;
    if (play.refreshAt > now) return;
    const DateTime week = GameCalendar::Week(now);
    // The first day that hasn't brought its ticket yet. A client's days begin some seconds late.
    DateTime day = GameCalendar::Day(play.refreshAt == DateTime() ? now : play.refreshAt);
    if (day <= week) {
        day = week;
        play.ticket = 0;
    }
    const int days = GameCalendar::DaysBetween(day, now) + 1;
    play.ticket = std::max(play.ticket, std::min(play.ticket + days, most));
    play.dailyPoint = 0;
    play.refreshAt = nextDay;
}

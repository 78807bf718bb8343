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

int Sum(const cGuildFacilityPlay& remaining, int cGuildFacilityPlay::* Counters::* kind) {
    int sum = 0;
    for (const Counters& counter : ByFacility) sum += remaining.*(counter.*kind);
    return sum;
}

}  // namespace

bool GuildRules::MayBanish(DateTime now) {
    constexpr int hoursAhead = 9, resumesAt = 10;
    constexpr int monday = 1, friday = 5;
    const DateTime local = now.AddHours(hoursAhead);
    const int day = local.DayOfWeek();  // 0 is Sunday, 6 is Saturday.
    return day == monday ? local.Hour() >= resumesAt : day > monday && day < friday;
}

GuildRules::Donation GuildRules::DonationTo(const cGuildFacility& facility,
                                            const std::vector<dGuildFacilityLv>& levels, int maxLevel,
                                            const cGuildFacilityPlay& remaining) {
    if (facility.lv >= std::ssize(levels)) return Donation::AtBest;
    if (facility.lv >= maxLevel && facility.exp >= FullExp(levels, facility.lv))
        return Donation::NeedsGuildLevel;
    const auto slot = size_t(facility.facilityId - 1);
    if (slot < std::size(ByFacility) && remaining.*ByFacility[slot].free > 0) return Donation::Free;
    return Sum(remaining, &Counters::paid) >= Facilities ? Donation::Paid : Donation::Used;
}

void GuildRules::UseUp(Donation donation, int facilityIndex, cGuildFacilityPlay& remaining) {
    const Counters& counter = ByFacility[facilityIndex];
    remaining.*(donation == Donation::Paid ? counter.paid : counter.free) = 0;
}

int GuildRules::FullExp(const std::vector<dGuildFacilityLv>& levels, int maxLevel) {
    if (levels.empty()) return 0;
    return maxLevel < std::ssize(levels) ? levels[maxLevel].exp : levels.back().exp;
}

int GuildRules::CountOf(eCondition quest, const Deeds& activity) {
    switch (quest) {
        case eCondition::GuildQuestClearTotal: return activity.questsTaken;
        case eCondition::GuildFacility:
            if (!activity.canDonate) return CannotBeDone;
            return 2 * Facilities - Sum(activity.left, &Counters::free) - Sum(activity.left, &Counters::paid);
        case eCondition::GuildSos:
            if (activity.today.guildSosJoin == 0 && (activity.tickets == 0 || activity.raidsPause))
                return CannotBeDone;
            return activity.today.guildSosJoin;
        case eCondition::GuildShop: return activity.today.guildShopUse;
        case eCondition::GuildChat: return activity.today.guildChatUse;
        default: return 0;
    }
}

void GuildRules::BeginRaidDay(cGuildSosPlay& state, DateTime now, DateTime nextDay) {
    constexpr int maxTickets = 2;
    if (state.refreshAt > now) return;
    const DateTime week = GameCalendar::Week(now);
    // The first day whose ticket the player hasn't got yet. On clients, days begin some seconds late.
    DateTime day = GameCalendar::Day(state.refreshAt == DateTime() ? now : state.refreshAt);
    if (day <= week) {
        day = week;
        state.ticket = 0;
    }
    const int days = GameCalendar::DaysBetween(day, now) + 1;
    state.ticket = std::max(state.ticket, std::min(state.ticket + days, maxTickets));
    state.dailyPoint = 0;
    state.refreshAt = nextDay;
}

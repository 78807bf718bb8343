#include "data/rules/guild_rules.h"

#include <algorithm>

#include "data/records/play_records.h"
#include "data/rules/game_calendar.h"

namespace {

struct DonationCounters {
    int cGuildFacilityPlay::* free;
    int cGuildFacilityPlay::* paid;
};
constexpr DonationCounters CountersByFacility[GuildRules::FacilityCount] = {
    {&cGuildFacilityPlay::gunAvail, &cGuildFacilityPlay::gunAvailP},
    {&cGuildFacilityPlay::aidAvail, &cGuildFacilityPlay::aidAvailP},
    {&cGuildFacilityPlay::foodAvail, &cGuildFacilityPlay::foodAvailP},
    {&cGuildFacilityPlay::cashAvail, &cGuildFacilityPlay::cashAvailP},
};

int Sum(const cGuildFacilityPlay& remaining, int cGuildFacilityPlay::* DonationCounters::* kind) {
    int sum = 0;
    for (const DonationCounters& counter : CountersByFacility) sum += remaining.*(counter.*kind);
    return sum;
}

}  // namespace

bool GuildRules::IsBanishingAllowed(DateTime now) {
    constexpr int hoursAheadOfUtc = 9, mondayStartHour = 10;
    constexpr int monday = 1, friday = 5;
    const DateTime local = now.AddHours(hoursAheadOfUtc);
    const int day = local.DayOfWeek();  // 0 is Sunday, 6 is Saturday.
    return day == monday ? local.Hour() >= mondayStartHour : day > monday && day < friday;
}

GuildRules::Donation GuildRules::NextDonation(const cGuildFacility& facility,
                                              const std::vector<dGuildFacilityLv>& levels, int maxLevel,
                                              const cGuildFacilityPlay& remaining) {
    if (facility.lv >= std::ssize(levels)) return Donation::MaxLevelReached;
    if (facility.lv >= maxLevel && facility.exp >= MaxExp(levels, facility.lv))
        return Donation::NeedsGuildLevel;
    const auto index = size_t(facility.facilityId - 1);
    if (index < std::size(CountersByFacility) && remaining.*CountersByFacility[index].free > 0)
        return Donation::Free;
    // The player can make one paid donation a day, to any facility. So the paid counters of all facilities
    // must still be full.
    return Sum(remaining, &DonationCounters::paid) >= FacilityCount ? Donation::Paid : Donation::UsedUp;
}

void GuildRules::SpendDonation(Donation donation, int facilityIndex, cGuildFacilityPlay& remaining) {
    const DonationCounters& counter = CountersByFacility[facilityIndex];
    remaining.*(donation == Donation::Paid ? counter.paid : counter.free) = 0;
}

int GuildRules::MaxExp(const std::vector<dGuildFacilityLv>& levels, int maxLevel) {
    if (levels.empty()) return 0;
    // The limit is where the next level starts. Its row is levels[maxLevel], because levels count from 1.
    return maxLevel < std::ssize(levels) ? levels[maxLevel].exp : levels.back().exp;
}

int GuildRules::QuestProgress(eCondition quest, const TodaysGuildActivity& activity) {
    switch (quest) {
        case eCondition::GuildQuestClearTotal: return activity.claimedQuests;
        case eCondition::GuildFacility:
            if (!activity.canDonate) return UnavailableProgress;
            return 2 * FacilityCount - Sum(activity.remainingDonations, &DonationCounters::free) -
                   Sum(activity.remainingDonations, &DonationCounters::paid);
        case eCondition::GuildSos:
            if (activity.today.guildSosJoin == 0 && (activity.raidTickets == 0 || activity.raidsPaused))
                return UnavailableProgress;
            return activity.today.guildSosJoin;
        case eCondition::GuildShop: return activity.today.guildShopUse;
        case eCondition::GuildChat: return activity.today.guildChatUse;
        default: return 0;
    }
}

void GuildRules::AddDailyRaidTickets(cGuildSosPlay& state, DateTime now, DateTime nextDay) {
    constexpr int maxTickets = 2;
    if (state.refreshAt > now) return;
    const DateTime week = GameCalendar::WeekStart(now);
    // The first day whose ticket the player hasn't got yet. DayStart corrects `refreshAt`, because days begin
    // some seconds late on clients.
    DateTime day = GameCalendar::DayStart(state.refreshAt == DateTime() ? now : state.refreshAt);
    if (day <= week) {
        day = week;
        state.ticket = 0;
    }
    const int days = GameCalendar::DaysBetween(day, now) + 1;
    state.ticket = std::max(state.ticket, std::min(state.ticket + days, maxTickets));
    state.dailyPoint = 0;
    state.refreshAt = nextDay;
}

/*
 * Works out from the records and the time passed in what guild members can do now: banish, donate,
 * progress in quests and receive raid tickets. Donations run through one table that gives each
 * facility a free and a paid counter: NextDonation reads it, SpendDonation clears one counter, and
 * QuestProgress counts what is spent. SpendDonation checks nothing itself, so NextDonation has to
 * be asked first.
 */
#include "data/rules/guild_rules.h"

#include "data/records/play_records.h"

namespace {

// Weekdays are those at UTC+9. Sunday is 0.
constexpr int HoursAheadOfUtc = 9, Monday = 1, Friday = 5;

struct DonationCounters {
    int cGuildFacilityPlay::* free;
    int cGuildFacilityPlay::* paid;
};
// The order is that of the facility ids, which count from 1, so id 1 uses entry 0.
constexpr DonationCounters CountersByFacility[GuildRules::FacilityCount] = {
    {&cGuildFacilityPlay::gunAvail, &cGuildFacilityPlay::gunAvailP},
    {&cGuildFacilityPlay::aidAvail, &cGuildFacilityPlay::aidAvailP},
    {&cGuildFacilityPlay::foodAvail, &cGuildFacilityPlay::foodAvailP},
    {&cGuildFacilityPlay::cashAvail, &cGuildFacilityPlay::cashAvailP},
};

// `kind` picks the free or the paid member of each entry, and that member picks the counter in
// `remaining`.
int Sum(const cGuildFacilityPlay& remaining, int cGuildFacilityPlay::* DonationCounters::* kind) {
    int sum = 0;
    for (const DonationCounters& counter : CountersByFacility) sum += remaining.*(counter.*kind);
    return sum;
}

}  // namespace

bool GuildRules::IsBanishingAllowed(DateTime now) {
    constexpr int mondayStartHour = 10;
    // Shifting the time first makes both the weekday and the hour local: Sunday 15:00 UTC is
    // already Monday 0:00.
    const DateTime local = now.AddHours(HoursAheadOfUtc);
    const int day = local.DayOfWeek();
    return day == Monday ? local.Hour() >= mondayStartHour : day > Monday && day < Friday;
}

GuildRules::Donation GuildRules::NextDonation(const cGuildFacility& facility,
                                              const std::vector<dGuildFacilityLv>& levels, int maxLevel,
                                              const cGuildFacilityPlay& remaining) {
    if (facility.lv >= std::ssize(levels)) return Donation::MaxLevelReached;
    // At the guild's limit, a facility still takes donations until its experience reaches the
    // start of the next level.
    if (facility.lv >= maxLevel && facility.exp >= MaxExp(levels, facility.lv))
        return Donation::NeedsGuildLevel;
    // An id of 0 wraps to a huge index, so the one comparison below covers both ends of the table.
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
            // Counts spent donations, given counters that start at 1: with 3 free and 4 paid ones
            // left, the progress is 8 - 3 - 4 = 1.
            return 2 * FacilityCount - Sum(activity.remainingDonations, &DonationCounters::free) -
                   Sum(activity.remainingDonations, &DonationCounters::paid);
        case eCondition::GuildSos:
            // An empty ticket number doesn't equal 0, so the quest isn't unavailable merely
            // because the number hasn't arrived. A raid joined today counts even without tickets.
            if (activity.today.guildSosJoin == 0 && (activity.raidTickets == 0 || activity.raidsPaused))
                return UnavailableProgress;
            return activity.today.guildSosJoin;
        case eCondition::GuildShop: return activity.today.guildShopUse;
        case eCondition::GuildChat: return activity.today.guildChatUse;
        default: return 0;
    }
}

void GuildRules::AddDailyRaidTickets(cGuildSosPlay& state, DateTime now, DateTime nextDay) {
    if (state.refreshAt > now) return;
    if (now.AddHours(HoursAheadOfUtc).DayOfWeek() == Monday)
        state.ticket = 1;
    else if (state.ticket <= 1)
        state.ticket++;
    state.dailyPoint = 0;
    // Until this time, further calls return early. It must be later than `now`, or the next call
    // would add another ticket.
    state.refreshAt = nextDay;
}

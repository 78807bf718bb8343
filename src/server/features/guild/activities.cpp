/*
 * Runs the daily guild quests and donations on the player's own record, while experience for the
 * guild and its facilities goes to the shared database. ClaimQuests and CollectUnclaimed both pass
 * quests through MarkQuestClaimed, which checks the progress, marks the quest and pays the guild's
 * share. The player's share is then granted by the one and returned by the other. CollectUnclaimed
 * has to run before BeginDay, which clears the claimed states and replaces the donation record
 * that the collection reads.
 */
#include "server/features/guild/activities.h"

#include <algorithm>

#include "data/records/answers/guild.h"
#include "data/records/currency.h"
#include "data/rules/game_calendar.h"
#include "data/rules/goals.h"
#include "data/rules/guild_rules.h"
#include "data/rules/merged_goods.h"
#include "data/rules/season_rules.h"
#include "server/answers.h"
#include "server/features/guild/guild_records.h"
#include "server/features/mail.h"
#include "server/tables/master_tables.h"

using GuildRules::Donation;

namespace {

int CountClaimedQuests(const nPlayData& play) {
    return int(std::ranges::count(*play.playGuildMission, Goals::Claimed, &cGuildQuestPlay::cond));
}

// True if at least one facility still takes a donation from this player. The comparison relies on
// the order of the Donation values: whatever is declared above UsedUp counts as possible.
bool CanDonate(const Call& call, int guild) {
    const int maxLevel = GuildRecords::Guild(call, guild).maxLv;
    const auto acceptsDonation = [&](const cGuildFacility& facility) {
        return GuildRules::NextDonation(facility, GuildRecords::FacilityLevels(call, facility.facilityId),
                                        maxLevel, *call.play().playGuildFacility) > Donation::UsedUp;
    };
    return std::ranges::any_of(GuildRecords::Facilities(call, guild), acceptsDonation);
}

// Marks a finished quest as claimed and returns it, or null if there is no reward to claim. The guild gets
// the quest's experience. Quests that can't be done any more count as finished, unless `onlyDone` is set.
const dGuildQuest* MarkQuestClaimed(Call& call, int guild, int id, bool onlyDone = false) {
    nPlayData& play = call.play();
    const auto& quests = *call.tables.Data().sysGuildMission;
    const auto quest = std::ranges::find(quests, id, &dGuildQuest::id);
    // Points into the player's own list, so the changes below go straight to his record. A quest
    // that is in the tables but not in this list can't be claimed.
    cGuildQuestPlay* state = FindRow(play.playGuildMission, id);
    if (quest == quests.end() || !state || state->cond == Goals::Claimed) return nullptr;
    // The claimed quests are counted before this one is marked, so a quest that counts the others
    // doesn't count itself.
    const GuildRules::TodaysGuildActivity activity{.today = *play.playRecordDaily,
                                                   .remainingDonations = *play.playGuildFacility,
                                                   .canDonate = CanDonate(call, guild),
                                                   .raidTickets = call.player().raid.ticket,
                                                   .raidsPaused = SeasonRules::IsOver(call.now),
                                                   .claimedQuests = CountClaimedQuests(play)};
    const int count = GuildRules::QuestProgress(quest->condType, activity);
    // The second test matters at the end of the day: a quest that can't be done any more pays when
    // the player claims it himself, but isn't collected for him.
    if (count < quest->condValue || (onlyDone && count == GuildRules::UnavailableProgress)) return nullptr;
    state->cond = Goals::Claimed;
    state->totalCnt++;
    // The list of members shows who has claimed today's reward for doing the other quests.
    if (quest->condType == eCondition::GuildQuestClearTotal)
        call.database.Run("UPDATE guild_members SET quest_day = ? WHERE player = ?",
                          {GameCalendar::DayStart(call.now).Ticks(), call.card.player});
    // The guild's share is paid here, at the moment of marking. The player's share is left to the
    // caller, who has to hand it over, because the quest can't be claimed again today.
    for (const nReward& reward : quest->rewards)
        if (reward.rewardType == GoodsType::GuildExp)
            GuildRecords::AddExp(call, guild, reward.rewardCount.ToInt());
    return &*quest;
}

// Leaves out the guild's experience, which MarkQuestClaimed has already added to the guild.
std::vector<nGoods> PlayerRewards(const dGuildQuest& quest) {
    std::vector<nGoods> rewards = nGoods::ParseReward(quest.rewards);
    std::erase_if(rewards, [](const nGoods& item) { return item.propertyType == GoodsType::GuildExp; });
    return rewards;
}

}  // namespace

// Claims all requested quests, or none if one is refused. An id that comes twice counts once.
Reply<nGuildQuestReturn> GuildActivities::ClaimQuests(Call& call, const nIdCnts& request) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    if (request.sid.empty()) return eErrorCode::GUILD_NO_MISSION;
    std::vector<cGuildQuestPlay> claimed;
    for (auto id = request.sid.begin(); id != request.sid.end(); ++id) {
        // Looks for the first place of this id. With 5, 7, 5 the third entry finds the first and
        // is skipped; otherwise it would meet a claimed quest and refuse the whole request.
        if (std::find(request.sid.begin(), id, *id) != id) continue;
        const dGuildQuest* quest = MarkQuestClaimed(call, membership->guild, *id);
        // The quests before this one are already marked and granted here, so claiming none of them
        // depends on the changes of a refused call being dropped.
        if (!quest) return Mail::ClaimError(call, "mail_from_guild", eErrorCode::GUILD_NO_MISSION);
        Grant(call.player(), PlayerRewards(*quest));
        claimed.push_back(*FindRow(call.play().playGuildMission, *id));
    }
    auto answer = GuildRecords::MakeAnswer<nGuildQuestReturn>(call);
    answer.playGuildMission = std::move(claimed);
    return answer;
}

// Checks all quests twice, because one of them counts the others.
std::vector<nGoods> GuildActivities::CollectUnclaimed(Call& call) {
    constexpr bool onlyDone = true;
    std::vector<nGoods> unclaimed;
    const auto membership = GuildRecords::MembershipOf(call);
    // The first round may meet the counting quest before the others are marked, and the second
    // round then catches it. Quests marked in the first round return null in the second, so no
    // reward is added twice. Without a guild the loop doesn't start and the list stays empty.
    for (int round = 0; membership && round < 2; round++)
        for (const dGuildQuest& row : *call.tables.Data().sysGuildMission)
            if (const dGuildQuest* quest = MarkQuestClaimed(call, membership->guild, row.id, onlyDone))
                for (const nGoods& reward : PlayerRewards(*quest)) MergedGoods::Add(unclaimed, reward);
    return unclaimed;
}

Reply<nGuildFacilityReturn> GuildActivities::Donate(Call& call, const nIdCnt& request) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    if (request.sid < 1 || request.sid > GuildRules::FacilityCount || request.cnt < 0 || request.cnt > 1)
        return eErrorCode::INVALID_DATA;
    const int index = request.sid - 1;
    const int maxLevel = GuildRecords::Guild(call, membership->guild).maxLv;
    // Facilities come in the order of their ids, which begin at 1, so facility 3 is at index 2.
    const cGuildFacility facility = GuildRecords::Facilities(call, membership->guild).at(size_t(index));
    const auto& levels = GuildRecords::FacilityLevels(call, request.sid);
    cGuildFacilityPlay& remaining = *call.play().playGuildFacility;
    const Donation donation = GuildRules::NextDonation(facility, levels, maxLevel, remaining);
    if (donation == Donation::MaxLevelReached || donation == Donation::NeedsGuildLevel)
        return eErrorCode::GUILD_FACILITY_MAX;
    const bool paid = request.cnt == 1;
    // The request has to name the kind of donation that is due. A request for a free one is
    // refused, not charged, when the next one costs gems, and gems aren't taken while a free one
    // is left. A used up facility is refused here too.
    if (donation != (paid ? Donation::Paid : Donation::Free)) return eErrorCode::GUILD_NO_FACILITY_CNT;
    const int price = call.tables.Data().sysGuild->facilityPrice;
    if (paid && !Pay(call.player(), GoodsType::Currency, Currency::Gems, price))
        return eErrorCode::NOT_ENOUGH_CURRENCY;

    const GuildGains& gains = call.tables.ServerData().guildGains;
    // Cuts the donation at the experience for the highest level that the guild's level allows. If
    // that is 1000 and the facility has 990, a donation worth 30 adds only 10. The player still
    // spends the whole donation.
    const int missingExp = GuildRules::MaxExp(levels, maxLevel) - facility.exp;
    GuildRecords::AddFacilityExp(call, membership->guild, request.sid,
                                 std::min(paid ? gains.paidDonationExp : gains.donationExp, missingExp));
    GuildRules::SpendDonation(donation, index, remaining);
    call.play().playRecordDaily->guildFacilityRein++;
    auto answer = MakeAnswer<nGuildFacilityReturn>(call.player());
    // Reads the facility again, because `facility` holds the state before the donation.
    answer.guildFacility = GuildRecords::Facilities(call, membership->guild).at(size_t(index));
    answer.playFacility = remaining;
    return answer;
}

// Gives the donations and the quests the same end, the start of the next day. Only the claimed
// state of a quest is reset; `totalCnt` goes on over the days.
void GuildActivities::BeginDay(nPlayData& play, DateTime now) {
    const DateTime nextDay = GameCalendar::DayStart(now, 1);
    play.playGuildFacility = cGuildFacilityPlay::BuiltIn(nextDay);
    for (cGuildQuestPlay& quest : *play.playGuildMission) {
        quest.cond = 0;
        quest.refreshAt = nextDay;
    }
}

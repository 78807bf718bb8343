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

int TakenQuests(const nPlayData& play) {
    return int(std::ranges::count(*play.playGuildMission, Goals::Taken, &cGuildQuestPlay::cond));
}

bool CanDonate(const Call& call, int guild) {
    const int highest = GuildRecords::Guild(call, guild).maxLv;
    const auto takesSomething = [&](const cGuildFacility& facility) {
        return GuildRules::DonationTo(facility, GuildRecords::FacilityLevels(call, facility.facilityId),
                                      highest, *call.play().playGuildFacility) > Donation::Used;
    };
    return std::ranges::any_of(GuildRecords::Facilities(call, guild), takesSomething);
}

// Marks a quest whose reward is due as taken and returns it; null if it isn't due. Its experience goes to the
// guild. What can't be done any more counts as done, unless `onlyDeeds` is set.
const dGuildQuest* TakeQuest(Call& call, int guild, int id, bool onlyDeeds = false) {
    nPlayData& play = call.play();
    const auto& quests = *call.tables.Data().sysGuildMission;
    const auto quest = std::ranges::find(quests, id, &dGuildQuest::id);
    cGuildQuestPlay* state = FindRow(play.playGuildMission, id);
    if (quest == quests.end() || !state || state->cond == Goals::Taken) return nullptr;
    const GuildRules::Deeds deeds{.today = *play.playRecordDaily,
                                  .left = *play.playGuildFacility,
                                  .canDonate = CanDonate(call, guild),
                                  .tickets = call.player().raid.ticket,
                                  .raidsPause = SeasonRules::IsOver(call.now),
                                  .questsTaken = TakenQuests(play)};
    const int count = GuildRules::CountOf(quest->condType, deeds);
    if (count < quest->condValue || (onlyDeeds && count == GuildRules::CannotBeDone)) return nullptr;
    state->cond = Goals::Taken;
    state->totalCnt++;
    if (quest->condType == eCondition::GuildQuestClearTotal)
        call.database.Run("UPDATE guild_members SET quest_day = ? WHERE player = ?",
                          {GameCalendar::Day(call.now).Ticks(), call.card.player});
    for (const nReward& reward : quest->rewards)
        if (reward.rewardType == GoodsType::GuildExp)
            GuildRecords::AddExp(call, guild, reward.rewardCount.ToInt());
    return &*quest;
}

std::vector<nGoods> OwnRewards(const dGuildQuest& quest) {
    std::vector<nGoods> rewards = nGoods::ParseReward(quest.rewards);
    std::erase_if(rewards, [](const nGoods& item) { return item.propertyType == GoodsType::GuildExp; });
    return rewards;
}

}  // namespace

// Claims all of them, or none if one is refused. An id that comes twice counts once.
Reply<nGuildQuestReturn> GuildActivities::ClaimQuests(Call& call, const nIdCnts& request) {
    const auto membership = GuildRecords::Of(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    if (request.sid.empty()) return eErrorCode::GUILD_NO_MISSION;
    std::vector<cGuildQuestPlay> taken;
    for (auto id = request.sid.begin(); id != request.sid.end(); ++id) {
        if (std::find(request.sid.begin(), id, *id) != id) continue;
        const dGuildQuest* quest = TakeQuest(call, membership->guild, *id);
        if (!quest) return Mail::WhyRefused(call, "mail_from_guild", eErrorCode::GUILD_NO_MISSION);
        Grant(call.player(), OwnRewards(*quest));
        taken.push_back(*FindRow(call.play().playGuildMission, *id));
    }
    auto answer = GuildRecords::AnswerOf<nGuildQuestReturn>(call);
    answer.playGuildMission = std::move(taken);
    return answer;
}

// Checks all quests twice, because one of them counts the others.
std::vector<nGoods> GuildActivities::TakeUnclaimed(Call& call) {
    std::vector<nGoods> left;
    const auto membership = GuildRecords::Of(call);
    for (int round = 0; membership && round < 2; round++)
        for (const dGuildQuest& row : *call.tables.Data().sysGuildMission)
            if (const dGuildQuest* quest = TakeQuest(call, membership->guild, row.id, true))
                for (const nGoods& reward : OwnRewards(*quest)) MergedGoods::Add(left, reward);
    return left;
}

Reply<nGuildFacilityReturn> GuildActivities::Donate(Call& call, const nIdCnt& request) {
    const auto membership = GuildRecords::Of(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    if (request.sid < 1 || request.sid > GuildRules::Facilities || request.cnt < 0 || request.cnt > 1)
        return eErrorCode::INVALID_DATA;
    const int slot = request.sid - 1;
    const int highest = GuildRecords::Guild(call, membership->guild).maxLv;
    const cGuildFacility facility = GuildRecords::Facilities(call, membership->guild).at(size_t(slot));
    const auto& levels = GuildRecords::FacilityLevels(call, request.sid);
    cGuildFacilityPlay& left = *call.play().playGuildFacility;
    const Donation donation = GuildRules::DonationTo(facility, levels, highest, left);
    if (donation < Donation::Used) return eErrorCode::GUILD_FACILITY_MAX;
    const bool paid = request.cnt == 1;
    if (donation != (paid ? Donation::Paid : Donation::Free)) return eErrorCode::GUILD_NO_FACILITY_CNT;
    const int price = call.tables.Data().sysGuild->facilityPrice;
    if (paid && !Pay(call.player(), GoodsType::Currency, Currency::Gems, price))
        return eErrorCode::NOT_ENOUGH_CURRENCY;

    const GuildGains& gains = call.tables.Own().guildGains;
    const int room = GuildRules::FullExp(levels, highest) - facility.exp;
    GuildRecords::AddFacilityExp(call, membership->guild, request.sid,
                                 std::min(paid ? gains.paidDonationExp : gains.donationExp, room));
    GuildRules::UseUp(donation, slot, left);
    call.play().playRecordDaily->guildFacilityRein++;
    auto answer = AnswerOf<nGuildFacilityReturn>(call.player());
    answer.guildFacility = GuildRecords::Facilities(call, membership->guild).at(size_t(slot));
    answer.playFacility = left;
    return answer;
}

void GuildActivities::BeginDay(nPlayData& play, DateTime now) {
    const DateTime nextDay = GameCalendar::Day(now, 1);
    play.playGuildFacility = cGuildFacilityPlay::BuiltIn(nextDay);
    for (cGuildQuestPlay& quest : *play.playGuildMission) {
        quest.cond = 0;
        quest.refreshAt = nextDay;
    }
}

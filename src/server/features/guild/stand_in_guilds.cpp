#include "server/features/guild/stand_in_guilds.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "data/records/currency.h"
#include "data/rules/damage_rules.h"
#include "data/rules/guild_rules.h"
#include "engine/base/text.h"
#include "server/features/arena.h"
#include "server/features/guild/activities.h"
#include "server/features/guild/guild_records.h"
#include "server/features/guild/guilds.h"
#include "server/features/guild/raid.h"
#include "server/features/guild/roster.h"
#include "server/goods.h"
#include "server/new_day.h"
#include "server/player_store.h"
#include "server/tables/master_tables.h"

namespace {

// Runs `act` with a call of this account, and saves the changes.
template <class Act>
void RunAs(const Call& call, const std::string& account, Act act) {
    const PlayerKey key{account, call.server};
    Player player = *call.players.Load(key);
    Call standInCall = call;
    standInCall.account = account;
    standInCall.card = *call.cards.CardOf(key);
    standInCall.loadedPlayer = &player;
    act(standInCall);
    player.seenAt = call.now;
    call.players.Save(key, player);
}

// Returns the accounts of the stand-ins that meet the SQL condition.
std::vector<std::string> FindStandIns(const Call& call, const char* condition) {
    std::vector<std::string> accounts;
    for (const auto& row : call.database.Run(
             fmt::format("SELECT account FROM player_cards WHERE server = ? AND stand_in = 1 AND {}",
                         condition),
             {call.server}))
        accounts.push_back(row.Text(0));
    return accounts;
}

std::string AccountOf(int number) {
    return fmt::format("{}{}", PlayerKey::StandInPrefix, number);
}

// Creates a guild and returns its id, or 0 if that fails. If a player has used its name, it gets a number.
int CreateUnderFreeName(Call& call, const StandInGuild& row) {
    cGuild request{.icon = row.icon, .color = row.color, .name = row.name, .notice = row.notice};
    Grant(call.player(), GoodsType::Currency, Currency::FreeGems, call.tables.Data().sysGuild->price);
    auto founded = Guilds::Create(call, request);
    for (int number = 2; founded.Refusal() == eErrorCode::GUILD_NAME_USED && number <= 9; number++) {
        request.name = Text::Cut(row.name, GuildRules::MaxNameLength - 1) + std::to_string(number);
        founded = Guilds::Create(call, request);
    }
    return founded ? founded->guild->id : 0;
}

// Returns the facility to which a stand-in always donates.
int FacilityOf(const Call& call) {
    return int(call.card.player % GuildRules::FacilityCount) + 1;
}

// Returns the report of a raid with one hit a second until the time is up. The server lowers the step to the
// one that this damage reaches.
nBattleResultRequest MakeRaidReport(const Call& call) {
    const double hit = DamageRules::AverageHit(*Arena::FighterOf(call, call.card.player));
    return {.step = std::numeric_limits<int>::max(),
            .totalDmg = BigInt(hit * call.tables.Data().sysGuild->timeout)};
}

// Returns the experience of a guild of this level, or of the highest one if the table has fewer.
int ExpOfLevel(const Call& call, int level) {
    const auto& levels = *call.tables.Data().sysGuildLv;
    return levels.at(std::min(size_t(level), levels.size()) - 1).exp;
}

void CreateWithMembers(const Call& call, const StandInGuild& row) {
    const auto& standIns = call.tables.ServerData().standIns;
    const int leader = row.first + row.members - 1;
    int guild = 0;
    for (int number = leader; number >= row.first; number--)
        RunAs(call, AccountOf(number), [&](Call& standInCall) {
            if (number == leader) {
                guild = CreateUnderFreeName(standInCall, row);
                GuildRecords::AddExp(standInCall, guild, ExpOfLevel(standInCall, row.level));
            } else {
                Guilds::Join(standInCall, {guild});
            }
            Guilds::SetMessage(standInCall, {standIns.at(size_t(number - 1)).message});
        });
    if (!row.onApproval) return;
    // The guild asks for approval only from now on, so that its first members could join at once.
    RunAs(call, AccountOf(leader), [&](Call& standInCall) {
        cGuild request = GuildRecords::Guild(standInCall, guild);
        request.joinType = eJoinType::Approval;
        Guilds::Edit(standInCall, request);
    });
}

// Lets a different stand-in ask to join each guild that a real player leads. Skips a guild if its members and
// the requests to join it take half of its places.
void ApplyToPlayersGuilds(const Call& call) {
    std::vector<std::string> candidates =
        FindStandIns(call,
                     "player NOT IN (SELECT player FROM guild_members) "
                     "AND player NOT IN (SELECT player FROM guild_applications)");
    for (const auto& row : call.database.Run(
             R"(SELECT guild FROM guild_members JOIN player_cards USING (player)
                WHERE server = ? AND role = 2 AND stand_in = 0)",
             {call.server})) {
        const cGuild guild = GuildRecords::Guild(call, int(row.Number(0)));
        if (candidates.empty()) return;
        if (2 * (guild.memberCnt + guild.joinListCnt) >= GuildRecords::MaxMembers(call, guild)) continue;
        const auto applicant = candidates.begin() + call.random.Int(0, int(candidates.size()));
        RunAs(call, *applicant, [&](Call& standInCall) { Guilds::Join(standInCall, {guild.id}); });
        candidates.erase(applicant);
    }
}

}  // namespace

void StandInGuilds::CreateGuilds(const Call& call) {
    for (const StandInGuild& row : call.tables.ServerData().standInGuilds) CreateWithMembers(call, row);
}

void StandInGuilds::BeginDay(const Call& call, int days) {
    for (const std::string& account : FindStandIns(call, "player IN (SELECT player FROM guild_members)"))
        RunAs(call, account, [&](Call& standInCall) {
            for (int daysAgo = days - 1; daysAgo >= 0; daysAgo--) {
                standInCall.now = call.now.AddDays(-daysAgo);
                ::BeginDay(standInCall);
                Guilds::CheckIn(standInCall, {});
                GuildActivities::Donate(standInCall, {.sid = FacilityOf(standInCall)});
                Raid::HandleResult(standInCall, MakeRaidReport(standInCall));
            }
        });
    ApplyToPlayersGuilds(call);
}

void StandInGuilds::AcceptRequest(const Call& call) {
    constexpr int minutesToDecide = 1;
    for (const auto& row : call.database.Run(
             R"(SELECT request.guild FROM guild_applications AS request
                JOIN guild_members AS leader ON leader.guild = request.guild AND role = 2
                JOIN player_cards ON player_cards.player = leader.player AND stand_in = 1
                WHERE request.player = ? AND made_at <= ?)",
             {call.card.player, call.now.AddMinutes(-minutesToDecide).Ticks()})) {
        const cGuild guild = GuildRecords::Guild(call, int(row.Number(0)));
        if (guild.memberCnt < GuildRecords::MaxMembers(call, guild))
            Roster::AddMember(call.database, call.card.player, guild.id, eAuthentication::Normal, call.now,
                              Roster::DecidedBy::Others);
    }
}

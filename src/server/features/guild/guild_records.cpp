/*
 * Builds the records of guilds, facilities, members and the caller from the database, and adds
 * experience to guilds and facilities. Levels aren't read from the database but worked out from
 * the experience and the level tables, so adding experience is enough to raise a level. A
 * facility's id begins at 1 and picks both its column in FacilityColumns and its table in
 * FacilityLevels, so both lists need the same order.
 */
#include "server/features/guild/guild_records.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "data/rules/game_calendar.h"
#include "server/tables/master_tables.h"

namespace {

// SQL can't bind a column's name as a parameter, so these names are put into the statement's text
// and have to stay constants.
constexpr std::array FacilityColumns = {"gun_exp", "aid_exp", "food_exp", "cash_exp"};

// Returns the level that `exp` reaches. Each level has a row with the experience at which it starts.
template <class Level>
int LevelOf(const std::vector<Level>& rows, int exp) {
    // Counts the rows whose start is reached. With starts at 0, 100 and 300, an `exp` of 250 gives
    // level 2 and 300 gives level 3. More experience than the last row asks for adds no level.
    return int(std::count_if(rows.begin(), rows.end(), [exp](const Level& row) { return row.exp <= exp; }));
}

}  // namespace

const std::vector<dGuildFacilityLv>& GuildRecords::FacilityLevels(const Call& call, int facility) {
    const nSystemData& data = call.tables.Data();
    const std::array tables = {&data.sysGuildFacilityGunLv, &data.sysGuildFacilityAidLv,
                               &data.sysGuildFacilityFoodLv, &data.sysGuildFacilityCashLv};
    // The array holds pointers, so the tables aren't copied and the returned reference leads to
    // the master tables, not to this local array. An id out of range throws.
    return **tables.at(size_t(facility - 1));
}

std::optional<GuildRecords::Membership> GuildRecords::MembershipOf(const Call& call) {
    const auto rows =
        call.database.Run("SELECT guild, role FROM guild_members WHERE player = ?", {call.card.player});
    if (rows.empty()) return {};
    return Membership{int(rows[0].Number(0)), static_cast<eAuthentication>(rows[0].Number(1))};
}

int GuildRecords::LevelForExp(const Call& call, int exp) {
    return LevelOf(*call.tables.Data().sysGuildLv, exp);
}

cGuild GuildRecords::Guild(const Call& call, int guild) {
    // The condition on the server makes a guild of another server look like one that doesn't
    // exist, and both give a record with default values.
    const auto rows = call.database.Run(
        R"(SELECT join_type, icon, color, name, notice, exp,
                  (SELECT COUNT(*) FROM guild_members WHERE guild = guilds.id),
                  (SELECT COUNT(*) FROM guild_applications WHERE guild = guilds.id)
           FROM guilds WHERE id = ? AND server = ?)",
        {guild, call.server});
    if (rows.empty()) return {};
    const Database::Row& row = rows[0];
    const auto number = [&row](size_t column) { return int(row.Number(column)); };
    const int level = LevelForExp(call, number(5));
    // Both levels of a guild are the same. Facilities and donations use `maxLv` as the limit for a
    // facility's level.
    return {.id = guild,
            .joinType = static_cast<eJoinType>(row.Number(0)),
            .icon = number(1),
            .color = number(2),
            .name = row.Text(3),
            .notice = row.Text(4),
            .maxLv = level,
            .lv = level,
            .exp = number(5),
            .memberCnt = number(6),
            .joinListCnt = number(7)};
}

std::vector<cGuildFacility> GuildRecords::Facilities(const Call& call, int guild) {
    const auto rows = call.database.Run(
        fmt::format("SELECT {} FROM guilds WHERE id = ?", fmt::join(FacilityColumns, ", ")), {guild});
    if (rows.empty()) return {};
    const int maxLevel = Guild(call, guild).maxLv;
    std::vector<cGuildFacility> facilities;
    for (int id = 1; id <= std::ssize(FacilityColumns); id++) {
        const int exp = int(rows[0].Number(size_t(id - 1)));
        // A facility may have the experience for a higher level than its guild. With experience
        // for level 5 in a guild of level 3 it shows level 3, and it rises with the guild without
        // another donation.
        const int level = std::min(LevelOf(FacilityLevels(call, id), exp), maxLevel);
        facilities.push_back({.facilityId = id, .lv = level, .exp = exp});
    }
    return facilities;
}

std::vector<cGuildMember> GuildRecords::Members(const Call& call, int guild) {
    const DateTime today = GameCalendar::DayStart(call.now);
    std::vector<cGuildMember> members;
    for (const auto& row :
         call.database.Run(fmt::format("SELECT {}, role, message, check_ins, checked_day, quest_day "
                                       "FROM guild_members JOIN player_cards USING (player) "
                                       "WHERE guild = ? ORDER BY role DESC, level DESC, joined_at, player",
                                       PlayerCard::Columns),
                           {guild})) {
        auto& member = members.emplace_back(PlayerCard::FromRow(row).ToRecord<cGuildMember>());
        // From here the columns are read in the order of the SELECT. Each `++column` steps on
        // before it reads, so a new column needs the same place in both.
        size_t column = PlayerCard::ColumnCount;
        member.auth = static_cast<eAuthentication>(row.Number(column));
        member.msg = row.Text(++column);
        member.totalAttend = int(row.Number(++column));
        const DateTime checkedIn(row.Number(++column));
        // A day is stored as the time at which it starts, so equality means that the member has
        // checked in today. He can do so again from the start of tomorrow.
        if (checkedIn == today) member.reattendAt = GameCalendar::DayStart(call.now, 1);
        member.dailyQuest = DateTime(row.Number(++column)) == today;
    }
    return members;
}

cGuildPlay GuildRecords::CallerState(const Call& call) {
    // Starts from the copy in the player's document and clears what the tables decide, so that a
    // player who has left or was banished doesn't keep his old guild. Here -1 means no guild or no
    // request. `rejoinAt` isn't cleared and keeps the document's value if there is no row for it.
    cGuildPlay play = *call.play().playGuild;
    play.guildId = -1;
    play.auth = eAuthentication::None;
    play.totalAttend = 0;
    play.msg.clear();
    play.reqGuildLv = -1;
    play.reqGuildName.clear();
    // The loop also serves as the test for a row: without one, the cleared values stay.
    for (const auto& row :
         call.database.Run("SELECT guild, role, check_ins, message FROM guild_members WHERE player = ?",
                           {call.card.player})) {
        play.guildId = int(row.Number(0));
        play.auth = static_cast<eAuthentication>(row.Number(1));
        play.totalAttend = int(row.Number(2));
        play.msg = row.Text(3);
    }
    for (const auto& row :
         call.database.Run("SELECT guild FROM guild_applications WHERE player = ?", {call.card.player})) {
        const cGuild requested = Guild(call, int(row.Number(0)));
        play.reqGuildLv = requested.lv;
        play.reqGuildName = requested.name;
    }
    for (const auto& row :
         call.database.Run("SELECT rejoin_at FROM guild_standing WHERE player = ?", {call.card.player}))
        play.rejoinAt = DateTime(row.Number(0));
    return play;
}

std::string GuildRecords::GuildNameOf(const Call& call, int64_t player) {
    const auto rows = call.database.Run(
        "SELECT name FROM guild_members JOIN guilds ON id = guild WHERE player = ?", {player});
    return rows.empty() ? "" : rows[0].Text(0);
}

int GuildRecords::MaxMembers(const Call& call, const cGuild& guild) {
    // Level 1 is in row 0. A level below 1 or above the table throws instead of reading a wrong
    // row.
    return call.tables.Data().sysGuildLv->at(size_t(guild.lv - 1)).maxUser;
}

void GuildRecords::AddExp(const Call& call, int guild, int exp) {
    // The database does the sum, so no earlier read is needed and one addition doesn't overwrite
    // another.
    call.database.Run("UPDATE guilds SET exp = exp + ? WHERE id = ?", {exp, guild});
}

void GuildRecords::AddFacilityExp(const Call& call, int guild, int facility, int exp) {
    // Doesn't limit the experience to what the guild's level allows; Donate cuts it before the
    // call.
    call.database.Run(
        fmt::format("UPDATE guilds SET {0} = {0} + ? WHERE id = ?", FacilityColumns.at(size_t(facility - 1))),
        {exp, guild});
}

/*
 * Answers the players' requests about guilds, from looking one up to disbanding it. A typical
 * handler looks up the caller's membership, returns an error code as soon as a condition fails,
 * and only then changes the database, either with its own SQL or through Roster. Most answers are
 * read back from the database at the end through GuildRecords::MakeAnswer, so they show the state
 * after the change. Guild data and waiting times are in tables that other players' requests read
 * too, while the check-in time and the currencies are in the caller's own record. Requests to join
 * can lapse, so the handlers decline old ones before they look for one.
 */
#include "server/features/guild/guilds.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/records/answers/guild.h"
#include "data/records/currency.h"
#include "data/rules/chat_rules.h"
#include "data/rules/game_calendar.h"
#include "data/rules/guild_rules.h"
#include "data/rules/name_rules.h"
#include "engine/base/text.h"
#include "engine/base/word_list.h"
#include "server/features/guild/guild_records.h"
#include "server/features/guild/raid.h"
#include "server/features/guild/roster.h"
#include "server/features/guild/stand_in_guilds.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int GuildsPerPage = 20;

// Returns an SQL expression for the number of members that a guild can have at its level.
std::string MaxMembersExpression(const Call& call) {
    // Goes from the highest level to the lowest, because CASE takes the first WHEN that holds.
    // This needs a table sorted by rising experience. Suppose it has 0 exp for 20 members and 100
    // exp for 25: the result is `CASE WHEN exp >= 100 THEN 25 WHEN exp >= 0 THEN 20 END`, and a
    // guild with 150 exp gets 25. In rising order it would get 20.
    const auto& levels = *call.tables.Data().sysGuildLv;
    std::string expression = "CASE";
    for (auto level = levels.rbegin(); level != levels.rend(); ++level)
        expression += fmt::format(" WHEN exp >= {} THEN {}", level->exp, level->maxUser);
    return expression + " END";
}

// Finds a request to any guild, so a player can have only one open at a time. It doesn't look at
// the request's age; callers run Roster::DeclineOldRequests first.
bool HasApplied(const Call& call) {
    return !call.database.Run("SELECT 1 FROM guild_applications WHERE player = ?", {call.card.player})
                .empty();
}

// Returns why the caller can't join any guild now, or NONE if he can. Returns `tooEarly` if he left his last
// guild too recently.
eErrorCode CheckCanJoin(Call& call, eErrorCode tooEarly) {
    const nSystemData& tables = call.tables.Data();
    // Has to come before HasApplied below, or a lapsed request would still keep the player from
    // joining elsewhere.
    Roster::DeclineOldRequests(call.database, call.now);
    if (!tables.sysGuild->isOpen || call.card.stage < tables.constData->guildOpenStage)
        return eErrorCode::NOT_MATCHED_STAGE;
    if (GuildRecords::MembershipOf(call)) return eErrorCode::GUILD_JOIN_GUILD;
    if (HasApplied(call)) return eErrorCode::GUILD_JOIN_OTHER;
    // This check comes last, so `tooEarly` is returned only if the waiting time is the sole
    // obstacle. The player can join again from the very tick of `rejoinAt`.
    return GuildRecords::CallerState(call).rejoinAt > call.now ? tooEarly : eErrorCode::NONE;
}

// A ban holds for one guild and ends by itself: a row whose `until` has passed no longer matches,
// even if it is still in the table.
bool IsBanished(const Call& call, int guild) {
    return !call.database
                .Run("SELECT 1 FROM guild_bans WHERE guild = ? AND player = ? AND until > ?",
                     {guild, call.card.player, call.now.Ticks()})
                .empty();
}

// Returns the text as it is stored for others to read, or nothing if it is too long or has a banned word.
std::optional<std::string> CleanText(const Call& call, const std::string& text, int maxLength) {
    // The text is cleaned and trimmed before it is checked, so the limit and the word list apply
    // to exactly what gets stored. `trimmed` only points into `clean`, hence the copy in the
    // return. Callers must test the optional and not the text, since an empty text is a valid
    // result.
    const std::string clean = ChatRules::RemoveInvalidCharacters(text);
    const std::string_view trimmed = Text::Trim(clean);
    if (Text::Length(trimmed) > maxLength || call.bannedWords.HasWordIn(trimmed)) return {};
    return std::string(trimmed);
}

// Unlike CleanText, this repairs nothing: a name is either taken exactly as sent or refused. Both
// length limits are themselves allowed.
bool IsValidGuildName(const Call& call, const std::string& name) {
    const int length = Text::Length(name);
    return length >= GuildRules::MinNameLength && length <= GuildRules::MaxNameLength &&
           NameRules::IsValidName(name) && !call.bannedWords.HasWordIn(name);
}

// Returns whether the guild's emblem and its join type exist.
bool HasValidSettings(const Call& call, const cGuild& guild) {
    // Emblems and colors are numbered from 1, and the constants are the last valid numbers. The
    // join type comes from the request, so it can hold a number that is neither of the two.
    const dConst& rules = *call.tables.Data().constData;
    return guild.icon >= 1 && guild.icon <= rules.guildMarkIcon && guild.color >= 1 &&
           guild.color <= rules.guildMarkBg &&
           (guild.joinType == eJoinType::Free || guild.joinType == eJoinType::Approval);
}

// The last step of both Leave and Disband. It doesn't check the role, so its callers must do that
// first. A player who leaves on Monday at 15:00 can join or create a guild again on Tuesday at
// 15:00.
nGuildSimpleReturn LeaveGuild(Call& call) {
    constexpr int hoursWithoutGuild = 24;
    Roster::RemoveMember(call.database, call.card.player, eJoin::NotJoined, Roster::DecidedBy::Player);
    call.database.Run("UPDATE guild_standing SET rejoin_at = ? WHERE player = ?",
                      {call.now.AddHours(hoursWithoutGuild).Ticks(), call.card.player});
    return GuildRecords::MakeAnswer<nGuildSimpleReturn>(call);
}

}  // namespace

Reply<nGuildInfo> Guilds::Info(Call& call) {
    // These three steps can change the caller's state, so they run before the answer is read. The
    // membership is looked up after AcceptRequest, so that a player who was accepted just now
    // already counts as a member.
    Roster::DeclineOldRequests(call.database, call.now);
    StandInGuilds::AcceptRequest(call);
    if (const auto membership = GuildRecords::MembershipOf(call))
        Roster::ReplaceAbsentLeader(call.database, membership->guild, call.card.player, call.now);
    auto info = GuildRecords::MakeAnswer<nGuildInfo>(call);
    // These defaults stay if the player has no row in guild_standing. Then the previous and the
    // current role are equal, and there is nothing to announce.
    info.curAuth = info.prevAuth = info.playGuild->auth;
    // The guild screen announces what differs from the state and the role that the player was told last.
    for (const auto& row :
         call.database.Run("SELECT join_state, told_state, told_role FROM guild_standing WHERE player = ?",
                           {call.card.player})) {
        info.curJoin = static_cast<eJoin>(row.Number(0));
        info.prevJoin = static_cast<eJoin>(row.Number(1));
        info.prevAuth = static_cast<eAuthentication>(row.Number(2));
    }
    // Must follow the query above: if it ran first, the previous state would equal the current one
    // and no change would ever be announced. As it is, a change shows up in one answer, and the
    // next one reports equal states. The role comes from `curAuth`, because this table holds only
    // the role that was told.
    call.database.Run("UPDATE guild_standing SET told_state = join_state, told_role = ? WHERE player = ?",
                      {int(info.curAuth), call.card.player});
    info.playGuildSos = Raid::CallerState(call);
    if (info.guild) info.guildSos = Raid::GuildState(call, info.guild->id);
    return info;
}

Reply<nGuildListReturn> Guilds::List(Call& call, const nIdStatRequest& request) {
    constexpr int byRank = 1;
    const bool ranked = request.id == byRank;
    // Both variants start at FROM and have the server as their single placeholder, so the same
    // text serves for a page and for the count below.
    const std::string source = ranked
                                   ? "FROM guilds WHERE server = ?"
                                   : fmt::format(
                                         "FROM guilds WHERE server = ? AND "
                                         "(SELECT COUNT(*) FROM guild_members WHERE guild = guilds.id) < {}",
                                         MaxMembersExpression(call));
    // The id settles ties, so guilds with equal values keep their order from page to page. The
    // page number has 64 bits because a large one from the request would overflow an int when
    // multiplied by the page size.
    const auto page = [&](int64_t number) {
        return call.database.Run(fmt::format("SELECT id {} ORDER BY {} DESC, id LIMIT ? OFFSET ?", source,
                                             ranked ? "exp" : "visited_at"),
                                 {call.server, GuildsPerPage, number * GuildsPerPage});
    };
    auto guilds = page(std::max(request.status, 0));
    if (guilds.empty()) {  // Past the last page, the list starts over.
        const int64_t count = call.database.Run("SELECT COUNT(*) " + source, {call.server})[0].Number(0);
        // Rounds the number of pages up and wraps the requested one. With 45 guilds there are (45
        // + 19) / 20 = 3 pages, so page 7 becomes page 1, which has guilds 21 to 40. The check of
        // `count` prevents a division by zero when no guild qualifies.
        if (count > 0) guilds = page(request.status % ((count + GuildsPerPage - 1) / GuildsPerPage));
    }
    nGuildListReturn answer;
    for (const auto& row : guilds) answer.result.push_back(GuildRecords::Guild(call, int(row.Number(0))));
    return answer;
}

Reply<nGuildListReturn> Guilds::Search(Call& call, const nIdStr& request) {
    nGuildListReturn answer;
    // Finds only the whole name, in any case, and not parts of it. Create stores `lower_name` with
    // the same ToLower and refuses a name in use, so one result is the most to expect. No match
    // gives an empty list and no error.
    for (const auto& row : call.database.Run("SELECT id FROM guilds WHERE server = ? AND lower_name = ?",
                                             {call.server, Text::ToLower(Text::Trim(request.id))}))
        answer.result.push_back(GuildRecords::Guild(call, int(row.Number(0))));
    return answer;
}

Reply<nGuildDetailReturn> Guilds::Details(Call& call, const nIdCnt& request) {
    if (GuildRecords::Guild(call, request.sid).lv == 0) return eErrorCode::GUILD_NO_GUILD;
    nGuildDetailReturn answer{.guildMembers = GuildRecords::Members(call, request.sid)};
    for (const cGuildFacility& facility : GuildRecords::Facilities(call, request.sid))
        answer.facilityLvs.push_back(facility.lv);
    return answer;
}

Reply<nGuildReturn> Guilds::Create(Call& call, const cGuild& request) {
    // Everything that can refuse the request comes before the insertion, and the payment is the
    // last of these checks, so a refused player keeps his gems.
    if (const eErrorCode refusal = CheckCanJoin(call, eErrorCode::GUILD_CREATE_TIME);
        refusal != eErrorCode::NONE)
        return refusal;
    if (!IsValidGuildName(call, request.name)) return eErrorCode::GUILD_NAME_INVALID;
    // Names that differ only in case count as the same, but two servers can each have a guild of
    // that name.
    const std::string lowerName = Text::ToLower(request.name);
    if (!call.database
             .Run("SELECT 1 FROM guilds WHERE server = ? AND lower_name = ?", {call.server, lowerName})
             .empty())
        return eErrorCode::GUILD_NAME_USED;
    const auto notice = CleanText(call, request.notice, GuildRules::MaxNoticeLength);
    if (!notice || !HasValidSettings(call, request)) return eErrorCode::INVALID_DATA;
    if (!Pay(call.player(), GoodsType::Currency, Currency::Gems, call.tables.Data().sysGuild->price))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    // Takes only the name, the notice, the emblem and the join type from the request; other fields
    // that the client may have filled in are ignored. The returned id is needed to enter the
    // founder as the owner.
    const auto founded = call.database.Run(
        R"(INSERT INTO guilds (server, name, lower_name, notice, icon, color, join_type)
           VALUES (?, ?, ?, ?, ?, ?, ?) RETURNING id)",
        {call.server, request.name, lowerName, *notice, request.icon, request.color, int(request.joinType)});
    Roster::AddMember(call.database, call.card.player, int(founded[0].Number(0)), eAuthentication::Owner,
                      call.now, Roster::DecidedBy::Player);
    return GuildRecords::MakeAnswer<nGuildReturn>(call);
}

Reply<nGuildReturn> Guilds::Join(Call& call, const nIdCnt& request) {
    if (const eErrorCode refusal = CheckCanJoin(call, eErrorCode::GUILD_JOIN_TIME);
        refusal != eErrorCode::NONE)
        return refusal;
    const cGuild guild = GuildRecords::Guild(call, request.sid);
    if (guild.lv == 0) return eErrorCode::GUILD_NO_GUILD;
    if (IsBanished(call, guild.id)) return eErrorCode::GUILD_JOIN_BANISH;
    // Applies to guilds that need approval as well, so nobody can send a request to a full guild.
    if (guild.memberCnt >= GuildRecords::MaxMembers(call, guild)) return eErrorCode::GUILD_JOIN_FULL;
    // A request leaves the player without a guild for now, while a free guild takes him at once as
    // a normal member.
    if (guild.joinType == eJoinType::Approval)
        Roster::AddRequest(call.database, call.card.player, guild.id, call.now);
    else
        Roster::AddMember(call.database, call.card.player, guild.id, eAuthentication::Normal, call.now,
                          Roster::DecidedBy::Player);
    return GuildRecords::MakeAnswer<nGuildReturn>(call);
}

Reply<nIdLv> Guilds::CancelRequest(Call& call, const nIdCnt&) {
    if (GuildRecords::MembershipOf(call)) return eErrorCode::GUILD_JOIN_GUILD;
    // Without this, a player could cancel a request that has already lapsed instead of getting
    // GUILD_NO_JOIN_REQ.
    Roster::DeclineOldRequests(call.database, call.now);
    if (!HasApplied(call)) return eErrorCode::GUILD_NO_JOIN_REQ;
    call.database.Run("DELETE FROM guild_applications WHERE player = ?", {call.card.player});
    return nIdLv{1, 0};  // The client ignores these values.
}

Reply<nGuildSimpleReturn> Guilds::CheckIn(Call& call, const nIdCnt&) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    // The time of the next check-in is stored with the player, so that he can't check in again in another
    // guild.
    cGuildPlay& play = *call.play().playGuild;
    if (play.reattendAt > call.now) return eErrorCode::UNABLE_REWARD;
    // The next check-in is possible from the start of the next game day, not 24 hours later.
    // Somebody who checks in late in the evening can do so again soon after the day changes.
    play.reattendAt = GameCalendar::DayStart(call.now, 1);
    const dGuildSys& rules = *call.tables.Data().sysGuild;
    // The player gets both currencies himself, while the experience goes to the guild.
    Grant(call.player(), GoodsType::Currency, Currency::FreeGems, rules.rewardCount1);
    Grant(call.player(), GoodsType::Currency, Currency::GuildCoin, rules.rewardCount2);
    GuildRecords::AddExp(call, membership->guild, rules.rewardExp);
    call.database.Run("UPDATE guild_members SET check_ins = check_ins + 1, checked_day = ? WHERE player = ?",
                      {GameCalendar::DayStart(call.now).Ticks(), call.card.player});
    return GuildRecords::MakeAnswer<nGuildSimpleReturn>(call);
}

Reply<nGuildSimpleReturn> Guilds::SetMessage(Call& call, const nIdStr& request) {
    if (!GuildRecords::MembershipOf(call)) return eErrorCode::GUILD_NO_GUILDJOINED;
    const auto message = CleanText(call, request.id, GuildRules::MaxMessageLength);
    if (!message) return eErrorCode::INVALID_DATA;
    call.database.Run("UPDATE guild_members SET message = ? WHERE player = ?", {*message, call.card.player});
    return GuildRecords::MakeAnswer<nGuildSimpleReturn>(call);
}

Reply<nGuildSimpleReturn> Guilds::Edit(Call& call, const cGuild& request) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    // Relies on the numeric order of the roles: whatever is below Manager is refused.
    if (membership->role < eAuthentication::Manager) return eErrorCode::GUILD_NO_AUTH;
    const auto notice = CleanText(call, request.notice, GuildRules::MaxNoticeLength);
    if (!notice || !HasValidSettings(call, request)) return eErrorCode::INVALID_DATA;
    // Overwrites all four settings, so a request must repeat those that stay the same. The guild
    // is taken from the caller's membership and not from the request, and a different name in the
    // request has no effect.
    call.database.Run("UPDATE guilds SET notice = ?, icon = ?, color = ?, join_type = ? WHERE id = ?",
                      {*notice, request.icon, request.color, int(request.joinType), membership->guild});
    return GuildRecords::MakeAnswer<nGuildSimpleReturn>(call);
}

Reply<nGuildSimpleReturn> Guilds::Leave(Call& call, const nIdCnt&) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    // The owner can't simply walk out, which would leave the guild without a leader. He has to
    // hand it over first or disband it.
    if (membership->role == eAuthentication::Owner) return eErrorCode::GUILD_NO_AUTH;
    return LeaveGuild(call);
}

Reply<nGuildSimpleReturn> Guilds::Disband(Call& call, const nIdCnt&) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    // The count includes the owner, so 1 means that he is alone.
    if (membership->role != eAuthentication::Owner ||
        GuildRecords::Guild(call, membership->guild).memberCnt > 1)
        return eErrorCode::GUILD_NO_AUTH;
    // LeaveGuild then removes the former owner's own membership and gives him the same waiting
    // time as anybody who leaves.
    Roster::DeleteGuild(call.database, membership->guild);
    return LeaveGuild(call);
}

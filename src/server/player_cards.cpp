/*
 * Keeps the table `player_cards` in step with the players' documents and answers lookups from it
 * without loading a document. The lookups by key, by number and by code go through Find, which
 * adds a condition to one shared SELECT, and FromRow turns the row into a card. The generators
 * draw at random until a lookup finds no owner, so a new code or name is taken only once Write has
 * stored it.
 */
#include "server/player_cards.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "engine/base/text.h"
#include "server/player.h"

PlayerCard PlayerCard::FromRow(const Database::Row& row) {
    // The positions follow the order of PlayerCard::Columns, so a new column must be added in both
    // places, and in ColumnCount. Column 0 is read without this helper, because the player's
    // number has 64 bits and int would cut it.
    const auto number = [&row](size_t column) { return int(row.Number(column)); };
    return {.player = row.Number(0),
            .code = row.Text(1),
            .name = row.Text(2),
            .level = number(3),
            .icon = number(4),
            .title = number(5),
            .outfit = number(6),
            .weapon = number(7),
            .stage = number(8),
            .seenAt = DateTime(row.Number(9)),
            .standIn = number(10) != 0};
}

// The condition becomes part of the SQL text, so it must be fixed text with a ? for each value;
// what comes from requests belongs in `values`. Only the first row is used, so a condition should
// match one player at most.
std::optional<PlayerCard> PlayerCards::Find(const char* condition,
                                            const std::vector<Database::Value>& values) {
    const auto rows = database_.Run(
        fmt::format("SELECT {} FROM player_cards WHERE {}", PlayerCard::Columns, condition), values);
    if (rows.empty()) return {};
    return PlayerCard::FromRow(rows[0]);
}

std::optional<PlayerCard> PlayerCards::CardOf(const PlayerKey& key) {
    return Find("account = ? AND server = ?", {key.account, key.server});
}

std::optional<PlayerCard> PlayerCards::CardOf(int64_t player) {
    return Find("player = ?", {player});
}

std::optional<PlayerCard> PlayerCards::FindByCode(int server, std::string_view code) {
    return Find("server = ? AND code = ?", {server, code});
}

bool PlayerCards::IsNameTaken(int server, std::string_view name) {
    // SQLite knows the upper and lower case of English letters only.
    const std::string lowerName = Text::ToLower(name);
    // Goes through the names of the whole server, since the comparison needs our own lower case.
    // The cost grows with the number of players.
    return std::ranges::any_of(
        database_.Run("SELECT name FROM player_cards WHERE server = ?", {server}),
        [&lowerName](const Database::Row& row) { return Text::ToLower(row.Text(0)) == lowerName; });
}

// Returns a code that no player has, and almost certainly no deleted one had: devices tell players apart by
// it. The server's own random numbers could repeat the code of a deleted player, because a seed repeats them.
std::string PlayerCards::GenerateCode(int server) {
    std::random_device unseeded;
    while (true)
        if (std::string code = fmt::format("{:08X}", unseeded()); !FindByCode(server, code)) return code;
}

// Returns longer names if many are taken.
std::string PlayerCards::GenerateName(int server, Random& random) {
    // The upper end is 0x10000 for the first try, 0x20000 for the second, and 0x10000000 from the
    // thirteenth on. Without that limit the doubling would soon overflow an int.
    constexpr int minNumber = 0x1000, maxNumber = 0x1000'0000;
    for (int end = 0x1'0000;; end = std::min(end * 2, maxNumber))
        if (std::string name = fmt::format("BWK{:X}", random.Int(minNumber, end)); !IsNameTaken(server, name))
            return name;
}

void PlayerCards::Write(const PlayerKey& key, const Player& player) {
    const cPlayData& user = *player.play.playUser;
    const cPlayCostume& looks = *player.play.playCostumeInfo;
    // RETURNING gives a row only if a card was there to update, which decides between the two
    // statements below.
    const auto updated = database_.Run(
        R"(UPDATE player_cards
           SET level = ?, icon = ?, title = ?, outfit = ?, weapon = ?, stage = ?, seen_at = ?
           WHERE account = ? AND server = ? RETURNING player)",
        {user.playerLv, user.playerIcon, user.playerTitle, looks.outfitId, looks.weaponId, user.clearStage,
         player.seenAt.Ticks(), key.account, key.server});
    if (updated.empty())
        database_.Run(
            R"(INSERT INTO player_cards
                   (account, server, code, name, level, icon, title, outfit, weapon, stage, seen_at, stand_in)
               VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?))",
            {key.account, key.server, user.userCode, user.playerName, user.playerLv, user.playerIcon,
             user.playerTitle, looks.outfitId, looks.weaponId, user.clearStage, player.seenAt.Ticks(),
             key.account.starts_with(PlayerKey::StandInPrefix)});
    else  // Names are updated separately, because they are in an index and seldom change.
        database_.Run(
            R"(UPDATE player_cards SET code = ?, name = ?
               WHERE account = ? AND server = ? AND (code <> ? OR name <> ?))",
            {user.userCode, user.playerName, key.account, key.server, user.userCode, user.playerName});
}

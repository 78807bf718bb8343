#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/random.h"
#include "server/database.h"

struct Player;

// An account has at most one player on each server.
struct PlayerKey {
    // Accounts that begin with it belong to stand-ins. Nobody can sign in to them.
    static constexpr char StandInPrefix = '~';

    std::string account;
    int server = 0;
};

// What others see of a player. Lists of players are made from cards, without loading the players:
//
//     for (const auto& row : database.Run(fmt::format(
//              "SELECT {}, role FROM guild_members JOIN player_cards USING (player) WHERE guild = ?",
//              PlayerCard::Columns), {guild})) {
//         auto member = PlayerCard::FromRow(row).ToRecord<cGuildMember>();
//         member.auth = static_cast<eAuthentication>(row.Number(PlayerCard::ColumnCount));
//         …
struct PlayerCard {
    int64_t player = 0;  // Identifies the player in other tables.
    std::string code, name;
    int level = 0, icon = 0, title = 0, outfit = 0, weapon = 0;
    int stage = 0;         // The highest cleared stage, or 0.
    DateTime seenAt;       // When the player last changed something.
    bool standIn = false;  // Made up by the server.

    static constexpr const char* Columns =
        "player_cards.player, player_cards.code, player_cards.name, player_cards.level, player_cards.icon, "
        "player_cards.title, player_cards.outfit, player_cards.weapon, player_cards.stage, "
        "player_cards.seen_at, player_cards.stand_in";
    static constexpr size_t ColumnCount = 11;
    // Reads a row that begins with these columns.
    static PlayerCard FromRow(const Database::Row& row);

    // Returns an answer's record of the player, filled with the card's values.
    template <class Record>
    Record ToRecord() const {
        Record record;
        record.userCode = code;
        record.playerName = name;
        record.playerLv = level;
        record.playerIcon = icon;
        if constexpr (requires { record.playerTitle; }) record.playerTitle = title;
        if constexpr (requires { record.costumeView; }) record.costumeView = outfit;
        if constexpr (requires { record.weaponView; }) record.weaponView = weapon;
        if constexpr (requires { record.lastConnectAt; }) record.lastConnectAt = seenAt;
        if constexpr (requires { record.standIn; }) record.standIn = standIn;
        return record;
    }
};

// The cards of all players. Names and codes are unique on each server.
class PlayerCards {
public:
    explicit PlayerCards(Database& database) : database_(database) {}

    std::optional<PlayerCard> CardOf(const PlayerKey& key);
    std::optional<PlayerCard> CardOf(int64_t player);
    std::optional<PlayerCard> FindByCode(int server, std::string_view code);
    // Also returns true for "wolf" if there is a "Wolf", who could be mistaken for him.
    bool IsNameTaken(int server, std::string_view name);

    // These two return an unused code and an unused name for a new player.
    std::string GenerateCode(int server);
    std::string GenerateName(int server, Random& random);

    // Writes the player's card. The table `players` must contain the player already.
    void Write(const PlayerKey& key, const Player& player);

private:
    std::optional<PlayerCard> Find(const char* condition, const std::vector<Database::Value>& values);

    Database& database_;
};

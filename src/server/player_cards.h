#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/random.h"
#include "server/database.h"

struct Player;

// An account has one player on each server.
struct PlayerKey {
    // Such accounts are the server's own: nobody signs in to them, and their players are stand-ins.
    static constexpr char StandInMark = '~';

    std::string account;
    int server = 0;
};

// What others see of a player. Every list is made of cards, so that none reads another player's document:
//
//     for (const auto& row : database.Run(fmt::format(
//              "SELECT {}, role FROM guild_members JOIN player_cards USING (player) WHERE guild = ?",
//              PlayerCard::Columns), {guild})) {
//         auto member = PlayerCard::From(row).As<cGuildMember>();
//         member.auth = static_cast<eAuthentication>(row.Number(PlayerCard::ColumnCount));
//         …
struct PlayerCard {
    int64_t player = 0;  // names the player in other tables
    std::string code, name;
    int level = 0, icon = 0, title = 0, outfit = 0, weapon = 0;
    int stage = 0;         // the highest one cleared; players without one appear in no list
    DateTime seenAt;       // when the player last changed something
    bool standIn = false;  // made up by the server

    static constexpr const char* Columns =
        "player_cards.player, player_cards.code, player_cards.name, player_cards.level, player_cards.icon, "
        "player_cards.title, player_cards.outfit, player_cards.weapon, player_cards.stage, "
        "player_cards.seen_at, player_cards.stand_in";
    static constexpr size_t ColumnCount = 11;
    static PlayerCard From(const Database::Row& row);  // whose first columns these are

    // An answer's record of a player, with all that the card tells of it.
    template <class Record>
    Record As() const {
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

// The cards of all players, whose names and codes are unique on their server.
class PlayerCards {
public:
    explicit PlayerCards(Database& database) : database_(database) {}

    std::optional<PlayerCard> Of(const PlayerKey& key);
    std::optional<PlayerCard> Of(int64_t player);
    std::optional<PlayerCard> WithCode(int server, std::string_view code);
    bool NameIsTaken(int server, std::string_view name);

    // For a new player.
    std::string FreeCode(int server);
    std::string FreeName(int server, Random& dice);

    void Write(const PlayerKey& key, const Player& player);  // whose document is there already

private:
    std::optional<PlayerCard> Find(const char* condition, const std::vector<Database::Value>& values);

    Database& database_;
};

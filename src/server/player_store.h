#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "server/player.h"
#include "server/player_cards.h"

// Thrown where a player's document can't be read: that is not the same as no player.
struct DamagedPlayer {
    PlayerKey key;
    std::string cause;
};

// The players in the database, a document each, with the last answers that they were given. Whatever it is
// told belongs to the transaction that is open.
class PlayerStore {
public:
    static constexpr int LastServer = 20;  // they are numbered from 1

    // `prepare` sees each player that is read.
    PlayerStore(Database& database, PlayerCards& cards, std::function<void(Player&)> prepare);

    std::optional<Player> Load(const PlayerKey& key);
    void Keep(const PlayerKey& key, const Player& player);  // with the card
    void Erase(const PlayerKey& key);                       // with all that is known of it
    void SetAside(const PlayerKey& key);  // a damaged one: it is kept, and its place is free

    std::vector<PlayerKey> All();
    std::optional<Player> WithCode(int server, std::string_view code);  // a damaged one isn't found

    std::optional<std::string> AnswerTo(const PlayerKey& key, std::string_view request);
    void KeepAnswer(const PlayerKey& key, std::string_view request, std::string_view answer);

    // Earlier versions had no cards, and names that were given twice: then the first player keeps it.
    void WriteMissingCards(Random& dice);
    // Takes over players from still earlier versions, which kept a file for each. The files stay, under
    // another name.
    void TakeOverFiles(const std::string& folder);

private:
    std::optional<Player> Read(std::string_view document, std::string* error = nullptr) const;
    std::optional<std::string> Document(const PlayerKey& key);
    void Put(const PlayerKey& key, std::string_view document);
    void Remove(const PlayerKey& key);  // and his guild goes on without him

    Database& database_;
    PlayerCards& cards_;
    const std::function<void(Player&)> prepare_;
};

#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "server/player.h"
#include "server/player_cards.h"

// Thrown if a player's document can't be read. A missing player is no error.
struct DamagedPlayer {
    PlayerKey key;
    std::string cause;
};

// Stores the players in the database, each in one document, and the last answers that they got. All changes
// but those of ImportFiles belong to the open transaction.
class PlayerStore {
public:
    static constexpr int MaxServerNumber = 20;  // The first server has number 1.

    // Calls `prepare` with each player that it reads.
    PlayerStore(Database& database, PlayerCards& cards, std::function<void(Player&)> prepare);

    std::optional<Player> Load(const PlayerKey& key);
    void Save(const PlayerKey& key, const Player& player);  // Writes the document and the player card.
    void Erase(const PlayerKey& key);  // Deletes everything about the player but chat reports.
    // Moves a damaged document to the table `damaged_players`, so that its owner can begin anew.
    void MoveToDamaged(const PlayerKey& key);

    std::vector<PlayerKey> ListKeys();
    std::optional<Player> FindByCode(int server, std::string_view code);  // Skips damaged players.

    std::optional<std::string> FindAnswer(const PlayerKey& key, std::string_view requestId);
    void SaveAnswer(const PlayerKey& key, std::string_view requestId, std::string_view answer);

    // Writes the player cards of players from earlier versions, which had none. If several players have the
    // same name, only the first one keeps it.
    void WriteMissingCards(Random& random);
    // Imports players from still earlier versions, which had a file ACCOUNT.SERVER.json for each. The files
    // are renamed, not deleted.
    void ImportFiles(const std::string& folder);

private:
    std::optional<Player> Parse(std::string_view document, std::string* error = nullptr) const;
    std::optional<std::string> ReadDocument(const PlayerKey& key);
    void WriteDocument(const PlayerKey& key, std::string_view document);
    // Deletes the player, but not the documents that MoveToDamaged has kept of him. A guild that he led gets
    // another leader, or is deleted if it has no other members.
    void Remove(const PlayerKey& key);

    Database& database_;
    PlayerCards& cards_;
    const std::function<void(Player&)> prepare_;
};

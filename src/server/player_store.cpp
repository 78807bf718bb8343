/*
 * Moves players between their JSON documents in the table `players` and Player objects, and keeps
 * recent answers by request id. Load and FindByCode pass documents through Parse, which checks and
 * prepares the player; Save writes the document and then the card made from it. Deleting goes
 * through Remove, which also looks after the player's guild. For older data, ImportFiles copies
 * files in as raw text and WriteMissingCards then gives the stored players their cards.
 */
#include "server/player_store.h"

#include <charconv>
#include <cstdio>

#include "data/rules/name_rules.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "server/features/guild/roster.h"

namespace {

constexpr int AnswersKept = 16;  // More than the requests that a client sends at once.

// Returns the account that a file is named after. "_2e" in the name stands for the character 0x2E.
std::string AccountOf(std::string_view name) {
    // "a_2eb" becomes "a.b": at the underscore the next two characters are read as hexadecimal,
    // and `i` skips them. An underscore with fewer than two characters after it stays as it is.
    // The character is unsigned so that values above 7F fit, as in "_c3".
    std::string account;
    for (size_t i = 0; i < name.size(); i++) {
        auto character = static_cast<unsigned char>(name[i]);
        if (character == '_' && i + 2 < name.size()) {
            std::from_chars(name.data() + i + 1, name.data() + i + 3, character, 16);
            i += 2;
        }
        account += char(character);
    }
    return account;
}

}  // namespace

PlayerStore::PlayerStore(Database& database, PlayerCards& cards, std::function<void(Player&)> prepare)
    : database_(database), cards_(cards), prepare_(std::move(prepare)) {}

// Returns nothing if the JSON can't be read or the player has no code, and explains why if `error`
// isn't null. `prepare_` runs last, so it can rely on `playUser` being there.
std::optional<Player> PlayerStore::Parse(std::string_view document, std::string* error) const {
    std::optional<Player> player{std::in_place};
    if (!Json::Read(document, FieldsOf<Player>(), &*player, error, Json::Form::Saved)) return {};
    if (!player->play.playUser || player->play.playUser->userCode.empty()) {
        if (error) *error = "it has no player code";
        return {};
    }
    prepare_(*player);
    return player;
}

// Returns the stored text unparsed, so that a missing player can be told from a damaged one.
std::optional<std::string> PlayerStore::ReadDocument(const PlayerKey& key) {
    const auto rows = database_.Run("SELECT document FROM players WHERE account = ? AND server = ?",
                                    {key.account, key.server});
    if (rows.empty()) return {};
    return rows[0].Text(0);
}

std::optional<Player> PlayerStore::Load(const PlayerKey& key) {
    const auto document = ReadDocument(key);
    if (!document) return {};
    std::string error;
    auto player = Parse(*document, &error);
    if (!player) throw DamagedPlayer{key, error};
    return player;
}

// A conflict updates the row in place. It keeps its rowid, and with it the player's position in
// ListKeys and WriteMissingCards.
void PlayerStore::WriteDocument(const PlayerKey& key, std::string_view document) {
    database_.Run(R"(INSERT INTO players (account, server, document) VALUES (?, ?, ?)
                     ON CONFLICT (account, server) DO UPDATE SET document = excluded.document)",
                  {key.account, key.server, document});
}

// The document goes first, because a card may only be written for a player that `players`
// contains.
void PlayerStore::Save(const PlayerKey& key, const Player& player) {
    WriteDocument(key, Json::Write(FieldsOf<Player>(), &player, Json::Form::Saved));
    cards_.Write(key, player);
}

void PlayerStore::Remove(const PlayerKey& key) {
    // Looked up before the deletion, because the query needs the player's card and membership,
    // which needn't outlast him. The new leader is chosen afterwards, when the old one is gone.
    const auto guilds = database_.Run(
        R"(SELECT guild FROM guild_members JOIN player_cards USING (player)
           WHERE account = ? AND server = ?)",
        {key.account, key.server});
    database_.Run("DELETE FROM players WHERE account = ? AND server = ?", {key.account, key.server});
    for (const auto& row : guilds) Roster::ReplaceDeletedLeader(database_, int(row.Number(0)));
}

void PlayerStore::Erase(const PlayerKey& key) {
    Remove(key);
    // Remove spares these documents for the sake of MoveToDamaged, so erasing must delete them
    // itself.
    database_.Run("DELETE FROM damaged_players WHERE account = ? AND server = ?", {key.account, key.server});
    database_.PurgeDeletionsOnCommit();
}

void PlayerStore::MoveToDamaged(const PlayerKey& key) {
    // Copies the text as it is, since it can't be parsed. This must come before Remove, which
    // deletes the row that it reads.
    database_.Run(R"(INSERT INTO damaged_players
                     SELECT account, server, document FROM players WHERE account = ? AND server = ?)",
                  {key.account, key.server});
    Remove(key);
}

std::vector<PlayerKey> PlayerStore::ListKeys() {
    std::vector<PlayerKey> keys;
    for (const auto& row : database_.Run("SELECT account, server FROM players ORDER BY rowid"))
        keys.push_back({row.Text(0), int(row.Number(1))});
    return keys;
}

std::optional<Player> PlayerStore::FindByCode(int server, std::string_view code) {
    const auto rows = database_.Run(
        R"(SELECT document FROM player_cards JOIN players USING (account, server)
           WHERE server = ? AND code = ?)",
        {server, code});
    // No `error` is passed and nothing is thrown: a damaged document looks like an unknown code
    // here, unlike in Load.
    return rows.empty() ? std::nullopt : Parse(rows[0].Text(0));
}

std::optional<std::string> PlayerStore::FindAnswer(const PlayerKey& key, std::string_view requestId) {
    const auto rows =
        database_.Run("SELECT answer FROM answers WHERE account = ? AND server = ? AND request = ?",
                      {key.account, key.server, requestId});
    if (rows.empty()) return {};
    return rows[0].Text(0);
}

void PlayerStore::SaveAnswer(const PlayerKey& key, std::string_view requestId, std::string_view answer) {
    database_.Run("INSERT INTO answers (account, server, request, answer) VALUES (?, ?, ?, ?)",
                  {key.account, key.server, requestId, answer});
    // Skips the player's 16 newest answers and deletes the rest: when a 17th is saved, the oldest
    // goes. SQLite allows OFFSET only after LIMIT, and -1 means no limit.
    database_.Run(R"(DELETE FROM answers WHERE number IN (
                         SELECT number FROM answers WHERE account = ? AND server = ?
                         ORDER BY number DESC LIMIT -1 OFFSET ?))",
                  {key.account, key.server, AnswersKept});
}

void PlayerStore::WriteMissingCards(Random& random) {
    // The LEFT JOIN leaves `player` NULL where there is no card. The order by rowid decides who
    // comes first and so keeps a disputed name.
    for (const auto& row : database_.Run(
             R"(SELECT account, server FROM players
                LEFT JOIN player_cards USING (account, server)
                WHERE player IS NULL ORDER BY players.rowid)")) {
        const PlayerKey key{row.Text(0), int(row.Number(1))};
        try {
            // The key comes from `players`, so Load finds a document or throws. Nothing is written
            // before Save, so a damaged player stays unchanged and the loop goes on with the next
            // one.
            Player player = *Load(key);
            cPlayData& user = *player.play.playUser;
            if (cards_.FindByCode(key.server, user.userCode)) user.userCode = cards_.GenerateCode(key.server);
            if (!NameRules::IsValidName(user.playerName) || cards_.IsNameTaken(key.server, user.playerName))
                user.playerName = cards_.GenerateName(key.server, random);
            // Must be set before Save, which copies it to the card as the time when the player was
            // last seen.
            player.seenAt = user.lastTime;
            Save(key, player);
        } catch (const DamagedPlayer&) {
            // The owner of the damaged player gets an error when he signs in.
        }
    }
}

// Stores all documents in one transaction and renames the files only after the commit. If the
// program stops in between, the next call finds the files again and leaves the players that are
// already stored alone.
void PlayerStore::ImportFiles(const std::string& folder) {
    std::vector<std::string> imported;
    Database::Transaction transaction(database_);
    for (const std::string& name : Files::List(folder, ".json")) {
        const auto parts = Text::Split(name, '.');
        PlayerKey key;
        // "a_2eb.3.json" has three parts: the account, server 3 and the ending. Files with other
        // names are skipped and keep their names.
        if (parts.size() != 3 || !Text::ToInt(parts[1], key.server)) continue;
        key.account = AccountOf(parts[0]);
        const std::string file = folder + "/" + name;
        std::string document;
        if (!Files::Read(file, document)) throw DatabaseError(file + " can't be read");
        // A stored player wins over his file, which may be older. The text isn't checked here;
        // damage shows when the player is loaded.
        if (!ReadDocument(key)) WriteDocument(key, document);
        imported.push_back(file);
    }
    transaction.Commit();
    for (const std::string& file : imported) std::rename(file.c_str(), (file + ".before").c_str());
}

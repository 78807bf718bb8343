#pragma once

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "server/player.h"

// The players by account and server number: in memory, and one file each. A change is on the disk within half
// a second. Callers take turns; only the writing runs beside them.
class PlayerStore {
public:
    static constexpr int LastServer = 20;  // they are numbered from 1

    // `prepare` sees each player that is read from its file.
    PlayerStore(std::string folder, std::function<void(Player&)> prepare);
    ~PlayerStore();  // writes what is left

    Player* Find(const std::string& account, int server);  // null: there is none
    Player& Add(const std::string& account, int server, Player player);
    void Erase(const std::string& account, int server);
    std::vector<int> Servers(const std::string& account);  // where it has a player
    // The first player on that server that fits; null: none does.
    const Player* FindIf(int server, const std::function<bool(const Player&)>& fits);
    void Changed(const std::string& account, int server);

private:
    using Key = std::pair<std::string, int>;  // the account as in its file's name
    std::string FileOf(const Key& key) const;
    std::optional<Player> Read(const std::string& file);
    void ReadAll();
    void WriteChanges();

    const std::string folder_;
    const std::function<void(Player&)> prepare_;
    bool allRead_ = false;
    std::map<Key, std::optional<Player>> players_;  // an empty one: it is known that there is none

    std::mutex mutex_;
    std::condition_variable wake_;
    std::map<std::string, std::string> waiting_;  // file -> text; an empty text deletes the file
    bool ending_ = false;
    std::thread writer_;
};

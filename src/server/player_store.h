#pragma once

#include <condition_variable>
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
    explicit PlayerStore(std::string folder);
    ~PlayerStore();  // writes what is left

    Player* Find(const std::string& account, int server);  // null: there is none
    Player& Add(const std::string& account, int server, Player player);
    void Erase(const std::string& account, int server);
    std::vector<int> Servers(const std::string& account);  // where it has a player
    void Changed(const std::string& account, int server);

private:
    using Key = std::pair<std::string, int>;
    std::string FileOf(const Key& key) const;
    static std::optional<Player> Read(const std::string& file);
    void WriteChanges();

    std::string folder_;
    std::map<Key, std::optional<Player>> players_;  // an empty one: it is known that there is none

    std::mutex mutex_;
    std::condition_variable wake_;
    std::map<std::string, std::string> waiting_;  // file -> text; an empty text deletes the file
    bool ending_ = false;
    std::thread writer_;
};

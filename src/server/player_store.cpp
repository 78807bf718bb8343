#include "server/player_store.h"

#include <fmt/format.h>

#include <chrono>
#include <cstdio>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {

constexpr std::chrono::milliseconds Gather{300};  // changes that come close together are written once
constexpr std::string_view Ending = ".json";

// An account's name as part of a file name: whatever it holds, it stays one name in this folder.
std::string Escaped(const std::string& account) {
    std::string name;
    for (const char c : account) {
        const bool plain =
            (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-';
        name += plain ? std::string(1, c) : fmt::format("_{:02x}", static_cast<unsigned char>(c));
    }
    return name;
}

}  // namespace

PlayerStore::PlayerStore(std::string folder, std::function<void(Player&)> prepare)
    : folder_(std::move(folder)), prepare_(std::move(prepare)) {
    if (!Files::MakeFolder(folder_)) Log::Error("Players can't be kept in {}", folder_);
    writer_ = std::thread([this] { WriteChanges(); });
}

PlayerStore::~PlayerStore() {
    {
        const std::lock_guard lock(mutex_);
        ending_ = true;
    }
    wake_.notify_one();
    writer_.join();
}

std::string PlayerStore::FileOf(const Key& key) const {
    return fmt::format("{}/{}.{}{}", folder_, key.first, key.second, Ending);
}

Player* PlayerStore::Find(const std::string& account, int server) {
    const Key key{Escaped(account), server};
    auto known = players_.find(key);
    if (known == players_.end()) known = players_.emplace(key, Read(FileOf(key))).first;
    return known->second ? &*known->second : nullptr;
}

std::optional<Player> PlayerStore::Read(const std::string& file) {
    std::string text, error;
    if (!Files::Read(file, text)) return {};
    std::optional<Player> player{std::in_place};
    if (Json::Read(text, FieldsOf<Player>(), &*player, &error, Json::Form::Saved)) {
        prepare_(*player);
        return player;
    }
    // Kept for whoever can mend it; the account goes on with a new player.
    Log::Error("A player's file is damaged and was set aside: {}: {}", file, error);
    std::rename(file.c_str(), (file + ".damaged").c_str());
    return {};
}

Player& PlayerStore::Add(const std::string& account, int server, Player player) {
    auto& added = players_[Key{Escaped(account), server}];
    added = std::move(player);
    Changed(account, server);
    return *added;
}

void PlayerStore::Erase(const std::string& account, int server) {
    const Key key{Escaped(account), server};
    players_[key].reset();
    const std::lock_guard lock(mutex_);
    waiting_[FileOf(key)].clear();
    wake_.notify_one();
}

std::vector<int> PlayerStore::Servers(const std::string& account) {
    std::vector<int> servers;
    for (int server = 1; server <= LastServer; server++)
        if (Find(account, server)) servers.push_back(server);
    return servers;
}

void PlayerStore::ReadAll() {
    for (const auto& name : Files::List(folder_, Ending)) {
        const auto parts = Text::Split(name, '.');
        int server = 0;
        if (parts.size() == 3 && Text::ToInt(parts[1], server)) {
            const Key key{parts[0], server};
            if (!players_.contains(key)) players_.emplace(key, Read(FileOf(key)));
        }
    }
    allRead_ = true;
}

const Player* PlayerStore::FindIf(int server, const std::function<bool(const Player&)>& fits) {
    if (!allRead_) ReadAll();
    for (const auto& [key, player] : players_)
        if (key.second == server && player && fits(*player)) return &*player;
    return nullptr;
}

void PlayerStore::Changed(const std::string& account, int server) {
    const Key key{Escaped(account), server};
    const Player* player = Find(account, server);
    if (!player) return;
    std::string text = Json::Write(FieldsOf<Player>(), player, Json::Form::Saved);
    const std::lock_guard lock(mutex_);
    waiting_[FileOf(key)] = std::move(text);
    wake_.notify_one();
}

void PlayerStore::WriteChanges() {
    std::unique_lock lock(mutex_);
    while (true) {
        wake_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
        if (waiting_.empty()) return;
        if (!ending_) wake_.wait_for(lock, Gather, [this] { return ending_; });
        const auto changes = std::exchange(waiting_, {});
        lock.unlock();
        for (const auto& [file, text] : changes) {
            if (text.empty())
                std::remove(file.c_str());
            else if (!Files::Write(file, text))
                Log::Error("A player couldn't be written to {}", file);
        }
        lock.lock();
    }
}

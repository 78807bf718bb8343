#pragma once

#include "engine/base/save_store.h"

// The names of the save files of the player on the selected server. They contain the server's number, and are
// empty until a server is selected.
namespace SaveFiles {

extern std::string settingsPerServer;  // Settings that differ between servers.
extern std::string goods;
extern std::string goodsUsed;
extern std::string box;
extern std::string playData;
extern std::string record;
extern std::string awaken;
extern std::string pass;
extern std::string book;
extern std::string adBuff;

void SetServer(int server);

// Deletes all these files for one server. Settings that all servers share stay, such as whether music plays.
void Delete(int server);

// Archive renames the files of the player with this code, so that they are kept while another account plays
// on the device. Restore gives them their names back.
void Archive(std::string_view userCode);
void Restore(std::string_view userCode);

// Ignores all calls of Save until a server is selected again. After a player was deleted, a battle may still
// be running in the background, and mustn't write the files again.
void Close();
bool IsClosed();

template <class T>
void Save(std::string_view key, const T& value, const std::string& file) {
    if (!IsClosed() && !file.empty()) Saves().Save(key, value, file);
}

}  // namespace SaveFiles

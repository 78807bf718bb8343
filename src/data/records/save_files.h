#pragma once

#include "engine/base/save_store.h"

// The save files of one server's player. Their names carry the server's number and are empty until a server
// is chosen.
namespace SaveFiles {

extern std::string server;  // settings
extern std::string goods;
extern std::string goodsUsed;
extern std::string box;
extern std::string playData;
extern std::string record;
extern std::string awaken;
extern std::string pass;
extern std::string book;
extern std::string adBuff;

void SetServer(int number);
int Server();  // 0 until one is chosen

// Deletes the files of that server's player; the device's settings stay.
void Delete(int number);

// SetAside keeps the files of another account's player under his code, and BringBack restores them.
void SetAside(std::string_view userCode);
void BringBack(std::string_view userCode);
// From now on nothing is written through Save, until a server is chosen again: after a player was deleted,
// the battle that still runs behind the farewell must not bring the files back.
void Close();
bool Closed();

template <class T>
void Save(std::string_view key, const T& value, const std::string& file) {
    if (!Closed() && !file.empty()) Saves().Save(key, value, file);
}

}  // namespace SaveFiles

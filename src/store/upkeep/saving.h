#pragma once

struct nSaveData;
struct nUserInfo;

// Writes the store to the device's save files, and makes the body of a save to the server.
namespace DataHandler {

void SaveChanges();  // Writes the files that have changed. Called once per frame.
void SaveData();     // Writes all files.

// Both update player.needsServerSave, which says whether the server still needs a save.
void OnServerSaveSent();
void OnServerSaveFailed();

nSaveData GetSaveData();      // Returns the body of a save to the server.
nUserInfo GetStrengthInfo();  // Returns the part of it with the hero's battle power, attack and so on.

}  // namespace DataHandler

#pragma once

struct nSaveData;
struct nUserInfo;

// Writes the store to the device's save files, and makes the body of a save to the server.
namespace DataHandler {

void SaveChanges();  // Writes the files that have changed. Called once per frame.
void SaveData();     // Writes all files.

void OnServerSaveSent();
void OnServerSaveFailed();
nSaveData GetSaveData();
nUserInfo GetStrengthInfo();

}  // namespace DataHandler

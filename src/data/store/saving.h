#pragma once

struct nSaveData;
struct nUserInfo;

// What is written to the device's files, and what goes to the server.
namespace DataHandler {

void SaveData();
void SavePass();
void SaveBook();
void OnSaveDataServer();      // what was gained is on its way …
void OnSaveDataServerFail();  // … and didn't arrive
nSaveData GetSaveData();      // the body of a save to the server
nUserInfo GetMyInfo();        // the hero's strength

}  // namespace DataHandler

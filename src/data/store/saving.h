#pragma once

struct nSaveData;
struct nUserInfo;

// What is written to the device's files, and what goes to the server.
namespace DataHandler {

void NoteChange();  // of something that the device owns
void SaveData();
void SavePass();
void SaveBook();
void NoteServerSaveSent();    // what was gained is on its way …
void NoteServerSaveFailed();  // … and didn't arrive
nSaveData GetSaveData();      // the body of a save to the server
nUserInfo GetStrengthInfo();  // the hero's strength

}  // namespace DataHandler

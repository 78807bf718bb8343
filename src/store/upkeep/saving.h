#pragma once

struct nSaveData;
struct nUserInfo;

// What is written to the device's files, and what goes to the server.
namespace DataHandler {

void SaveChanges();  // once a frame
void SaveData();     // everything, with the time of now

void NoteServerSaveSent();    // what was gained is on its way …
void NoteServerSaveFailed();  // … and didn't arrive
nSaveData GetSaveData();      // the body of a save to the server
nUserInfo GetStrengthInfo();  // the hero's strength

}  // namespace DataHandler

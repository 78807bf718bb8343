#pragma once

struct nSaveData;
struct nUserInfo;

// What is written to the device's files, and what goes to the server.
namespace DataHandler {

// Whatever changes a value that the device owns says so: it is in its file at the end of the frame, and goes
// to the server with the next save. Counters, which change with every kill, have files of their own.
void NoteChange();
void NoteCount();
void SaveChanges();  // once a frame
void SaveData();     // everything, with the time of now

void NoteServerSaveSent();    // what was gained is on its way …
void NoteServerSaveFailed();  // … and didn't arrive
nSaveData GetSaveData();      // the body of a save to the server
nUserInfo GetStrengthInfo();  // the hero's strength

}  // namespace DataHandler

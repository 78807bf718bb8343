#pragma once

#include <array>

struct nPlayData;
struct nSystemData;

// How the store is filled at the start, emptied and deleted. Loaders only store what they are given and may
// run again; the stat totals are taken from the whole once, at the end.
namespace DataHandler {

// What the server's two answers bring, one step a frame. A step takes its part out of the answer.
extern const std::array<void (*)(nSystemData&), 17> SystemSteps;
extern const std::array<void (*)(nPlayData&), 12> PlaySteps;

void FillFromBuiltIn();  // fills every family that is still empty from what is built in

void ResetAll();
// Deletes the files of that server's player; nothing is saved until the next start.
void DeletePlayerFiles(int server);
void DeleteAll();

}  // namespace DataHandler

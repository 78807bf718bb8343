#pragma once

#include <vector>

#include "data/records/passes.h"
#include "store/loaded.h"

// Passes: the standing ones by what they count, and the event's.
namespace DataHandler {

struct PassState {
    OrderedMap<eCondition, dPass> standing;
    Loaded<dPass> event;
    Loaded<dPass> nextEvent;  // not started when the passes were loaded
};
extern PassState passes;

void LoadPass(std::vector<dPass> rows);
void LoadPassPlay(const std::vector<sPassPlay>& plays);

std::vector<dPass*> GetAllPasses();  // the events' too
const dPass* GetPass(int type, eCondition condition);
const dPass* GetPassById(int id);
void AddPassProgress(eCondition condition, int value);
void SetPassProgress(eCondition condition, int64_t value);  // where a value counts, such as a level
bool HasPassReward(int type, eCondition condition);
bool HasPassReward(int type, eCondition condition, int page);
void ReceivePassReward(int type, eCondition condition, int page, int level);
std::vector<sPassPlay> GetPassProgress();  // of all, for a save
bool ResetPass();                          // true when another event pass may run now

}  // namespace DataHandler

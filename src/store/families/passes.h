#pragma once

#include <vector>

#include "data/records/passes.h"
#include "store/loaded.h"

// The passes: regular ones (PassType::Once), and the event pass (PassType::Event), of which a new one starts
// each month. The levels of a pass are divided into pages.
namespace DataHandler {

struct PassState {
    OrderedMap<eCondition, dPass> regular;  // Keys are the conditions that the passes count.
    Loaded<dPass> event;
    Loaded<dPass> nextEvent;  // The next event pass, if the server has already sent it.
    bool isLoaded = false;    // The table has been loaded, even if no pass in it is running.
};
extern PassState passes;

void LoadPassTable(std::vector<dPass> rows);  // Skips event passes that are over, and passes without levels.
void SetPassStates(const std::vector<sPassPlay>& states);

std::vector<dPass*> GetAllPasses();
const dPass* GetPass(int type, eCondition condition);
const dPass* GetPassById(int id);
void AddPassProgress(eCondition condition, int added);
void SetPassProgress(eCondition condition, int64_t value);
bool CanClaimPassReward(int type, eCondition condition);
bool CanClaimPassReward(int type, eCondition condition, int page);
// Marks the rewards of a page as claimed, up to the given level.
void SetPassRewardsClaimed(int type, eCondition condition, int page, int level);
std::vector<sPassPlay> GetPassProgress();  // Returns the states for a save to the server.
// Removes the event pass if it has ended, and starts the next one if its time has come. Returns false if an
// event pass is still running, and changes nothing then.
bool ResetPass();

}  // namespace DataHandler

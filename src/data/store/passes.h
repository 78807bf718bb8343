#pragma once

#include <optional>
#include <vector>

#include "data/records/passes.h"
#include "data/store/held.h"

// Passes: the standing ones by what they count, and the event's.
namespace DataHandler {

struct PassState {
    OrderedMap<eCondition, dPass> passRows;
    Held<dPass> passEvent;
    Held<dPass> passEventNext;  // not started when the passes were loaded
};
extern PassState passes;

void LoadPass(std::vector<dPass> rows);
void LoadPassPlay(const std::vector<sPassPlay>& playdatas);

const OrderedMap<eCondition, dPass>& GetPasses();
const dPass* GetPass(int passtype, eCondition condtype);
const dPass* GetPassById(int id);
const dPassLevel* GetPassLevel(int passtype, eCondition condtype, int ilevel);
void AddPassProgress(eCondition condtype, int ivalue);
void SetPassProgress(eCondition condtype, int ivalue);  // where a value counts, such as a level
void CalcPassProgress(int passtype, eCondition condtype);
bool HasPassReward(int passtype, eCondition condtype);
bool HasPassReward(int passtype, eCondition condtype, int pageindex);
std::optional<std::vector<nGoods>> GetPassRewards(int passtype, eCondition condtype, int pageindex);
void ReceivePassReward(int passtype, eCondition condtype, int pageindex, int level);
bool ResetPass();  // true when another event pass may run now
DateTime GetPassResetTime();

}  // namespace DataHandler

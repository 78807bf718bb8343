#pragma once

#include <vector>

#include "data/records/awakening.h"
#include "store/loaded.h"

// The awakening: its level, and the abilities in the slots of three sets.
namespace DataHandler {

struct AwakeningState {
    Loaded<cAwakenData> state;
    OrderedMap<int, dAwakenReward> rewards;  // Keys are levels, from 1.
};
extern AwakeningState awakening;

void LoadAwakenRewardTable(std::vector<dAwakenReward> rows);

void SetAwakeningState(cAwakenData answer);
void EquipAwakenPreset(int preset);
void LockAwakenSlot(int preset, int slot, bool isLocked);  // Rolls don't replace a locked slot's ability.
int GetAwakenLevel();

}  // namespace DataHandler

#pragma once

#include <vector>

#include "data/records/awakening.h"
#include "store/loaded.h"

// The awakening: its level and the abilities in the slots of three presets.
namespace DataHandler {

struct AwakeningState {
    Loaded<cAwakenData> play;
    OrderedMap<int, dAwakenReward> rewards;  // by level, from 1
};
extern AwakeningState awakening;

void LoadAwakenReward(std::vector<dAwakenReward> rows);

void TakeAwakening(cAwakenData answer);
void ChooseAwakenPreset(int preset);
void LockAwakenSlot(int preset, int slot, bool locked);  // against being rerolled
int GetAwakenLevel();

}  // namespace DataHandler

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
bool CanFillAwakenSlot();  // whether an open slot in use is empty and a roll can be paid
int GetRareAwakenSlot();   // the first one whose rare ability the next roll would replace; -1 without one

}  // namespace DataHandler

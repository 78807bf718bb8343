#pragma once

#include <vector>

#include "data/records/awakening.h"
#include "data/store/held.h"

class StatTotals;

// The awakening: its level and the abilities in the slots of three presets.
namespace DataHandler {

struct AwakeningState {
    Held<cAwakenData> AwakenSlot;
    OrderedMap<int, dAwakenReward> AwakenReward;  // by level, from 1
};
extern AwakeningState awakening;

inline auto& AwakenSlot = awakening.AwakenSlot;
inline auto& AwakenReward = awakening.AwakenReward;

void LoadAwakenReward(std::vector<dAwakenReward> rows);
void LoadServerAwakenSlots(cAwakenData data);

void SaveAwakenPreset();
void SetServerAwakenSlot(cAwakenData data, int preset);
void ChooseAwakenPreset(int preset, bool save);
void ApplyAwakenPreset(StatTotals& totals, int preset);  // in place of the abilities that the totals had
void StartSetAwakenPreset();                             // the one in use, to the live totals; and saves
void AwakenSlotUnlock(int number);
const dAwakenReward& GetAwakenEffect(int level);

}  // namespace DataHandler

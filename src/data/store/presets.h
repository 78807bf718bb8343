#pragma once

#include <vector>

#include "data/records/player.h"

// The total presets: which skill, armour, pet and awakening presets belong together.
namespace DataHandler {

struct PresetState {
    std::vector<cPlayPreset> totals;
};
extern PresetState presets;

void LoadPlayPreset(std::vector<cPlayPreset> rows);
void EditPlayPreset(const nPreset& preset);
bool IsPresetEqual(int index);  // everything in use is that of this total preset

}  // namespace DataHandler

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/player.h"

struct cAwakenData;

// One set of each kind, from 0.
struct SetChoice {
    int armor = 0, skills = 0, pets = 0, abilities = 0;
    bool operator==(const SetChoice&) const = default;
};

// The full sets: which armor, skill, pet and awakening sets belong together. They count from 0.
namespace DataHandler {

struct PresetState {
    std::vector<cPlayPreset> totals;
    std::optional<SetChoice> putAside;  // the player's own, while a PresetSession has put on others
};
extern PresetState presets;

void LoadPlayPreset(std::vector<cPlayPreset> rows);
void EditPlayPreset(const nPreset& preset);
void RenameFullSet(int index, std::string name);
SetChoice GetFullSet(int index);
SetChoice SetsForBattle(int index);  // the first one is what is worn, as long as the player has saved none
bool IsPresetEqual(int index);       // everything in use is that of this full set
void ApplyFullSet(int index);
int GetAppliedFullSet();  // -1: none, or one of its sets was changed since

SetChoice WornSets();
void WearSets(SetChoice sets);  // touches only those that differ
// Wears a set that the player picks himself. After a battle that has borrowed others he still has it.
void PickSet(int SetChoice::* kind, int set);

// The records as they are saved: with the player's own sets, whatever a battle has put on.
cPlayData WithOwnSets(cPlayData record);
cAwakenData WithOwnSets(cAwakenData record);

}  // namespace DataHandler

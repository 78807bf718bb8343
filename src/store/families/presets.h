#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/player.h"

struct cAwakenData;

// One set each of armor, skills, pets and awakening abilities. The values are the indexes of the sets.
struct SetChoice {
    int armor = 0, skills = 0, pets = 0, abilities = 0;
    bool operator==(const SetChoice&) const = default;
};

// Loadouts: sets of armor, skills, pets and awakening abilities that the player can equip together.
namespace DataHandler {

struct PresetState {
    std::vector<cPlayPreset> loadouts;
    std::optional<SetChoice> replacedSets;  // The player's sets, while a PresetSession has equipped others.
};
extern PresetState presets;

void SetLoadouts(std::vector<cPlayPreset> rows);
void SetLoadout(const nPreset& preset);
void RenameLoadout(int index, std::string name);
SetChoice GetLoadout(int index);
bool IsPresetEqual(int index);  // Returns whether exactly the loadout's sets are equipped.
void ApplyLoadout(int index);
// Returns the index of the loadout that the player has equipped last. Returns -1 if he has selected a single
// set since then, or if other sets are equipped now.
int GetAppliedLoadout();

SetChoice GetEquippedSets();
void EquipSets(SetChoice sets);
// Equips a set that the player has selected. If a PresetSession is running, this set stays equipped when the
// session ends.
void SelectSet(int SetChoice::* kind, int set);

// Return the record as it is saved: with the player's sets, even if a PresetSession has equipped others.
cPlayData WithPlayersSets(cPlayData record);
cAwakenData WithPlayersSets(cAwakenData record);

}  // namespace DataHandler

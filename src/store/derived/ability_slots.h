#pragma once

#include <string>
#include <vector>

struct dExtraAbility;

// A slot for an extra ability, of a weapon or of the awakening.
struct AbilitySlot {
    static constexpr int Rare = 6;  // from this rarity on a roll asks before it replaces an ability

    const dExtraAbility* ability = nullptr;  // none yet
    bool kept = false;                       // a roll leaves it as it is
    std::string closed;                      // what opens it; empty once it is open
};

namespace DataHandler {

// A roll costs its price once, and once more for each slot that is kept.
int RerollPrice(const std::vector<AbilitySlot>& slots, int price);
// Returns whether an open slot is empty and a roll can be paid.
bool CanFillASlot(const std::vector<AbilitySlot>& slots, int price);

// Returns the first slot whose ability the next roll would replace, though it is rare or brings power; -1 if
// there is none.
int GetSlotToKeep(const std::vector<AbilitySlot>& slots);

std::vector<AbilitySlot> GetAwakenSlots();  // of the set in use
bool CanFillAwakenSlot();

}  // namespace DataHandler

#pragma once

#include <string>
#include <vector>

struct dExtraAbility;

// A slot of a weapon or of the awakening, with its extra ability.
struct AbilitySlot {
    // A roll asks for confirmation before it replaces an ability of this rarity or a higher one.
    static constexpr int ValuableRarity = 6;

    const dExtraAbility* ability = nullptr;  // Null while the slot is empty.
    bool kept = false;                       // A roll doesn't replace the ability.
    std::string lockReason;                  // Empty if the slot is unlocked.
};

namespace DataHandler {

// Returns the price of a roll: `price`, and as much again for each slot that is kept.
int RerollPrice(const std::vector<AbilitySlot>& slots, int price);
std::vector<AbilitySlot> GetAwakenSlots();  // The slots of the set in use.

}  // namespace DataHandler

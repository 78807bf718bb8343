/*
 * Builds the awakening's slots from the player's record and prices a roll by how many slots are
 * kept.
 */
#include "store/derived/ability_slots.h"

#include <algorithm>

#include "core/localization_text.h"
#include "engine/base/text.h"
#include "store/families/awakening.h"
#include "store/families/weapons.h"
#include "store/rows.h"

namespace DataHandler {

int RerollPrice(const std::vector<AbilitySlot>& slots, int price) {
    // With a price of 100 and two kept slots this gives 300, and with none it stays 100.
    return price * (1 + int(std::ranges::count(slots, true, &AbilitySlot::kept)));
}

std::vector<AbilitySlot> GetAwakenSlots() {
    const cAwakenData& record = *awakening.state;
    const auto ids = PresetOf(record.extras, record.usePreset);
    std::vector<AbilitySlot> slots;
    for (size_t slot = 0; slot < ids.size(); ++slot) {
        // Slots open in order: the first needs awakening level 1 and the third level 3. A locked
        // slot carries only its reason, without its ability.
        const int level = int(slot) + 1;
        const dExtraAbility* ability = GetExtraAbility(ids[slot]);
        if (record.awaken < level)
            slots.push_back({.lockReason = Text::Format(
                                 LocalizationText::GetText("awaken_unlock_slot_condition"), level)});
        else
            slots.push_back({ability, ability && !record.awakenUnlock[record.usePreset][slot]});
    }
    return slots;
}

}  // namespace DataHandler

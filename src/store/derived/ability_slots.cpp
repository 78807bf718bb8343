#include "store/derived/ability_slots.h"

#include <algorithm>

#include "core/localization_text.h"
#include "data/records/currency.h"
#include "engine/base/text.h"
#include "store/families/awakening.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/weapons.h"
#include "store/rows.h"

namespace DataHandler {

int RerollPrice(const std::vector<AbilitySlot>& slots, int price) {
    return price * (1 + int(std::ranges::count(slots, true, &AbilitySlot::kept)));
}

bool CanFillSlot(const std::vector<AbilitySlot>& slots, int price) {
    const auto empty = [](const AbilitySlot& slot) { return slot.lockReason.empty() && !slot.ability; };
    return std::ranges::any_of(slots, empty) &&
           GetGoodsCount(GoodsType::Currency, Currency::Dice) >= RerollPrice(slots, price);
}

int GetSlotToKeep(const std::vector<AbilitySlot>& slots) {
    const auto isValuable = [](const dExtraAbility& ability) {
        return ability.rarity >= AbilitySlot::ValuableRarity || ability.abilityType == eEffectType::AtkBuff ||
               ability.abilityType == eEffectType::HpBuff;
    };
    const auto found = std::ranges::find_if(slots, [&](const AbilitySlot& slot) {
        return slot.ability && !slot.kept && isValuable(*slot.ability);
    });
    return found == slots.end() ? -1 : int(found - slots.begin());
}

std::vector<AbilitySlot> GetAwakenSlots() {
    const cAwakenData& record = *awakening.state;
    const auto ids = PresetOf(record.extras, record.usePreset);
    std::vector<AbilitySlot> slots;
    for (size_t slot = 0; slot < ids.size(); ++slot) {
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

bool CanFillAwakenSlot() {
    return CanFillSlot(GetAwakenSlots(), Const->awakenChangeStonePrice);
}

}  // namespace DataHandler

/*
 * Turns each part of armor into the slot at its index in `Parts`, shows one set's pieces in those
 * slots, and adds a count of owned pieces to the amounts.
 */
#include "growth/kit/armor_slots.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "store/families/armor.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/plan/amounts.h"
#include "ui/plan/equipment_slots.h"

int ArmorSlots::SlotOf(int part) {
    const int* found = std::ranges::find(Parts, part);
    // The distance between the two pointers is the index: the third part, ArmorHelmet, gives slot
    // 2.
    return found != std::end(Parts) ? int(found - Parts) : EquipmentSlots::NoSlot;
}

void ArmorSlots::Show(EquipmentSlots& slots, int set) {
    for (const int part : Parts) {
        const cArmor* piece = DataHandler::GetArmorOfSet(set, part);
        slots.SetPlaceholder(SlotOf(part), Assets::GetIcon(part, 0));
        piece ? slots.ShowTile(SlotOf(part)).SetArmor(*piece) : slots.Clear(SlotOf(part));
    }
}

void ArmorSlots::AddAmount(Amounts& amounts) {
    amounts.AddCustomAmount("armor", Assets::GetIcon(GoodsType::ArmorUniform, 0, Rarities::A), [] {
        return FormatString::TextCountPerBlank(int(DataHandler::armors.sortedIds.size()),
                                               DataHandler::Const->armorMaxCnt);
    });
}

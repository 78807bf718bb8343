#pragma once

#include "data/records/goods.h"

class Amounts;
class EquipmentSlots;

// The six slots for armor around the hero. Saved sets have another order: see GetArmorSlotIndex.
namespace ArmorSlots {

// The parts of armor in the order of the slots: from left to right, then from top to bottom.
constexpr int Parts[] = {GoodsType::ArmorCap,  GoodsType::ArmorUniform, GoodsType::ArmorHelmet,
                         GoodsType::ArmorVest, GoodsType::ArmorGlove,   GoodsType::ArmorBoot};

// Returns EquipmentSlots::NoSlot if `part` isn't a part of armor.
int SlotOf(int part);
void Show(EquipmentSlots& slots, int set);
// Adds the amount "armor": the number of owned pieces and its limit, such as "12 / 120".
void AddAmount(Amounts& amounts);

}  // namespace ArmorSlots

#pragma once

#include <cstdint>
#include <string>

#include "core/format_string.h"
#include "data/records/effects.h"
#include "data/records/move_type.h"

// What goods, effects and screens are called.
namespace FormatString {

std::string GetGoodsName(int type, int id);
std::string GetGoodsNameByRarity(int type, int id, int rarity);  // of armour that nobody owns yet

std::string TextEffectTitle(eEffectType type);
std::string TextEffectValue(eEffectType type, int64_t value);
std::string TextEffectTitleValue(eEffectType type, int64_t value, bool breakLine = false,
                                 bool richText = false);

std::string TextMoveContents(eMoveType type);  // the screen that a jump opens

}  // namespace FormatString

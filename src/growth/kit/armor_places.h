#pragma once

#include "data/records/goods.h"

class Amounts;
class Places;

// The six parts of the armour as they stand around the hero.
namespace ArmorPlaces {

// From left to right, and then down.
constexpr int Parts[] = {GoodsType::ArmorCap,  GoodsType::ArmorUniform, GoodsType::ArmorHelmet,
                         GoodsType::ArmorVest, GoodsType::ArmorGlove,   GoodsType::ArmorBoot};

int PlaceOf(int part);  // Places::None for what is no part
void Show(Places& places, int set);
void DefineAmount(Amounts& head);  // "armor": the pieces owned, of as many as there is room for

}  // namespace ArmorPlaces

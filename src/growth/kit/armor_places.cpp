/*
 * Maps parts of armour to their places by their index in `Parts`, fills the places with the pieces
 * of one set, and defines the count of owned armour.
 */
#include "growth/kit/armor_places.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "store/families/armor.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/plan/amounts.h"
#include "ui/plan/places.h"

int ArmorPlaces::PlaceOf(int part) {
    const int* found = std::ranges::find(Parts, part);
    return found != std::end(Parts) ? int(found - Parts) : Places::None;
}

void ArmorPlaces::Show(Places& slots, int set) {
    for (const int part : Parts) {
        const cArmor* piece = DataHandler::GetArmorOfSet(set, part);
        slots.SetShape(PlaceOf(part), Assets::GetIcon(part, 0));
        // A part missing from the set must be emptied, or its place could keep a piece from the
        // set shown before.
        piece ? slots.Fill(PlaceOf(part)).SetArmor(*piece) : slots.Empty(PlaceOf(part));
    }
}

void ArmorPlaces::DefineAmount(Amounts& head) {
    head.Define("armor", Assets::GetIcon(GoodsType::ArmorUniform, 0, Rarities::A), [] {
        return FormatString::TextCountPerBlank(int(DataHandler::armors.order.size()),
                                               DataHandler::Const->armorMaxCnt);
    });
}

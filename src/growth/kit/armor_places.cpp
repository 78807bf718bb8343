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

void ArmorPlaces::Show(Places& places, int set) {
    for (const int part : Parts) {
        const cArmor* piece = DataHandler::GetArmorOfSet(set, part);
        places.SetShape(PlaceOf(part), Assets::GetIcon(part, 0));
        piece ? places.Fill(PlaceOf(part)).SetArmor(*piece) : places.Empty(PlaceOf(part));
    }
}

void ArmorPlaces::DefineAmount(Amounts& head) {
    head.Define("armor", Assets::GetIcon(GoodsType::ArmorUniform, 0, Rarities::A), [] {
        return FormatString::TextCountPerBlank(int(DataHandler::armors.order.size()),
                                               DataHandler::Const->armorMaxCnt);
    });
}

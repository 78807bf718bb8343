#include "growth/summon/summoned_item.h"

#include <algorithm>
#include <tuple>

#include "data/records/goods.h"
#include "store/families/pets.h"
#include "store/families/skills.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "ui/goods/goods_look.h"

using namespace DataHandler;

namespace {

// GetOwned checks the ids up to this one. Items with a higher id get no card.
constexpr int MaxItemId = 1000;

constexpr int SummonableTypes[] = {GoodsType::Weapon, GoodsType::Pet, GoodsType::Treasure,
                                   GoodsType::ActiveSkill, GoodsType::PassiveSkill};

bool IsOwned(int type, int id) {
    const auto have = [](const auto* row) { return row && row->have; };
    switch (type) {
        case GoodsType::Weapon: return have(GetWeapon(id));
        case GoodsType::Pet: return have(GetPet(id));
        case GoodsType::Treasure: return have(GetTreasure(id));
        case GoodsType::ActiveSkill:
        case GoodsType::PassiveSkill: return !LacksSkill(type, id);
        default: return false;
    }
}

// Picks every card that is rare and new, and the best card of all if it is rare or new.
void ChooseSpotlit(std::vector<SummonedItem>& items) {
    if (items.empty()) return;
    for (SummonedItem& item : items) item.spotlit = item.isNew && item.rarity >= SummonedItem::Rare;
    SummonedItem& best = *std::ranges::max_element(
        items, {}, [](const SummonedItem& item) { return std::tuple(item.rarity, item.isNew, item.grade); });
    best.spotlit = best.isNew || best.rarity >= SummonedItem::Rare;
}

}  // namespace

SummonedItem::OwnedItems SummonedItem::GetOwned() {
    OwnedItems owned;
    for (const int type : SummonableTypes)
        for (int id = 1; id <= MaxItemId; id++)
            if (IsOwned(type, id)) owned.emplace(type, id);
    return owned;
}

std::vector<SummonedItem> SummonedItem::Of(const std::vector<nGoods>& result, bool grouped,
                                           const OwnedItems& before) {
    std::vector<SummonedItem> items;
    OwnedItems seen = before;
    for (const nGoods& goods : result) {
        const int type = goods.propertyType, id = goods.propertyId, amount = goods.propertyCount.ToInt();
        if (id > MaxItemId) continue;
        const GoodsRank rank = GoodsRank::Of(type, id);
        for (int card = 0; card < (grouped ? 1 : amount) && items.size() < MaxCards; card++)
            items.push_back({.type = type,
                             .id = id,
                             .amount = grouped ? amount : 1,
                             .rarity = rank.rarity,
                             .grade = rank.grade,
                             .isNew = seen.emplace(type, id).second});
    }
    ChooseSpotlit(items);
    return items;
}

/*
 * Turns the goods in a summon's answer into cards and decides which cards are marked as new.
 * GetOwned takes a snapshot before the summon, and Of compares the answer with it afterwards.
 */
#include "growth/summon/summoned_item.h"

#include "data/records/goods.h"
#include "store/families/pets.h"
#include "store/families/skills.h"
#include "store/families/weapons.h"

using namespace DataHandler;

namespace {

// GetOwned checks the ids up to this one. Items with a higher id get no card.
constexpr int MaxItemId = 1000;

// Each of these types needs a case in IsOwned, which otherwise reports its items as not owned.
constexpr int TypesWithNewMark[] = {GoodsType::Weapon, GoodsType::Pet, GoodsType::ActiveSkill,
                                    GoodsType::PassiveSkill};

bool IsOwned(int type, int id) {
    // A missing row counts as not owned, as does a row whose have is not set.
    const auto have = [](const auto* row) { return row && row->have; };
    switch (type) {
        case GoodsType::Weapon: return have(GetWeapon(id));
        case GoodsType::Pet: return have(GetPet(id));
        case GoodsType::ActiveSkill:
        case GoodsType::PassiveSkill: return !LacksSkill(type, id);
        default: return false;
    }
}

}  // namespace

SummonedItem::OwnedItems SummonedItem::GetOwned() {
    OwnedItems owned;
    for (const int type : TypesWithNewMark)
        for (int id = 1; id <= MaxItemId; id++)
            if (IsOwned(type, id)) owned.emplace(type, id);
    return owned;
}

std::vector<SummonedItem> SummonedItem::Of(const std::vector<nGoods>& result, bool grouped,
                                           const OwnedItems& before) {
    std::vector<SummonedItem> items;
    // A copy that grows with the cards, so only the first card of an item is new. An unowned
    // weapon with amount 3 gives three single cards, and the second and third find it already
    // here.
    OwnedItems seen = before;
    for (const nGoods& goods : result) {
        const int type = goods.propertyType, id = goods.propertyId, amount = goods.propertyCount.ToInt();
        if (id > MaxItemId) continue;
        // A grouped entry makes one card whatever its amount. Both this limit and the one on the
        // whole list end the loop.
        for (int card = 0; card < (grouped ? 1 : amount) && items.size() < MaxCards; card++)
            items.push_back({.type = type,
                             .id = id,
                             .amount = grouped ? amount : 1,
                             .isNew = type != GoodsType::Treasure && seen.emplace(type, id).second});
    }
    return items;
}

/*
 * Turns the goods that a summon brought into the cards to show. Owned takes a snapshot of the
 * player's collection, which has to happen before the summon's goods are added, or nothing would
 * count as new. Of compares the answer with that snapshot, looks up the rank of each item and
 * finally chooses the stars.
 */
#include "growth/summon/finds.h"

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

constexpr int LastShownId = 1000;  // Items with a higher id get no card.

constexpr int Types[] = {GoodsType::Weapon, GoodsType::Pet, GoodsType::Treasure, GoodsType::ActiveSkill,
                         GoodsType::PassiveSkill};

bool Has(int type, int id) {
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
void CastStars(std::vector<Find>& items) {
    if (items.empty()) return;
    for (Find& item : items) item.star = item.isNew && item.rarity >= Find::Rare;
    // Compares rarity first, then newness, then grade. Of a new card of rarity 3 and an owned one
    // of rarity 4, the second is best but neither rare nor new, so there is no star at all.
    Find& best = *std::ranges::max_element(
        items, {}, [](const Find& item) { return std::tuple(item.rarity, item.isNew, item.grade); });
    best.star = best.isNew || best.rarity >= Find::Rare;
}

}  // namespace

Find::Collection Find::Owned() {
    Collection owned;
    for (const int type : Types)
        for (int id = 1; id <= LastShownId; id++)
            if (Has(type, id)) owned.emplace(type, id);
    return owned;
}

std::vector<Find> Find::Of(const std::vector<nGoods>& result, bool grouped, const Collection& before) {
    std::vector<Find> items;
    // This copy grows with the cards. Inserting succeeds only for the first card of an item, so
    // three copies of a new one are marked true, false, false.
    Collection seen = before;
    for (const nGoods& goods : result) {
        const int type = goods.propertyType, id = goods.propertyId, amount = goods.propertyCount.ToInt();
        if (id > LastShownId) continue;
        const GoodsRank rank = GoodsRank::Of(type, id);
        // An amount of 3 makes one card when grouped, otherwise three. The limit applies to the
        // whole answer, not to each item.
        for (int card = 0; card < (grouped ? 1 : amount) && items.size() < Most; card++)
            items.push_back({.type = type,
                             .id = id,
                             .amount = grouped ? amount : 1,
                             .rarity = rank.rarity,
                             .grade = rank.grade,
                             .isNew = seen.emplace(type, id).second});
    }
    CastStars(items);
    return items;
}

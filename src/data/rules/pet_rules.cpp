/*
 * Calculates the price and power of pets and the yield of expeditions, and searches the running
 * ones. For the bonus, ElementWishes first matches a party with an area, then BonusBoxes pays by
 * the number of wishes met. The two searches return pointers into the caller's own list, so these
 * last only as long as it does.
 */
#include "data/rules/pet_rules.h"

#include <algorithm>

#include "data/records/currency.h"
#include "data/records/stages.h"

namespace PetRules {

BigInt LevelPrice(const dPetGrade& grade, int level) {
    // As a BigInt from the start, so that the square and the products can't overflow an int.
    const BigInt current = level;
    return current * current * grade.buyingCntVariable2 + current * grade.buyingCntVariable1 +
           grade.buyingCnt;
}

int Power(const dPetGrade& grade, int level, int awakening) {
    // The first awakening adds nothing, because awakenPp counts from the second.
    return grade.startPp + grade.enhancePp * level + grade.awakenPp * (awakening - 1);
}

std::vector<ElementWish> ElementWishes(const dPetSearch& area, std::vector<petType> party) {
    std::vector<ElementWish> wishes;
    for (const int element : area.petTypes) {
        if (element <= 0) continue;
        const auto pet = std::ranges::find(party, petType{element});
        wishes.push_back({petType{element}, pet != party.end()});
        // Removing the pet from this copy of the party keeps it from meeting a second wish: if an
        // area wants element 2 twice and the party has one such pet, only the first wish is met.
        if (wishes.back().isMet) party.erase(pet);
    }
    return wishes;
}

std::vector<nGoods> Earnings(const dArea& stage, int clears) {
    return {{GoodsType::Currency, Currency::Gold, stage.gold * clears},
            {GoodsType::Exp, 0, stage.exp * clears}};
}

nGoods BonusBoxes(const dPetSearch& area, std::span<const ElementWish> wishes) {
    // The boxes are the second reward of the area; without one the result is an empty nGoods.
    if (area.rewards.size() < 2) return {};
    nGoods boxes(area.rewards[1]);
    boxes.propertyCount *= int(std::ranges::count(wishes, true, &ElementWish::isMet));
    return boxes;
}

const cPetSearch* FindExpeditionIn(std::span<const cPetSearch> expeditions, int area) {
    for (const cPetSearch& expedition : expeditions)
        if (expedition.isSearching && expedition.area == area) return &expedition;
    return nullptr;
}

const cPetSearch* FindExpeditionWith(std::span<const cPetSearch> expeditions, int pet) {
    for (const cPetSearch& expedition : expeditions)
        if (expedition.isSearching && std::ranges::count(expedition.pets, pet) > 0) return &expedition;
    return nullptr;
}

}  // namespace PetRules

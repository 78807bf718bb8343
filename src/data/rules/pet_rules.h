#pragma once

#include <span>
#include <vector>

#include "data/records/pets.h"

struct dArea;

// What client and server both work out about pets and their expeditions.
namespace PetRules {

constexpr int Teams = 3, PartySize = 5, Nobody = -1;

BigInt LevelPrice(const dPetGrade& grade, int level);  // in pudding, from that level to the next
int Power(const dPetGrade& grade, int level, int awakening);

constexpr int StageThatOpens(int area, int stagesAnArea) {
    return area * 100 + stagesAnArea;
}

// Returns the gold and experience of `clears` clears of the stage that opens its area.
std::vector<nGoods> Earnings(const dArea& stage, int clears);

// An element that an area asks for. Each pet of a party stands for one of them at most.
struct Wish {
    petType element;
    bool met;
};
std::vector<Wish> Wishes(const dPetSearch& area, std::vector<petType> party);
nGoods Bonus(const dPetSearch& area, std::span<const Wish> wishes);  // the boxes for those that are met

// The expedition of these that is out in that area, or has that pet along; null where there is none.
const cPetSearch* OutIn(std::span<const cPetSearch> expeditions, int area);
const cPetSearch* OutWith(std::span<const cPetSearch> expeditions, int pet);

}  // namespace PetRules

#pragma once

#include <span>
#include <vector>

#include "data/records/pets.h"

struct dArea;

// The rules for pets and their expeditions, which client and server share.
namespace PetRules {

constexpr int MaxExpeditions = 3, PartySize = 5, NoPet = -1;

BigInt LevelPrice(const dPetGrade& grade, int level);         // The price in puddings of the next level.
int Power(const dPetGrade& grade, int level, int awakening);  // Expeditions need pets with enough power.

// Returns the id of an area's last stage. Clearing it unlocks expeditions to the area.
constexpr int UnlockStage(int area, int stagesPerArea) {
    return area * 100 + stagesPerArea;
}

// Returns the gold and experience for clearing a stage `clears` times. An expedition earns those of the stage
// that unlocks its area.
std::vector<nGoods> Earnings(const dArea& stage, int clears);

// An element that an area wants in the party. Each pet counts for one wish at most.
struct ElementWish {
    petType element;
    bool isMet;
};
std::vector<ElementWish> ElementWishes(const dPetSearch& area, std::vector<petType> party);
// Returns boxes for each wish that is met.
nGoods BonusBoxes(const dPetSearch& area, std::span<const ElementWish> wishes);

// Returns the running expedition in an area, or with a pet; null if there is none.
const cPetSearch* FindExpeditionIn(std::span<const cPetSearch> expeditions, int area);
const cPetSearch* FindExpeditionWith(std::span<const cPetSearch> expeditions, int pet);

}  // namespace PetRules

#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/boxes.h"
#include "data/records/weapons.h"

struct dConst;

// The rules for weapons, armor and boxes, which client and server share.
namespace BagRules {

constexpr int AbilitySlots = 3;      // The slots of a weapon for extra abilities.
constexpr int MaxChoiceBoxes = 300;  // How many boxes with a choice can be opened at once.

// Returns the price from this level to the next one, in Currency::GearStone.
int EnhancePrice(const dGear& weapon, int level);
// Copies of a weapon of the highest rarity awaken it. Copies of all other weapons are combined into a better
// one.
bool CanAwaken(const dGear& weapon);
// Returns whether combining its copies gives a random weapon of the highest rarity.
bool IsCombinedAtRandom(const dGear& weapon);
int CopiesToCombine(const dGear& weapon, const dConst& rules);  // Returns 0 if it can't be combined.
// Each awakening unlocks one slot. `awakenLevel` is 1 before the first awakening.
int UnlockedAbilitySlots(const dGear& weapon, int awakenLevel);

// Returns the blueprints that the player gets for dismantling the piece.
int BlueprintsFor(const cArmor& piece, const std::vector<int>& byRarity);
// Returns whether the request to dismantle all armor of some rarities includes this piece. It never
// includes locked pieces or those in a set.
bool IsDismantled(const cArmor& piece, const nSupplyDissolveRequest& request);

bool HasChoice(const dBox& box);
// Returns the contents of `count` boxes without a choice. `stageGold` is the gold for winning the
// player's highest stage.
std::vector<nGoods> Contents(const dBox& box, int count, const BigInt& stageGold);

}  // namespace BagRules

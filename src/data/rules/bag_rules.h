#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/boxes.h"
#include "data/records/weapons.h"

struct dConst;

// What client and server both have to know of weapons, armor and boxes.
namespace BagRules {

constexpr int AbilitySlots = 3;   // of a weapon
constexpr int MostChoices = 300;  // boxes with a choice that are opened at once

int EnhancePrice(const dGear& weapon, int level);  // from that level to the next
// Copies of the highest rarity awaken their weapon; all others are combined into the next one.
bool Awakens(const dGear& weapon);
bool CombinesAtRandom(const dGear& weapon);                     // into any weapon of the highest rarity
int CopiesToCombine(const dGear& weapon, const dConst& rules);  // 0 where it can't be
int OpenAbilitySlots(const dGear& weapon, int awakening);       // each awakening opens one

int BlueprintsFor(const cArmor& piece, const std::vector<int>& byRarity);
// Whether dismantling all of some rarities takes the piece: never a locked one, nor one that a set holds.
bool IsSwept(const cArmor& piece, const nSupplyDissolveRequest& sweep);

bool HasChoice(const dBox& box);
// Returns the contents of `count` boxes without a choice, for a player whose best stage pays `stageGold`.
std::vector<nGoods> Contents(const dBox& box, int count, const BigInt& stageGold);

}  // namespace BagRules

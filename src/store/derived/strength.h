#pragma once

class BigInt;
class StatTotals;
struct cArmor;
struct dArea;

// Calculates the hero's strength from the store. Screens listen to Change::Strength to show it.
namespace DataHandler {

// The equipment for which strength is calculated. Everything else is taken as the player has it.
struct Equipment {
    int weapon = -1;
    int armorPreset = 0;
    int awakenPreset = 0;
    int petPreset = 0;
};

StatTotals StrengthWith(const Equipment& equipment);
// Return the strength with the current equipment, but another weapon or armor set.
StatTotals StrengthWithWeapon(int id);
StatTotals StrengthWithArmorSet(int set);
// Returns how much power the hero gains if this piece takes its slot in the armor set. A loss is negative.
BigInt PowerGainedBy(const cArmor& piece);  // Compares the piece with the set in use.
BigInt PowerGainedBy(const cArmor& piece, int set);
// Returns whether a piece makes the hero stronger than the equipped one. If both are equal, a higher level
// and then more extra abilities are better.
bool IsArmorBetter(const cArmor& piece);
// Returns the piece that adds the most power, or null if no piece is better than the equipped one. `part` is
// a GoodsType; GoodsType::Armor includes all parts.
const cArmor* GetBestArmorUpgrade(int part);

// Returns the power that is suggested to players for an enemy. `enemyPower` is calculated from the enemy's
// attack and health. For strong enemies the suggested power is lower than `enemyPower`, because heroes who
// reach them also have critical hits, skills and other bonuses, which the hero's power doesn't include.
BigInt GetSuggestedPower(const BigInt& enemyPower);
BigInt GetSuggestedStagePower(const dArea& stage);

}  // namespace DataHandler

#pragma once

class BigInt;
class StatTotals;
struct cArmor;
struct dArea;

// The hero's strength follows from what the store holds. Screens never compute it: they listen to
// Change::Strength.
namespace DataHandler {

// What is worn; everything else counts by being owned.
struct Loadout {
    int weapon = -1;
    int armorPreset = 0;
    int awakenPreset = 0;
    int petPreset = 0;
};

StatTotals StrengthWith(const Loadout& loadout);
StatTotals StrengthWithWeapon(int id);               // in place of the one in hand
StatTotals StrengthWithArmorSet(int set);            // in place of the one in use
BigInt PowerGainedBy(const cArmor& piece);           // in place of the one that is worn; a loss is below 0
BigInt PowerGainedBy(const cArmor& piece, int set);  // in place of that set's, if the hero wore it
// Tells whether a piece makes the hero stronger than the one that is worn, or is listed before an equal one.
bool IsArmorBetter(const cArmor& piece);
const cArmor* GetBestImprovement(int part);  // the better piece that adds most power; null if there is none

// Returns the power with which players win what takes that much power alone. Critical hits, skills and other
// bonuses, which the power doesn't count, make up for the rest, and grow with every hour.
BigInt PowerToSuggest(const BigInt& alone);
BigInt PowerForStage(const dArea& stage);

}  // namespace DataHandler

#pragma once

class BigInt;
class StatTotals;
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

// Returns the power that is suggested to players for an enemy. `enemyPower` is calculated from the enemy's
// attack and health. For strong enemies the suggested power is lower than `enemyPower`, because heroes who
// reach them also have critical hits, skills and other bonuses, which the hero's power doesn't include.
BigInt GetSuggestedPower(const BigInt& enemyPower);
BigInt GetSuggestedStagePower(const dArea& stage);

}  // namespace DataHandler

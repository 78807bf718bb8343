#pragma once

#include <string>

#include "data/rules/night_rules.h"
#include "store/families/potions.h"

// The effect of a path on the potion board, as texts for the screens.
struct BrewedPotion {
    static BrewedPotion Of(int potionIndex, const DataHandler::PotionPath& path);
    static const DataHandler::PotionPath& EquippedPath(int potionIndex);
    static const DataHandler::PotionPath& BrewingPath(int potionIndex);
    static std::string Name(int potionIndex);
    static int StepsTaken(const DataHandler::PotionPath& path);

    bool IsFinished() const { return level > 0; }

    int level = 0;              // 0 until it is finished.
    std::string effect, value;  // "Attack bonus", "+40%"
    std::string flask;          // The name of its picture.
    bool isBest = false;        // True if brewing this potion again can't make it better.
};

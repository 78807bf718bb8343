#pragma once

#include <string>

#include "data/rules/night_rules.h"
#include "store/families/potions.h"

// The effect of a path on the potion board, as texts for the screens.
struct BrewedPotion {
    static BrewedPotion Of(int potionIndex, const DataHandler::PotionPath& path);
    static const DataHandler::PotionPath& InUse(int potionIndex);
    static const DataHandler::PotionPath& Growing(int potionIndex);
    static std::string Name(int potionIndex);
    static int StepsOf(const DataHandler::PotionPath& path);

    bool Finished() const { return level > 0; }

    int level = 0;              // 0 until it is finished.
    std::string effect, value;  // "Attack bonus", "+40%"
    std::string flask;          // The name of its picture.
    bool best = false;
};

#pragma once

#include <string>

#include "data/rules/night_rules.h"
#include "store/families/potions.h"

// What a path on the potions' board gives, as the screens write it.
struct BrewedPotion {
    static BrewedPotion Of(int potion, const DataHandler::PotionPath& path);  // potions count from 0
    static const DataHandler::PotionPath& InUse(int potion);
    static const DataHandler::PotionPath& Growing(int potion);
    static std::string Name(int potion);
    static int StepsOf(const DataHandler::PotionPath& path);  // that were taken

    bool Finished() const { return level > 0; }

    int level = 0;              // 0 until it is finished
    std::string effect, value;  // "Attack bonus", "+40%"
    std::string flask;          // its picture
    bool best = false;
};

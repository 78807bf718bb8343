#pragma once

#include <vector>

#include "data/records/goods.h"
#include "data/records/shapes.h"

// The element of a pet.
enum class petType {
    All = 0,
    Normal = 1,
    Dendro = 2,
    Anemo = 3,
    Geo = 4,
    Poison = 5,
    Hydro = 6,
    Cryo = 7,
    Pyro = 8
};

// A pet with the player's holding of it.
struct dPet {
    int id = 0;
    int rarity = 0;
    int maxAwaken = 0;
    ::petType petType = ::petType::All;
    eEffectType equipEffect = eEffectType::None;  // while it is in the pet preset
    int equipValue = 0;
    int equipValueInc = 0;
    eEffectType posEffect1 = eEffectType::None;  // for owning it
    int posEffectValue1 = 0;
    int posEffectValueInc1 = 0;
    eEffectType posEffect2 = eEffectType::None;
    int posEffectValue2 = 0;
    int posEffectValueInc2 = 0;
    bool have = false;
    int count = 0;  // spirits
    int level = 0;
    int awaken = 0;
    FIELDS(id, rarity, maxAwaken, petType, equipEffect, equipValue, equipValueInc, posEffect1,
           posEffectValue1, posEffectValueInc1, posEffect2, posEffectValue2, posEffectValueInc2, have, count,
           level, awaken)

    static std::vector<dPet> BuiltIn();
};

// Prices and power of the pets of one rarity.
struct dPetGrade {
    int rarity = 0;
    int buyingCnt = 0;
    int buyingCntVariable1 = 0;
    int buyingCntVariable2 = 0;
    int startPp = 0;
    int enhancePp = 0;
    int awakenPp = 0;
    FIELDS(rarity, buyingCnt, buyingCntVariable1, buyingCntVariable2, startPp, enhancePp, awakenPp)

    static std::vector<dPetGrade> BuiltIn();
};

// A step of pet awakening.
struct dPetAwaken {
    int rarity = 0;
    int awakenLv = 0;
    int maxLv = 0;
    int useCnt = 0;  // spirits
    FIELDS(rarity, awakenLv, maxLv, useCnt)

    static std::vector<dPetAwaken> BuiltIn();
};

// One expedition of the player's pets.
struct cPetSearch {
    int searchIndex = 0;  // from 1
    int area = 0;
    int totalPp = 0;
    std::vector<int> pets;  // -1 is an empty place
    DateTime endAt;
    bool isSearching = false;
    FIELDS(searchIndex, area, totalPp, pets, endAt, isSearching)

    static cPetSearch LoadNewData();
};

// An area for expeditions.
struct dPetSearch {
    int area = 0;
    int pp = 0;                    // power asked
    std::vector<int> petTypes;     // suited ones, -1 is none
    std::vector<nReward> rewards;  // the first always, the second for each suited pet
    int minutes = 0;
    FIELDS(area, pp, petTypes, rewards, minutes)

    static std::vector<dPetSearch> BuiltIn();
};

struct nSearch {
    nSearch() = default;
    nSearch(int slot, int area, int power, std::vector<int> pets)
        : searchIndex(slot), area(area), pets(std::move(pets)), totalPp(power) {}

    int searchIndex = 0;
    int area = 0;
    std::vector<int> pets;
    int totalPp = 0;
    FIELDS(searchIndex, area, pets, totalPp)
};

#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/goods.h"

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

// A pet, and the player's state of it.
struct dPet {
    int id = 0;
    int rarity = 0;
    int maxAwaken = 0;  // Not used: the rows of dPetAwaken are the steps.
    ::petType petType = ::petType::All;
    eEffectType equipEffect = eEffectType::None;  // The bonus while it is equipped.
    int equipValue = 0;
    int equipValueInc = 0;
    eEffectType posEffect1 = eEffectType::None;  // The bonuses for owning it.
    int posEffectValue1 = 0;
    int posEffectValueInc1 = 0;
    eEffectType posEffect2 = eEffectType::None;
    int posEffectValue2 = 0;
    int posEffectValueInc2 = 0;
    bool have = false;
    int count = 0;  // The pet's spirits: spare copies, which awaken it.
    int level = 0;
    int awaken = 0;
    FIELDS(id, rarity, maxAwaken, petType, equipEffect, equipValue, equipValueInc, posEffect1,
           posEffectValue1, posEffectValueInc1, posEffect2, posEffectValue2, posEffectValueInc2, have, count,
           level, awaken)

    static std::vector<dPet> BuiltIn();
};

// The numbers from which PetRules calculates the prices and the power of pets of one rarity.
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

// A step of the awakening of pets.
struct dPetAwaken {
    int rarity = 0;
    int awakenLv = 0;
    int maxLv = 0;
    int useCnt = 0;  // The spirits that the next step costs.
    FIELDS(rarity, awakenLv, maxLv, useCnt)

    static std::vector<dPetAwaken> BuiltIn();
};

// An expedition of the player's pets.
struct cPetSearch {
    int searchIndex = 0;  // The number of the expedition, from 1.
    int area = 0;
    int totalPp = 0;
    std::vector<int> pets;  // Ids. An empty slot is -1.
    DateTime endAt;
    bool isSearching = false;
    FIELDS(searchIndex, area, totalPp, pets, endAt, isSearching)

    static cPetSearch LoadNewData();  // Returns an expedition without pets.
};

// An area for expeditions.
struct dPetSearch {
    int area = 0;
    int pp = 0;                    // The power that the pets need.
    std::vector<int> petTypes;     // Pets of these types bring more. -1 is none.
    std::vector<nReward> rewards;  // The first is always given, the second for each such type in the party.
    int minutes = 0;
    FIELDS(area, pp, petTypes, rewards, minutes)

    static std::vector<dPetSearch> BuiltIn();
};

struct nSearch {
    nSearch() = default;
    nSearch(int number, int area, int power, std::vector<int> pets)
        : searchIndex(number), area(area), pets(std::move(pets)), totalPp(power) {}

    int searchIndex = 0;
    int area = 0;
    std::vector<int> pets;
    int totalPp = 0;
    FIELDS(searchIndex, area, pets, totalPp)
};

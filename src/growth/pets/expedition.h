#pragma once

#include <span>
#include <vector>

#include "data/rules/pet_rules.h"

// An area's expedition as the store and the clock have it now.
class Expedition {
public:
    enum class State { Closed, Idle, Away, Back };

    explicit Expedition(int area) : area_(area) {}

    int Area() const { return area_; }
    const dPetSearch& Row() const;
    State Now() const;
    const cPetSearch* Out() const;  // while it is away or back
    TimeSpan Left() const;          // in whole seconds, rounded up
    int OpeningStage() const;
    std::vector<nGoods> Earnings() const;  // gold and experience
    std::vector<PetRules::Wish> Wishes(std::span<const int> party) const;

    static int FirstBack();  // the area of one whose finds wait; 0 where there is none

private:
    int area_;
};

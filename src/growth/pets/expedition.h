#pragma once

#include <span>
#include <vector>

#include "data/rules/pet_rules.h"

// The expedition to an area. Its state depends on the store and the current time.
class Expedition {
public:
    enum class State { Closed, Idle, Away, Back };

    explicit Expedition(int area) : area_(area) {}

    int Area() const { return area_; }
    const dPetSearch& Row() const;
    State Now() const;
    const cPetSearch* Out() const;  // Null unless pets are away or have returned.
    TimeSpan Left() const;          // Whole seconds, rounded up.
    int OpeningStage() const;
    std::vector<nGoods> Earnings() const;  // Gold and experience.
    std::vector<PetRules::Wish> Wishes(std::span<const int> party) const;

    static int FirstBack();  // Returns 0 if no rewards can be claimed.

private:
    int area_;
};

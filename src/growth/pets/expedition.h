#pragma once

#include <span>
#include <vector>

#include "data/rules/pet_rules.h"

// The expedition to an area. Its state depends on the store and the current time.
class Expedition {
public:
    enum class State { Locked, Idle, Away, Returned };

    explicit Expedition(int area) : area_(area) {}

    int Area() const { return area_; }
    const dPetSearch& Row() const;
    State CurrentState() const;
    const cPetSearch* Party() const;  // Null unless pets are away or have returned.
    TimeSpan RemainingTime() const;   // Whole seconds, rounded up.
    int UnlockStage() const;
    std::vector<nGoods> Earnings() const;  // Gold and experience.
    std::vector<PetRules::ElementWish> ElementWishes(std::span<const int> pets) const;

    static int FirstReturnedArea();  // Returns 0 if no rewards can be claimed.

private:
    int area_;
};

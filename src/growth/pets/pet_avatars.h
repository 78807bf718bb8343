#pragma once

#include <array>
#include <vector>

#include "engine/scene/component.h"

class Avatar;

// Shows the pets of a set on the stage of a screen. One after the other, they play an animation.
class PetAvatars : public Component {
public:
    static constexpr size_t SlotCount = 3;

    void Show(std::array<int, SlotCount> pets);  // An id below 1 is an empty slot.
    void PlayHop(int pet);                       // Does nothing if the pet isn't shown.

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { playing_.Stop(); }

private:
    Routine PlayInTurn();

    std::vector<Avatar*> figures_;
    std::array<int, SlotCount> petIds_{};
    Routine playing_;
};

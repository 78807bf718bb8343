#pragma once

#include <array>
#include <vector>

#include "engine/scene/component.h"

class Avatar;

// The pets of a set on a screen's stage, an avatar each. They take turns at playing.
class PetFlock : public Component {
public:
    static constexpr size_t Size = 3;

    void Show(std::array<int, Size> pets);  // below 1: nobody
    void Cheer(int pet);                    // it hops, if it is here

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { playing_.Stop(); }

private:
    Routine Play();

    std::vector<Avatar*> figures_;
    std::array<int, Size> pets_{};
    Routine playing_;
};

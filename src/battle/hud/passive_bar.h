#pragma once

#include <vector>

#include "battle/hud/slot_face.h"

struct Combat;
class Label;
class Particles;

// The player's passive skills on the screen: how long each lasts or still waits, what it has counted, a glint
// while it is at work and a hop when it goes off. It only shows what the hero's slots have.
class PassiveBar {
public:
    PassiveBar(const HudParts& parts, const Combat& combat);
    void Draw();

private:
    // A label that is shaped only when its number changes, and is empty for 0.
    struct Number {
        Label* label;
        int shown = -1;
        void Show(int number);
    };
    struct Place {
        Place(const HudParts& parts, const std::string& path);

        SlotFace face;
        Image *cover, *gauge;
        Number waits, lasts, stack;
        Particles *glint, *flash;
        int firings = 0;
        bool glints = false;
    };

    void Draw(Place& place, size_t slot);

    const Combat& combat_;
    std::vector<Place> preset_, night_;
};

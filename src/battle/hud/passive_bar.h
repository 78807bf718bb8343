#pragma once

#include <vector>

#include "battle/hud/slot_face.h"

struct Combat;
class Label;
class Particles;

// Shows the player's passive skills: how long each lasts or cools down, its counter, a glint while it is
// active, and a hop when it triggers. Their state is in the hero's passive slots.
class PassiveBar {
public:
    PassiveBar(const HudParts& parts, const Combat& combat);
    void Draw();

private:
    // A label that is redrawn only when its number changes. It is empty for 0.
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

    void Draw(Place& slot, size_t index);

    const Combat& combat_;
    std::vector<Place> preset_, night_;
};

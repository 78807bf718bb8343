#pragma once

#include <vector>

#include "battle/hud/skill_slot_icon.h"

struct Combat;
class Label;
class Particles;

// Shows the player's passive skills: how long each lasts or cools down, the number that it counts (such as
// its summoned fighters), a glint while it is active, and a hop when it triggers. Their state is in the
// hero's passive slots.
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
    struct Slot {
        Slot(const HudParts& parts, const std::string& path);

        SkillSlotIcon icon;
        Image *cooldownShade, *gauge;
        Number cooldown, duration, stack;
        Particles *glint, *flash;
        int activations = 0;
        bool isGlinting = false;
    };

    void Draw(Slot& slot, size_t index);

    const Combat& combat_;
    std::vector<Slot> setSlots_, nightSlots_;  // Horde Night has slots of its own.
};

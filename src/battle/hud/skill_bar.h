#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/hud/passive_bar.h"

class Button;
struct Combat;
class HudParts;
class Image;
class Label;
class Object;
class Particles;

// Shows the player's active skills: what is in each slot and how long it cools down, the switch for automatic
// use and the six sets. The class Skills keeps their state and handles the taps.
class SkillBar {
public:
    SkillBar(const HudParts& parts, Combat& combat);
    void Draw();

private:
    struct Slot {
        Button* button;
        SkillSlotIcon icon;
        Image* cooldownShade;
        Label* seconds;
        Particles* flash;
        int wholeSeconds = 0;  // The shown seconds of the cooldown.
        int uses = 0;          // The skill's uses when the slot was last drawn.
    };
    using Slots = std::vector<Slot>;

    Slots FindSlots(const HudParts& parts, const std::string& group, size_t count);
    void DrawSets();
    void Draw(Slot& slot, size_t index);
    void Tap(size_t index);
    void ToggleAutomatic();
    void SelectSet(int index);

    Combat& combat_;
    std::array<Button*, 6> sets_{};
    Slots slots_, nightSlots_;
    PassiveBar passives_;
    Object* automaticIcon_;
};

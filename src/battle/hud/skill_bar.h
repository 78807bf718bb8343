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

// The player's active skills on the screen: what each slot holds and how long it still cools down, the switch
// for automatic use and the six sets. It only shows what Skills has, and hands taps on.
class SkillBar {
public:
    SkillBar(const HudParts& parts, Combat& combat);
    void Draw();

private:
    struct Place {
        Button* button;
        SlotFace face;
        Image* cover;
        Label* seconds;
        Particles* flash;
        // What it shows.
        int wholeSeconds = 0, uses = 0;
    };
    using Places = std::vector<Place>;

    Places Find(const HudParts& parts, const std::string& group, size_t count);
    void DrawSets();
    void Draw(Place& place, size_t slot);
    void Tap(size_t slot);
    void ToggleAutomatic();
    void ChooseSet(int set);

    Combat& combat_;
    std::array<Button*, 6> sets_{};
    Places preset_, night_;
    PassiveBar passives_;
    Object *setsGroup_, *automaticFace_, *call_;
};

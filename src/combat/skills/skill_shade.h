#pragma once

#include "combat/hold.h"

class SpriteView;

// Darkens the ground as long as a skill wants it. Several may; it lifts with the last one.
class SkillShade {
public:
    explicit SkillShade(SpriteView& sheet) : sheet_(sheet) {}

    [[nodiscard]] Hold Darken() { return wanted_.Take(); }
    void Step(float dt);

private:
    SpriteView& sheet_;
    Holds wanted_;
};

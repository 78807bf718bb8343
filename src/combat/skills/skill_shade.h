#pragma once

#include "engine/base/hold.h"

class SpriteView;

// Darkens the ground while at least one skill wants it.
class SkillShade {
public:
    explicit SkillShade(SpriteView& overlay) : sheet_(overlay) {}

    [[nodiscard]] Hold Darken() { return wanted_.Take(); }
    void Step(float dt);

private:
    SpriteView& sheet_;
    Holds wanted_;
};

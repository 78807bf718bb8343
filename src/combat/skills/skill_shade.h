#pragma once

#include "engine/base/hold.h"

class SpriteView;

// Darkens the ground while at least one skill wants it.
class SkillShade {
public:
    explicit SkillShade(SpriteView& overlay) : overlay_(overlay) {}

    [[nodiscard]] Hold Darken() { return darkened_.Acquire(); }
    void Step(float dt);

private:
    SpriteView& overlay_;
    Holds darkened_;
};

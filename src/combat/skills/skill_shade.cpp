/*
 * Moves the overlay's opacity towards 0.6 while the darkening is held and otherwise back to 0, by
 * 0.12 per 0.1 seconds.
 */
#include "combat/skills/skill_shade.h"

#include "engine/draw/drawable.h"

namespace {

constexpr float MaxOpacity = 0.6f, FadeSeconds = 0.5f;

}  // namespace

void SkillShade::Step(float dt) {
    const float change = MaxOpacity * dt / FadeSeconds;
    overlay_.color.a =
        std::clamp(overlay_.color.a + (darkened_.IsHeld() ? change : -change), 0.f, MaxOpacity);
}

#include "combat/skills/skill_shade.h"

#include "engine/draw/drawable.h"

namespace {

constexpr float Dark = 0.6f, FadeSeconds = 0.5f;

}  // namespace

void SkillShade::Step(float dt) {
    const float change = Dark * dt / FadeSeconds;
    sheet_.color.a = std::clamp(sheet_.color.a + (wanted_.Any() ? change : -change), 0.f, Dark);
}

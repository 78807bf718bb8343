/*
 * Fades the overlay in when the first hold arrives, and out when the last one goes or Lift drops
 * them all.
 */
#include "combat/skill_shade.h"

#include "engine/draw/drawable.h"

namespace {

constexpr float Dark = 0.6f, FadeSeconds = 0.5f;

}  // namespace

void SkillShade::Change(int by) {
    const bool was = iFadeCnt > 0;
    iFadeCnt += by;
    if (was != (iFadeCnt > 0)) Fade(was ? 0 : Dark);
}

void SkillShade::Lift() {
    // Makes older holds skip their own release, which would otherwise push the count below zero.
    ++round_;
    if (std::exchange(iFadeCnt, 0) > 0) Fade(0);
}

void SkillShade::Fade(float alpha) {
    fade_.Kill();
    fade_ = Tween::Fade(srSkillFade.object, alpha, FadeSeconds);
}

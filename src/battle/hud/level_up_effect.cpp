/*
 * Shows the effect for the given time, while it grows within 0.3 seconds from a fifth of its size.
 */
#include "battle/hud/level_up_effect.h"

#include "engine/scene/tween.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(LevelUpEffect)

void LevelUpEffect::Play(float seconds) {
    ShowFor(seconds);
    Tween::Scale(object, {1, 1}, 0.3f).StartFrom(0.2f).SetEase(Ease::OutBack);
}

/*
 * Starts the timed showing first, then plays each particle effect that its object holds.
 */
#include "ui/field/level_up_effect.h"

#include "engine/draw/particles.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(LevelUpEffect)

void LevelUpEffect::Play(float seconds) {
    ShowFor(seconds);
    for (Particles* effect : object->All<Particles>()) effect->Play();
}

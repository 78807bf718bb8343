/*
 * Moves one of the bound particle effects to the middle of another object and plays it there.
 */
#include "ui/kit/effects/bursts.h"

#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Bursts)

void Bursts::Bind(Binder& bind) {
    bind.Parts("", effects_);
}

void Bursts::Play(Kind kind, const Object& over) {
    const Bursts* bursts = Current();
    // The kind is the index into effects_, so a kind without an effect is ignored.
    if (!bursts || size_t(kind) >= bursts->effects_.size()) return;
    Particles& effect = *bursts->effects_[kind];
    effect.object->SetWorldPosition(Vec3(over.WorldRect().Center(), 0));
    effect.Play();
}

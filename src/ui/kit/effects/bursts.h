#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "ui/kit/scene_singleton.h"

class Particles;

// Plays sparks over a value or picture, for example when it has improved, above every screen. An effect that
// is still playing starts again.
class Bursts : public Component, public SceneSingleton<Bursts> {
public:
    enum Kind { Small, Large, Rising };  // The object's children have the same order.
    static void Play(Kind kind, const Object& over);

    void Bind(Binder& bind) override;

private:
    std::vector<Particles*> effects_;
};

#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "ui/kit/scene_singleton.h"

class Particles;

// Sparks over whatever has grown, above every screen. One that still plays begins anew.
class Bursts : public Component, public SceneSingleton<Bursts> {
public:
    enum Kind { Small, Large, Rising };  // the order of its children
    static void Play(Kind kind, const Object& over);

    void Bind(Binder& bind) override;

private:
    std::vector<Particles*> effects_;
};

#pragma once

#include <vector>

#include "engine/scene/object.h"
#include "ui/kit/scene_singleton.h"

class Particles;

// Plays a small effect where a finger comes down. One serves all scenes.
class TouchViewer : public Component, public SceneSingleton<TouchViewer> {
public:
    static void Init();  // makes it, unless it is there

    void Bind(Binder& bind) override;
    void Frame() override;
    void PlayAt(Vec2 point);  // with the first free effect; nothing while all are busy

private:
    std::vector<Particles*> effects_;
};

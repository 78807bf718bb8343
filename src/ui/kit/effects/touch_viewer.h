#pragma once

#include <vector>

#include "engine/scene/object.h"
#include "ui/kit/scene_singleton.h"

class Particles;

// Plays a small effect where a finger comes down. One viewer serves all scenes.
class TouchViewer : public Component, public SceneSingleton<TouchViewer> {
public:
    static void Init();  // Creates the viewer if there is none yet.

    void Bind(Binder& bind) override;
    void Frame() override;
    void PlayAt(Vec2 point);  // Does nothing while all effects are playing.

private:
    std::vector<Particles*> effects_;
};

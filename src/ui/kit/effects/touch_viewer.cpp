/*
 * Plays a particle effect at each new touch, taken from a fixed set of bound effects. An inactive
 * object marks a free effect: PlayAt activates the first free one, and Frame frees it when it has
 * finished.
 */
#include "ui/kit/effects/touch_viewer.h"

#include "engine/draw/particles.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TouchViewer)

void TouchViewer::Init() {
    // Made under the persistent root so that it outlives the scene.
    if (!Current()) ScreenFile::MakeFromTemplate("TouchViewer", World::PersistentRoot());
}

void TouchViewer::Bind(Binder& bind) {
    bind.Parts("", effects_);
}

void TouchViewer::Frame() {
    // Comes before the touch, so an effect that has just ended can be used again in the same
    // frame.
    for (Particles* effect : effects_)
        if (effect->object->IsActiveSelf() && !effect->IsPlaying()) effect->object->SetActive(false);
    if (Input::HasTouchBegun()) PlayAt(Canvas::FromScreen(Input::TouchPosition(), object));
}

void TouchViewer::PlayAt(Vec2 point) {
    for (Particles* effect : effects_) {
        if (effect->object->IsActiveSelf()) continue;
        effect->object->SetPosition(point);
        effect->object->SetActive(true);
        effect->Play();
        return;
    }
}

/*
 * Places its object at the target's field position plus a height, converted for the object's
 * parent, in every late frame.
 */
#include "battle/hud/trace_target.h"

#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceTarget)

void TraceTarget::SetTarget(Object* target, float height) {
    target_ = target;
    height_ = height;
    // Moves it at once instead of waiting for the next frame.
    Follow();
}

void TraceTarget::Follow() {
    if (target_)
        object->SetPosition(
            Canvas::FromWorld(target_->WorldPosition().XY() + Vec2{0, height_}, object->Parent()));
}

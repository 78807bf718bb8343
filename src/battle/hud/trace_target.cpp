#include "battle/hud/trace_target.h"

#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceTarget)

void TraceTarget::SetTarget(Object* target, float height) {
    target_ = target;
    height_ = height;
    Follow();
}

void TraceTarget::Follow() {
    if (!target_) return;
    const Vec3 place = target_->WorldPosition();
    object->SetPosition(Canvas::FromWorld({place.x, place.y + height_}, object->Parent()));
}

/*
 * Moves its object towards a point above the target in each late frame.
 */
#include "ui/kit/extra/trace_object.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceObject)

void TraceObject::Bind(Binder& bind) {
    bind.Value("offset", heightAbove);
    bind.Value("share", fractionPerFrame);
}

void TraceObject::LateFrame() {
    if (!target_) return;
    const Vec3 destination = target_->WorldPosition() + Vec3(0, heightAbove);
    // A fraction of 0.25 and a distance of 8 give a step of 2, then 1.5. The clamp prevents
    // overshooting.
    object->SetWorldPosition(
        Lerp(object->WorldPosition(), destination, std::clamp(fractionPerFrame, 0.f, 1.f)));
}

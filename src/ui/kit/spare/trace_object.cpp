/*
 * Draws the object towards its target in LateFrame and leaves it where it is without one.
 */
#include "ui/kit/spare/trace_object.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceObject)

void TraceObject::Bind(Binder& bind) {
    bind.Value("offset", offset);
    bind.Value("share", share);
}

void TraceObject::LateFrame() {
    if (!target_) return;
    const Vec3 destination = target_->WorldPosition() + Vec3(0, offset);
    // With share 0.25 and 8 units to go, it moves 2, then 1.5.
    object->SetWorldPosition(Lerp(object->WorldPosition(), destination, std::clamp(share, 0.f, 1.f)));
}

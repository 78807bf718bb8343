/*
 * Pulls its object toward a point `offset` units above the target, covering the same share of the
 * remaining distance in each late frame, so it slows down as it gets near.
 */
#include "ui/kit/trace_object.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceObject)

void TraceObject::Bind(Binder& bind) {
    bind.Value("offset", offset);
    bind.Value("fSmoothSpeed", fSmoothSpeed);
}

void TraceObject::LateFrame() {
    if (!trfTarget) return;
    const Vec3 to = trfTarget->WorldPosition() + Vec3(0, offset);
    object->SetWorldPosition(Lerp(object->WorldPosition(), to, std::clamp(fSmoothSpeed, 0.f, 1.f)));
}

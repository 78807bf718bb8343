/*
 * Places the element at its target's anchored position raised by fOffsetY, at once in SetTarget
 * and again in each late frame.
 */
#include "ui/kit/trace_ui.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceUi)

void TraceUi::SetTarget(Object* target, float offsetY) {
    trfTarget = target;
    fOffsetY = offsetY;
    SetPosition();
}

void TraceUi::SetPosition() {
    if (trfTarget) object->SetAnchored(trfTarget->Anchored() + Vec2{0, fOffsetY});
}

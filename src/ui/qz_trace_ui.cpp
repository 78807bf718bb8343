/*
 * Places its object at a target's anchored position plus a vertical offset; without a target it
 * doesn't move.
 */
#include "ui/qz_trace_ui.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(QZTraceUi)

void QZTraceUi::SetTarget(Object* target, float offsetY) {
    trfTarget = target;
    fOffsetY = offsetY;
    SetPosition();
}

void QZTraceUi::SetPosition() {
    if (trfTarget) object->SetAnchored(trfTarget->Anchored() + Vec2{0, fOffsetY});
}

/*
 * Places its object above a target in each late frame, and also at once when the target is set or
 * the object is shown. Without a target the object stays where it is.
 */
#include "ui/kit/effects/trace_ui.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceUi)

void TraceUi::SetTarget(Object* target, float heightAbove) {
    target_ = target;
    heightAbove_ = heightAbove;
    Follow();
}

void TraceUi::Follow() {
    if (target_) object->SetAnchoredPosition(target_->AnchoredPosition() + Vec2{0, heightAbove_});
}

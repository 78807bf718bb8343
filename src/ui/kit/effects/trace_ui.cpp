#include "ui/kit/effects/trace_ui.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceUi)

void TraceUi::SetTarget(Object* target, float height) {
    target_ = target;
    height_ = height;
    Follow();
}

void TraceUi::Follow() {
    if (target_) object->SetAnchored(target_->Anchored() + Vec2{0, height_});
}

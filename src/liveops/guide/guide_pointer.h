#pragma once

#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "ui/kit/scene_singleton.h"

// Points with a frame and a hand at the button that the current mission needs next. It is drawn above the
// screens and below the popups, and lets touches through.
class GuidePointer : public Component, public SceneSingleton<GuidePointer> {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;

    const Object* Target() const { return target_.Get(); }  // Null if it points at nothing.

private:
    void MoveToTarget();

    Object *pointer_ = nullptr, *frame_ = nullptr, *hand_ = nullptr;
    Ref<Object> target_;
    double lastSearchTime_ = -1;  // Real time.
    unsigned viewChangeCount_ = 0;
};

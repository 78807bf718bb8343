#pragma once

#include "engine/scene/object.h"
#include "liveops/guide/growth_advice.h"
#include "ui/kit/scene_singleton.h"

class Group;

// Frames the button that the guide's current step needs next, and a hand points at it. It lies over the
// screens and under the popups, takes no touch, and only points at what can be pressed and paid now. Where
// the hero is too weak for the step, it points at what makes him stronger.
class GuidePointer : public Component, public SceneSingleton<GuidePointer> {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;

    const Object* Target() const { return target_.Get(); }  // null while it points at nothing
    const GrowthAdvice& Advice() const { return advice_; }

private:
    void Search();
    Object* Find(Object& screen, const GuideSign& sign, int view);  // null unless it can be pressed
    void Follow();

    struct Side {
        Vec2 way;        // from the widget to the hand
        float rotation;  // of a finger that points up
        float onto = 0;  // how far the hand lies on the widget, where there is little room beside it
    };
    Side ChooseSide(const Object& screen) const;

    Group* pointer_ = nullptr;
    Object *frame_ = nullptr, *hand_ = nullptr;
    GrowthAdvice advice_;
    ListenerGuard stages_;
    Side side_{};
    Ref<Object> target_;
    double next_ = 0;     // search, real time
    double changed_ = 0;  // when a view was opened or closed last
    unsigned views_ = 0;  // changes counted at the last one
    int revealed_ = 0;    // the view whose list was scrolled to the row: the player may scroll on
    int revealedRow_ = 0;
};

#pragma once

#include "engine/scene/object.h"
#include "liveops/guide/growth_advice.h"
#include "ui/kit/scene_singleton.h"

class Group;

// Points with a frame and a hand at the button that the current mission needs next. It is drawn above the
// screens and below the popups, and lets touches through. It only points at buttons that the player can press
// and pay now. If the hero is too weak for the mission, it points at what makes him stronger.
class GuidePointer : public Component, public SceneSingleton<GuidePointer> {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;

    const Object* Target() const { return target_.Get(); }  // Null if it points at nothing.
    const GrowthAdvice& Advice() const { return advice_; }

private:
    void Search();
    Object* Find(Object& screen, const GuideSign& target, int view);  // Returns null if it can't be pressed.
    void Follow();

    struct Side {
        Vec2 way;        // From the widget to the hand.
        float rotation;  // The finger points up at 0.
        float onto = 0;  // How far the hand covers the widget if there is little room beside it.
    };
    Side ChooseSide(const Object& screen) const;

    Group* pointer_ = nullptr;
    Object *frame_ = nullptr, *hand_ = nullptr;
    GrowthAdvice advice_;
    ListenerGuard stages_;
    Side side_{};
    Ref<Object> target_;
    double next_ = 0;     // Real time.
    double changed_ = 0;  // Real time.
    unsigned views_ = 0;
    int revealed_ = 0;  // In this view the list was scrolled to the row already.
    int revealedRow_ = 0;
};

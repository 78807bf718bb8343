#pragma once

#include "engine/scene/object.h"
#include "liveops/guide/growth_advice.h"
#include "ui/kit/scene_singleton.h"

class Group;

// Points with a frame and a hand at the button that the current mission needs next. It is drawn above the
// screens and below the popups, and lets touches through. It only points at buttons that the player can press
// and afford now. If the hero is too weak for the mission, it points at what makes him stronger.
class GuidePointer : public Component, public SceneSingleton<GuidePointer> {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;

    const Object* Target() const { return target_.Get(); }  // Null if it points at nothing.
    const GrowthAdvice& Advice() const { return advice_; }

private:
    void UpdateTarget();
    // Returns null if the player can't press the target now.
    Object* FindWidget(Object& screen, const GuideTarget& target, int view);
    void MoveToTarget();

    struct Side {
        Vec2 direction;   // From the widget to the hand.
        float degrees;    // The finger points up at 0.
        float shift = 0;  // How much closer to the widget than usual the hand is, if there is little room.
    };
    Side ChooseSide(const Object& screen) const;

    Group* pointer_ = nullptr;
    Object *frame_ = nullptr, *hand_ = nullptr;
    GrowthAdvice advice_;
    ListenerGuard stageListener_;
    Side side_{};
    Ref<Object> target_;
    double nextSearchTime_ = 0;  // Real time.
    double viewChangeTime_ = 0;  // Real time.
    unsigned viewChangeCount_ = 0;
    int revealedView_ = 0;  // The view whose list was scrolled to the target already.
    int revealedRow_ = 0;
};

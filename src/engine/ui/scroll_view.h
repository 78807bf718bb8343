#pragma once

#include <functional>

#include "engine/ui/canvas.h"
#include "engine/ui/touches.h"

// Shows a part of its child "content", clipped to this object's rectangle. The content follows the finger,
// glides on when it is released, and springs back at the ends. Drags in a direction in which it can't scroll
// go to the scroll view around it.
class ScrollView : public Wrapper, public Touchable {
public:
    ScrollView() : Wrapper(true) {}

    bool horizontal = false, vertical = true;
    float borderWidth = 0;               // Points at the view's border that the content doesn't cover.
    std::function<void(Vec2)> onScroll;  // Gets the new ScrollFraction.

    Object* Content() const;
    void AnchorContent();  // Call this after a change of the directions.
    // 0 to 1, from the left and from the bottom. Leaves this range while the content is past an end.
    Vec2 ScrollFraction() const;
    Vec2 Offset() const { return offset_; }  // Points from the content's start.
    void SetOffset(Vec2 offset);
    Vec2 MaxOffset() const;                // 0 on an axis on which the content fits.
    Vec2 Speed() const { return speed_; }  // Points a second.
    void SetSpeed(Vec2 speed) { speed_ = speed, wheelRemaining_ = {}; }
    // Returns false if the content can't scroll further that way. A horizontal list also follows a vertical
    // wheel.
    bool ScrollByWheel(Vec2 notches);

    bool Begin(Painter& painter) override;
    void End(Painter& painter) override;
    bool AllowsTouch(Vec2 screen) const override;
    bool WantsDrag(Vec2 moved) const override;
    void TouchDown(Vec2 screen) override;
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchUp(Vec2 screen) override;
    void Created() override;
    void Hidden() override;
    void LateFrame() override;

private:
    Rect VisibleArea() const;
    void ApplyOffset(Vec2 offset);
    void RefreshBar();  // Updates the child "handle" of the child "bar".
    Vec2 speed_, offset_;
    Vec2 wheelRemaining_;  // Points that the wheel has yet to scroll.
    Vec2 draggedSinceFrame_;
    Vec2 lastMaxOffset_;
    bool held_ = false;
    mutable Ref<Object> content_;
};

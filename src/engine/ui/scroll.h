#pragma once

#include <functional>

#include "engine/ui/canvas.h"

// A window onto a larger content (child "content", unless told otherwise), cut to this object's rectangle.
// The content moves under the finger, goes on by its speed and springs back at the ends. Drags across the
// axes that it scrolls on, or of a content that fits, go to the scroll view around it.
class ScrollView : public Wrapper, public Touchable {
public:
    ScrollView() : Wrapper(true) {}

    bool horizontal = false, vertical = true;
    bool inertia = true;
    float edge = 0;                        // of its own picture, which the content doesn't cover
    std::function<void(Vec2)> onScroll;    // the new Position
    std::function<void(bool)> onDragging;  // begins, ends

    Object* Content() const;
    void SetContent(Object* content);
    Vec2 Position() const;  // 0 to 1 on both axes; vertical counts from the bottom
    void SetPosition(Vec2 position);
    Vec2 Offset() const { return offset_; }  // how far it was scrolled from its start, in points
    void SetOffset(Vec2 offset);
    Vec2 Range() const;                    // the largest offset; 0 where the content fits
    Vec2 Speed() const { return speed_; }  // of the offset, in points a second
    void SetSpeed(Vec2 speed) { speed_ = speed, wheeled_ = {}; }
    // False where the content has no further to go that way. A list that lies on its side follows a wheel
    // that turns upright.
    bool TurnWheel(Vec2 notches);

    bool Begin(Painter& painter) override;
    void End(Painter& painter) override;
    bool LetsTouch(Vec2 screen) const override;
    bool WantsDrag(Vec2 moved) const override;
    void TouchDown(Vec2 screen) override;
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchUp(Vec2 screen) override;
    void Created() override;
    void Hidden() override;
    void LateFrame() override;

private:
    Rect Window() const;
    void Place(Vec2 offset);
    void RefreshBar();  // the child "bar" with its child "handle"
    Vec2 speed_, offset_;
    Vec2 wheeled_;      // that the wheel still has it move
    Vec2 moved_;        // under the finger since the last frame
    Vec2 placedRange_;  // for which content and bar were placed last
    bool held_ = false, dragging_ = false;
    mutable Ref<Object> content_;
};

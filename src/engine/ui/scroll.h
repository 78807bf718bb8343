#pragma once

#include <functional>

#include "engine/ui/canvas.h"

// A window onto a larger content (child "content", clipped to this object's rectangle). Moves under the
// finger, goes on by its speed and springs back at the ends. One inside another passes on drags across its
// own axis.
class ScrollView : public Component, public Touchable {
public:
    bool horizontal = false, vertical = true;
    bool inertia = true;
    std::function<void(Vec2)> onScroll;
    std::function<void(bool)> onDragging;  // begins, ends

    Object* Content() const;
    Vec2 Position() const;  // 0 to 1 on both axes; vertical counts from the bottom
    void SetPosition(Vec2 position);
    Vec2 Offset() const;  // of the content, in points from its start
    void SetOffset(Vec2 offset);
    Vec2 Speed() const { return speed_; }  // points a second
    void SetSpeed(Vec2 speed) { speed_ = speed; }
    void ShowBar(bool shown);  // child "bar" with child "handle"

    bool WantsDrag() const override { return true; }
    void TouchDown(Vec2 screen) override;
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchUp(Vec2 screen) override;
    void Created() override;
    void LateFrame() override;

private:
    Vec2 speed_, offset_;
    bool dragging_ = false;
    ScrollView* outer_ = nullptr;  // gets the drags that aren't ours
};

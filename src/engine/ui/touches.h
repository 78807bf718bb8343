#pragma once

#include "engine/base/geometry.h"

class Object;

// The base of components that can be touched, by one finger at a time. The topmost one under the finger gets
// the touch: TouchDown is always followed by exactly one TouchUp, even if the finger leaves, a cover appears,
// the element is hidden or disabled, or the window loses the focus. TouchClick follows if the finger was
// lifted on the widget without a drag. To get TouchUp even when it is destroyed, a component must call
// Touches::Release(this) in Hidden.
class Touchable {
public:
    virtual ~Touchable() = default;
    virtual bool AcceptsTouch() const { return true; }
    virtual void TouchDown(Vec2 /*screen*/) {}
    virtual void TouchDrag(Vec2 /*screen*/, Vec2 /*moved*/) {}
    virtual void TouchHeld(float /*realSeconds*/) {}  // Called in every frame between TouchDown and TouchUp.
    virtual void TouchBeforeClick() {}                // Called before TouchUp if TouchClick follows it.
    virtual void TouchUp(Vec2 /*screen*/) {}
    virtual void TouchClick() {}
    // Returns whether the widget handles a drag that begins with this movement. If not, the drag goes to the
    // nearest widget above it that does. A widget that returns true for {0, 0} gets every movement, even
    // those too small for a drag.
    virtual bool WantsDrag(Vec2 /*moved*/) const { return false; }
    // Returns whether a press ends as soon as the finger leaves the widget or something covers it.
    virtual bool EndsWhenFingerLeaves() const { return false; }
};

// Passes touches and typed text to the widgets, at the beginning of each frame. A button, toggle or field
// that is smaller than a fingertip also catches touches around it, unless another widget is nearer.
class Touches {
public:
    static constexpr float FingertipSize = 81;  // Points of the screen.

    static void Step();
    static Object* FindObjectAt(Vec2 screen);  // Returns the object that would catch a touch there, or null.
    // Returns the area in which a touch reaches the widget, in the screen's points; empty while its middle is
    // covered.
    static Rect ReachableArea(const Object* widget);
    static void Release(const Touchable* widget);  // Ends the widget's press now, if there is one.
    static void ReleaseAll();
    static bool IsPressed(const Object* object);
};

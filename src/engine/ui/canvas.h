#pragma once

#include "engine/draw/drawable.h"

// A sheet of the interface over the whole screen. Everything below its object is laid out in points, drawn in
// hierarchy order and touched from the top down. Switched off (SetEnabled) it is neither drawn nor touched,
// but what lies below it lives on. A canvas below another one only changes the order of its part.
class Canvas : public Component {
public:
    Canvas();
    ~Canvas() override;

    bool touchable = true;
    int Order() const { return order_; }  // a higher one lies on top; equal ones in hierarchy order
    void SetOrder(int order);

    // Everything of the interface, from the lowest canvas to the topmost, in the screen's layout points. The
    // frame calls it after the world's cameras.
    static void DrawAll(Painter& painter);
    static uint32_t layers;  // only objects in these are drawn and touched; see LayerBit

    // A place in the world, as seen by the battle's camera, in the local points of `parent`.
    static Vec2 FromWorld(Vec3 world, const Object* parent);
    static Vec2 FromScreen(Vec2 screen, const Object* parent);

    void Created() override;
    void Shown() override;
    void Fit();  // takes the screen's size

private:
    int order_ = 0;
};

// Fades everything below it together, and can close it to touches.
class Group : public Component {
public:
    float alpha = 1;
    bool touchable = true;
};

// A component that fingers reach. The topmost one under the finger catches the touch and then gets all of it:
// every Down is followed by exactly one Up, whatever happens in between (the finger leaves, a cover comes up,
// the element is hidden or switched off, the window loses the focus). Click comes after an Up inside, without
// a drag.
class Touchable {
public:
    virtual ~Touchable() = default;
    virtual bool TakesTouch() const { return true; }
    virtual void TouchDown(Vec2 /*screen*/) {}
    virtual void TouchDrag(Vec2 /*screen*/, Vec2 /*moved*/) {}
    virtual void TouchUp(Vec2 /*screen*/) {}
    virtual void TouchClick() {}
    virtual bool WantsDrag() const { return false; }  // else a drag goes to the nearest scroll view above
};

// Hands touches to what lies under them; the frame calls it first.
class Touches {
public:
    static void Step();
    static Object* Under(Vec2 screen);  // the object that would catch a touch there, or null
    static void ReleaseAll();           // gives the pressed element its release now
    static bool Pressed(const Object* object);
};

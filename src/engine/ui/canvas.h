#pragma once

#include "engine/draw/drawable.h"

// A component that decides how everything below its object is drawn and touched.
class Wrapper : public Component {
public:
    explicit Wrapper(bool childrenOnly = false) : childrenOnly(childrenOnly) { traits |= IsWrapper; }
    const bool childrenOnly;                       // else it is also about its own object's graphics
    virtual bool Begin(Painter&) { return true; }  // before the first of them; false: nothing is drawn
    virtual void End(Painter&) {}                  // after the last one
    virtual bool LetsTouch(Vec2 /*screen*/) const { return true; }
    virtual bool Apart() const { return false; }  // drawn and touched in another turn, or not at all
};

// A sheet of the interface over the whole screen. Everything below its object is laid out in points, drawn in
// hierarchy order and touched from the top down. Switched off (SetEnabled) it is neither drawn nor touched,
// but what lies below it lives on. A canvas below another one only changes the order of its part, and stays
// in its place while its order is 0. The outermost ones cover the screen and are never narrower than the
// reference layout, also within the safe area: on a narrower screen they are drawn smaller, and higher
// instead.
class Canvas : public Wrapper {
public:
    static constexpr float LeastWidth = 1560;
    ~Canvas() override;

    bool touchable = true;
    int Order() const { return order_; }  // a higher one lies on top; equal ones in hierarchy order
    void SetOrder(int order);

    // Everything of the interface, from the lowest canvas to the topmost, in the screen's layout points. The
    // frame calls it after the world's cameras.
    static void DrawAll(Painter& painter);
    static const std::vector<Canvas*>& InOrder();  // those with a turn of their own, from the lowest up
    bool Visible() const;                          // no canvas above it is switched off
    static uint32_t layers;  // only objects in these are drawn and touched; see LayerMask

    // A place in the world, as seen by the battle's camera, in the local points of `parent`.
    static Vec2 FromWorld(Vec3 world, const Object* parent);
    static Vec2 FromScreen(Vec2 screen, const Object* parent);

    bool LetsTouch(Vec2) const override { return touchable; }
    bool Apart() const override;
    void Shown() override;
    void Hidden() override;
    void Fit();                // takes the screen's size; happens by itself
    void Raise(float points);  // an outermost one, above its place: out of a keyboard's way

private:
    int order_ = 0;
    float raised_ = 0;
};

// Fades everything below it together, and can close it to touches.
class Group : public Wrapper {
public:
    float alpha = 1;
    bool touchable = true;
    bool Begin(Painter& painter) override;
    void End(Painter& painter) override;
    bool LetsTouch(Vec2) const override { return touchable; }
};

// A component that fingers reach, one at a time. The topmost one under the finger catches the touch and then
// gets all of it: every Down is followed by exactly one Up, whatever happens in between (the finger leaves, a
// cover comes up, the element is hidden or switched off, the window loses the focus). Click comes after an Up
// inside, without a drag. A component that overrides TouchDown must call Touches::Release(this) when it is
// hidden.
class Touchable {
public:
    virtual ~Touchable() = default;
    virtual bool TakesTouch() const { return true; }
    virtual void TouchDown(Vec2 /*screen*/) {}
    virtual void TouchDrag(Vec2 /*screen*/, Vec2 /*moved*/) {}
    virtual void TouchHeld(float /*realSeconds*/) {}  // in every frame between Down and Up
    virtual void TouchTapped() {}                     // before the Up that a Click will follow
    virtual void TouchUp(Vec2 /*screen*/) {}
    virtual void TouchClick() {}
    // Returns whether it takes a drag that begins with this movement. If not, the nearest one above that
    // wants it gets the drag. One that returns true for {0, 0} gets every movement, even those too small for
    // a drag.
    virtual bool WantsDrag(Vec2 /*moved*/) const { return false; }
    // Whether its Up comes as soon as the finger leaves it or something covers it.
    virtual bool NeedsContact() const { return false; }
};

// Hands every finger's touch, and typed text, to the widgets they are for; the frame calls it first. A
// button, toggle or field that is smaller than a fingertip also catches the touches around it that no
// neighbor is nearer to.
class Touches {
public:
    static constexpr float Fingertip = 81;  // in the screen's points

    static void Step();
    static Object* Under(Vec2 screen);  // the object that would catch a touch there, or null
    // How far from its middle a finger reaches that widget, in the screen's points; empty while it is
    // covered.
    static Rect Target(const Object* widget);
    static void Release(const Touchable* one);  // gives it its release now, if it is pressed
    static void ReleaseAll();
    static bool Pressed(const Object* object);
};

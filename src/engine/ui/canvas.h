#pragma once

#include "engine/draw/drawable.h"

// The base of components that change how everything below their object is drawn and touched.
class Wrapper : public Component {
public:
    explicit Wrapper(bool childrenOnly = false) : childrenOnly(childrenOnly) { traits |= WrapperTrait; }
    const bool childrenOnly;                       // False: the graphics of its own object are affected, too.
    virtual bool Begin(Painter&) { return true; }  // Called before drawing; false skips it.
    virtual void End(Painter&) {}                  // Called after drawing.
    virtual bool AllowsTouch(Vec2 /*screen*/) const { return true; }
    // If this returns true, the object is skipped when its parent is drawn and touched.
    virtual bool IsDrawnSeparately() const { return false; }
};

// Shows a part of the interface over the whole screen. Everything below its object is laid out in points,
// drawn in hierarchy order and touched from the top down. While it is disabled it is neither drawn nor
// touched, but the components below it keep running. A canvas below another one only gives its objects
// another order; with order 0 they are drawn in their place in the hierarchy. The outermost ones cover the
// screen, or only its safe area if their object has a SafeArea. Even the safe area is at least MinWidth
// points wide: on a narrower screen the canvases are drawn smaller and get more height.
class Canvas : public Wrapper {
public:
    static constexpr float MinWidth = 1560;
    ~Canvas() override;

    bool touchable = true;
    int Order() const { return order_; }  // Higher canvases lie on top; equal ones follow the hierarchy.
    void SetOrder(int order);

    // Draws the whole interface in the screen's layout points, from the lowest canvas to the topmost. The
    // frame calls it after the world's cameras.
    static void DrawAll(Painter& painter);
    // Returns the outermost canvases and those whose order isn't 0, from the lowest up. If the screen has
    // changed, fits all canvases to it first.
    static const std::vector<Canvas*>& SortedCanvases();
    bool IsVisible() const;         // True if no canvas that contains it is disabled.
    static uint32_t visibleLayers;  // Objects in other layers are neither drawn nor touched; see LayerMask.

    // Returns where Camera::Main() shows a position of the world, in the local points of `parent`.
    static Vec2 FromWorld(Vec3 world, const Object* parent);
    static Vec2 FromScreen(Vec2 screen, const Object* parent);

    bool AllowsTouch(Vec2) const override { return touchable; }
    bool IsDrawnSeparately() const override;
    void Shown() override;
    void Hidden() override;
    void FitToScreen();            // Called automatically when the screen changes.
    void SetRaised(float points);  // Moves an outermost canvas up, above a phone's keyboard.

private:
    int order_ = 0;
    float raised_ = 0;
};

// Fades its object and everything below it, and can keep touches from them.
class Group : public Wrapper {
public:
    float alpha = 1;
    bool touchable = true;
    bool Begin(Painter& painter) override;
    void End(Painter& painter) override;
    bool AllowsTouch(Vec2) const override { return touchable; }
};

#pragma once

#include <box2d/box2d.h>

#include <optional>

#include "engine/scene/object.h"

// The physics of the platformer: its blocks stand where the scene has them, and Box2D moves its runners.
class PlatformWorld : public Component {
public:
    void Bind(Binder& bind) override;
    void PhysicsStep() override;

    // An upright body of that size, which never turns. It lives as long as the world.
    b2Body& Add(Vec2 at, Vec2 size);
    // How far away the nearest block lies on that way; none within its length.
    std::optional<float> Look(Vec2 from, Vec2 way) const;
    static Vec2 Gravity() { return {0, -9.81f}; }

private:
    b2World world_{{Gravity().x, Gravity().y}};
};

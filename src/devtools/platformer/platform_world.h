#pragma once

#include <box2d/box2d.h>

#include <optional>

#include "engine/scene/object.h"

// The physics of the developers' scene "platformer". The blocks stay where the scene places them, and Box2D
// moves the runners.
class PlatformWorld : public Component {
public:
    void Bind(Binder& bind) override;
    void PhysicsStep() override;

    // Adds a body that never turns. It lives as long as the world.
    b2Body& AddBody(Vec2 position, Vec2 size);
    // Returns the distance to the nearest block between `from` and `from + offset`, or nothing.
    std::optional<float> DistanceToBlock(Vec2 from, Vec2 offset) const;
    static Vec2 Gravity() { return {0, -9.81f}; }

private:
    b2World world_{{Gravity().x, Gravity().y}};
};

/*
 * Wraps a Box2D world for the platformer scene. Bind turns each sprite under "blocks" into a fixed
 * box, AddBody creates the moving bodies, and PhysicsStep advances them by the fixed time step.
 * DistanceToBlock casts a ray that sees blocks only, so a runner can search from its own center
 * without hitting itself.
 */
#include "devtools/platformer/platform_world.h"

#include "engine/draw/drawable.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PlatformWorld)

namespace {

constexpr uint16_t Block = 1, Runner = 2;  // Box2D's collision categories, a bit each.

b2Vec2 ToBox2D(Vec2 v) {
    return {v.x, v.y};
}

}  // namespace

void PlatformWorld::Bind(Binder& bind) {
    Object* blocks = nullptr;
    bind.Part("blocks", blocks);
    if (!blocks) return;
    for (const SpriteView* block : blocks->GetAll<SpriteView>()) {
        // The type stays at Box2D's default, a static body, which neither gravity nor collisions
        // move.
        b2BodyDef definition;
        definition.position = ToBox2D(block->object->WorldPosition().XY());
        b2PolygonShape box;
        // SetAsBox takes half the width and height, so a block of 4 by 1 passes 2 and 0.5.
        box.SetAsBox(block->tiledSize.x / 2, block->tiledSize.y / 2);
        b2FixtureDef fixture;
        fixture.shape = &box;
        fixture.friction = 1;
        fixture.filter.categoryBits = Block;
        world_.CreateBody(&definition)->CreateFixture(&fixture);
    }
}

void PlatformWorld::PhysicsStep() {
    constexpr int velocityIterations = 8, positionIterations = 3;  // Box2D recommends these.
    world_.Step(Time::PhysicsStep, velocityIterations, positionIterations);
}

b2Body& PlatformWorld::AddBody(Vec2 position, Vec2 size) {
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    definition.position = ToBox2D(position);
    definition.fixedRotation = true;
    b2Body& body = *world_.CreateBody(&definition);

    // The feet have friction on the ground, but the sides don't stick to walls.
    constexpr float halfFootHeight = 0.02f, footWidthFraction = 0.9f;
    b2PolygonShape box;
    b2FixtureDef fixture;
    fixture.shape = &box;
    fixture.filter.categoryBits = Runner;
    // Runners collide with blocks but pass through each other.
    fixture.filter.maskBits = Block;
    box.SetAsBox(size.x / 2, size.y / 2);
    // For a size of 0.5 by 1 the density is 2. With a mass of 1, an impulse equals the change of
    // speed it causes.
    fixture.density = 1 / (size.x * size.y);  // Its mass is 1.
    fixture.friction = 0;
    body.CreateFixture(&fixture);
    // For a size of 0.5 by 1 the foot is 0.45 wide and spans -0.52 to -0.48 below the center. It
    // sticks out 0.02 downwards to meet the ground first, and ends 0.025 short of each side to
    // stay off the walls.
    box.SetAsBox(size.x / 2 * footWidthFraction, halfFootHeight, {0, -size.y / 2}, 0);
    // The foot adds no mass, so the body keeps its mass of 1.
    fixture.density = 0;
    // Box2D mixes frictions as the root of their product, here sqrt(9 * 1) = 3. That brakes with 3
    // * 9.81 = 29.4, which ends a speed of 6 in about 0.2 seconds.
    fixture.friction = 9;  // A runner stops within a quarter of a second.
    body.CreateFixture(&fixture);
    return body;
}

std::optional<float> PlatformWorld::DistanceToBlock(Vec2 from, Vec2 offset) const {
    struct Nearest : b2RayCastCallback {
        std::optional<float> nearestFraction;
        float ReportFixture(b2Fixture* fixture, const b2Vec2&, const b2Vec2&, float fraction) override {
            if (fixture->GetFilterData().categoryBits != Block) return -1;  // Ignores it.
            nearestFraction = fraction;
            // Returning the fraction shortens the ray to this hit. Box2D reports fixtures in no
            // fixed order, but later hits can only be nearer, so the last one stored is the
            // nearest.
            return fraction;
        }
    } nearest;
    world_.RayCast(&nearest, ToBox2D(from), ToBox2D(from + offset));
    if (!nearest.nearestFraction) return {};
    return *nearest.nearestFraction * offset.Length();
}

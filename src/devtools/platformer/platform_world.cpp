#include "devtools/platformer/platform_world.h"

#include "engine/draw/drawable.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PlatformWorld)

namespace {

constexpr uint16_t Block = 1, Runner = 2;

b2Vec2 Of(Vec2 v) {
    return {v.x, v.y};
}

}  // namespace

void PlatformWorld::Bind(Binder& bind) {
    Object* blocks = nullptr;
    bind.Part("blocks", blocks);
    if (!blocks) return;
    for (const SpriteView* block : blocks->All<SpriteView>()) {
        b2BodyDef place;
        place.position = Of(block->object->WorldPosition().XY());
        b2PolygonShape box;
        box.SetAsBox(block->tiledSize.x / 2, block->tiledSize.y / 2);
        b2FixtureDef fixture;
        fixture.shape = &box;
        fixture.friction = 1;
        fixture.filter.categoryBits = Block;
        world_.CreateBody(&place)->CreateFixture(&fixture);
    }
}

void PlatformWorld::PhysicsStep() {
    constexpr int forSpeeds = 8, forPlaces = 3;  // rounds that Box2D recommends
    world_.Step(Time::PhysicsStep, forSpeeds, forPlaces);
}

b2Body& PlatformWorld::Add(Vec2 at, Vec2 size) {
    b2BodyDef place;
    place.type = b2_dynamicBody;
    place.position = Of(at);
    place.fixedRotation = true;
    b2Body& body = *world_.CreateBody(&place);

    // Feet hold on the ground, but sides don't stick to walls.
    constexpr float footHeight = 0.02f, footPart = 0.9f;
    b2PolygonShape box;
    b2FixtureDef fixture;
    fixture.shape = &box;
    fixture.filter.categoryBits = Runner;
    fixture.filter.maskBits = Block;
    box.SetAsBox(size.x / 2, size.y / 2);
    fixture.density = 1 / (size.x * size.y);  // it weighs 1
    fixture.friction = 0;
    body.CreateFixture(&fixture);
    box.SetAsBox(size.x / 2 * footPart, footHeight, {0, -size.y / 2}, 0);
    fixture.density = 0;
    fixture.friction = 9;  // it stops within a step
    body.CreateFixture(&fixture);
    return body;
}

std::optional<float> PlatformWorld::Look(Vec2 from, Vec2 way) const {
    struct Nearest : b2RayCastCallback {
        std::optional<float> part;
        float ReportFixture(b2Fixture* fixture, const b2Vec2&, const b2Vec2&, float fraction) override {
            if (fixture->GetFilterData().categoryBits != Block) return -1;  // looks through it
            part = fraction;
            return fraction;
        }
    } nearest;
    world_.RayCast(&nearest, Of(from), Of(from + way));
    if (!nearest.part) return {};
    return *nearest.part * way.Length();
}

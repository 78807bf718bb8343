/*
 * Moves body_ with the finger for as long as a touch that began within reach lasts. Frame turns
 * the touch phases into calls of Take, Move and Drop, and held_ makes the later ones return at
 * once when nothing is held. Take stores from_ for PutBack and grip_ for the positions during and
 * after the drag.
 */
#include "ui/kit/spare/object_drag.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ObjectDrag)

namespace {

constexpr Vec2 Low{-5.1f, 14.2f}, High{2.1f, 18.2f};
constexpr float CarriedDepth = -1;

Vec2 Inside(Vec2 point) {
    // Each axis is limited by itself: (5, 10) becomes (2.1, 14.2).
    return {std::clamp(point.x, Low.x, High.x), std::clamp(point.y, Low.y, High.y)};
}

Vec2 Finger() {
    const Camera* camera = Camera::Main();
    return camera ? camera->ToWorld(Input::TouchPosition()) : Vec2{};
}

}  // namespace

Vec3 ObjectDrag::PlaceNear(Vec3 point) {
    const Vec2 position = Inside(point.XY());
    // The depth is 0 at y 16.5 and -0.005 half a unit lower.
    return Vec3(position, (position.y - 16.5f) / 100);
}

Vec3 ObjectDrag::AnyPlace() {
    return PlaceNear(Vec3(Dice().Float(Low.x, High.x), Dice().Float(Low.y, High.y)));
}

void ObjectDrag::Bind(Binder& bind) {
    bind.Part("body", body_);
    bind.Value("reach", reach_);
    bind.Value("longestTap", longestTap_);
}

void ObjectDrag::Frame() {
    switch (Input::Touch()) {
        case TouchPhase::Began: Take(); break;
        case TouchPhase::Moved: Move(); break;
        case TouchPhase::Ended:
        case TouchPhase::Canceled: Drop(); break;
        default: break;
    }
}

void ObjectDrag::Carry() {
    body_->SetWorldPosition(Vec3(Inside(Finger() + grip_), CarriedDepth));
}

void ObjectDrag::Take() {
    const Vec2 distance = object->WorldPosition().XY() - Finger();
    // The reach is a box, so with (1, 1) a touch 0.9 off on both axes still counts.
    if (held_ || std::abs(distance.x) > reach_.x || std::abs(distance.y) > reach_.y) return;
    from_ = body_->WorldPosition();
    grip_ = from_.XY() - Finger();
    heldFor_ = 0;
    held_ = true;
    carried = false;
    Carry();
}

void ObjectDrag::Move() {
    if (!held_) return;
    Carry();
    heldFor_ += Time::Unscaled();
    carried |= heldFor_ >= longestTap_;
}

void ObjectDrag::Drop() {
    if (!held_) return;
    // Clears carried as well, so whoever tells taps from drags has to read it earlier.
    held_ = carried = false;
    body_->SetWorldPosition(PlaceNear(Vec3(Finger() + grip_)));
}

void ObjectDrag::PutBack() {
    if (!held_) return;
    held_ = carried = false;
    body_->SetWorldPosition(from_);
}

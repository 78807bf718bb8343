/*
 * Lets a finger pick up a body, carry it and lay it down within a fixed area. Frame turns touch
 * phases into Grab, Move and Drop. Only a Grab within reach sets held_, and the other steps do
 * nothing without it. Drop leaves the body where the finger let go, while PutBack returns it to
 * its start.
 */
#include "ui/kit/extra/object_drag.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ObjectDrag)

namespace {

constexpr Vec2 AreaMin{-5.1f, 14.2f}, AreaMax{2.1f, 18.2f};
constexpr float CarriedDepth = -1;  // In front of all resting objects.
constexpr float ZeroDepthY = 16.5f;

Vec2 ClampToArea(Vec2 point) {
    return {std::clamp(point.x, AreaMin.x, AreaMax.x), std::clamp(point.y, AreaMin.y, AreaMax.y)};
}

Vec2 FingerPosition() {
    const Camera* camera = Camera::Main();
    return camera ? camera->ToWorld(Input::TouchPosition()) : Vec2{};
}

}  // namespace

// The depth comes from the height alone, and the given one is ignored. A y of 14.5 gives -0.02 and
// 17.5 gives 0.01, so objects at rest stay well behind CarriedDepth.
Vec3 ObjectDrag::NearestRestingPosition(Vec3 point) {
    const Vec2 position = ClampToArea(point.XY());
    // The lower an object, the nearer to the viewer.
    return Vec3(position, (position.y - ZeroDepthY) / 100);
}

Vec3 ObjectDrag::RandomRestingPosition() {
    return NearestRestingPosition(
        Vec3(GameRandom().Float(AreaMin.x, AreaMax.x), GameRandom().Float(AreaMin.y, AreaMax.y)));
}

void ObjectDrag::Bind(Binder& bind) {
    bind.Part("body", body_);
    bind.Value("reach", reach_);
    bind.Value("longestTap", maxTapSeconds_);
}

void ObjectDrag::Frame() {
    switch (Input::Touch()) {
        case TouchPhase::Began: Grab(); break;
        case TouchPhase::Moved: Move(); break;
        case TouchPhase::Ended:
        case TouchPhase::Canceled: Drop(); break;
        default: break;
    }
}

void ObjectDrag::FollowFinger() {
    body_->SetWorldPosition(Vec3(ClampToArea(FingerPosition() + gripOffset_), CarriedDepth));
}

void ObjectDrag::Grab() {
    const Vec2 distance = object->WorldPosition().XY() - FingerPosition();
    // The reach is a rectangle round the object: with 1 and 1, a finger 0.9 away on both axes
    // still grabs. A touch that begins during a drag is ignored, so the start position isn't
    // overwritten.
    if (held_ || std::abs(distance.x) > reach_.x || std::abs(distance.y) > reach_.y) return;
    startPosition_ = body_->WorldPosition();
    // Keeping this gap stops the body from jumping to centre itself under the finger.
    gripOffset_ = startPosition_.XY() - FingerPosition();
    heldSeconds_ = 0;
    held_ = true;
    isCarried = false;
    FollowFinger();
}

void ObjectDrag::Move() {
    if (!held_) return;
    FollowFinger();
    heldSeconds_ += Time::RealDelta();
    // Once true it stays true until the drag ends, so other code can tell a drag from a tap.
    isCarried |= heldSeconds_ >= maxTapSeconds_;
}

void ObjectDrag::Drop() {
    if (!held_) return;
    held_ = isCarried = false;
    // Laid down anew because the body still has the carried depth, which would keep it in front of
    // the others.
    body_->SetWorldPosition(NearestRestingPosition(Vec3(FingerPosition() + gripOffset_)));
}

void ObjectDrag::PutBack() {
    if (!held_) return;
    held_ = isCarried = false;
    body_->SetWorldPosition(startPosition_);
}

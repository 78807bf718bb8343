/*
 * Polls the touch each frame and turns its phases into picking up, carrying and putting down.
 * Reach is measured from the component's own object, but trfDragWrapper is what moves. bTouch
 * joins the steps: unless a touch began within reach, the later ones return at once.
 */
#include "ui/kit/object_drag.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ObjectDrag)

namespace {

constexpr Vec2 low{-5.1f, 14.2f}, high{2.1f, 18.2f};
constexpr float carriedDepth = -1;

Vec2 Inside(Vec2 point) {
    return {std::clamp(point.x, low.x, high.x), std::clamp(point.y, low.y, high.y)};
}

Vec2 Finger() {
    const Camera* camera = Camera::Main();
    return camera ? camera->ToWorld(Input::TouchPosition()) : Vec2{};
}

}  // namespace

Vec3 ObjectDrag::ClampWorldPos(Vec3 point) {
    const Vec2 place = Inside(point.XY());
    // Depth follows height: y 14.2 gives -0.023 and y 18.2 gives 0.017, so whatever rests lies
    // behind something carried at -1.
    return Vec3(place, (place.y - 16.5f) / 100);
}

Vec3 ObjectDrag::RandomWorldPos() {
    return ClampWorldPos(Vec3(Dice().Float(low.x, high.x), Dice().Float(low.y, high.y)));
}

void ObjectDrag::Bind(Binder& bind) {
    bind.Part("trfDragWrapper", trfDragWrapper);
    bind.Value("reach", reach_);
    bind.Value("fClickTimeMax", fClickTimeMax);
}

void ObjectDrag::Frame() {
    switch (Input::Touch()) {
        case TouchPhase::Began: OnTouchBegin(); break;
        case TouchPhase::Moved: OnTouchContinue(); break;
        case TouchPhase::Ended:
        case TouchPhase::Cancelled: OnTouchFinish(); break;
        default: break;
    }
}

void ObjectDrag::Carry() {
    trfDragWrapper->SetWorldPosition(Vec3(Inside(Finger() + v3Offset), carriedDepth));
}

void ObjectDrag::OnTouchBegin() {
    const Vec2 distance = object->WorldPosition().XY() - Finger();
    if (bTouch || std::abs(distance.x) > reach_.x || std::abs(distance.y) > reach_.y) return;
    v3Init = trfDragWrapper->WorldPosition();
    // Keeping this gap stops the wrapper from jumping to put its middle under the finger.
    v3Offset = v3Init.XY() - Finger();
    fTotalTime = 0;
    bTouch = true;
    bDrag = false;
    Carry();
}

void ObjectDrag::OnTouchContinue() {
    if (!bTouch) return;
    Carry();
    fTotalTime += Time::Unscaled();
    // Once set, it stays set until the touch ends, since the time only grows.
    bDrag |= fTotalTime >= fClickTimeMax;
}

void ObjectDrag::OnTouchFinish() {
    if (!bTouch) return;
    bTouch = bDrag = false;
    // Unlike Carry, this also gives back the depth that belongs to the height.
    trfDragWrapper->SetWorldPosition(ClampWorldPos(Vec3(Finger() + v3Offset)));
}

void ObjectDrag::TouchCancel() {
    if (!bTouch) return;
    bTouch = bDrag = false;
    trfDragWrapper->SetWorldPosition(v3Init);
}

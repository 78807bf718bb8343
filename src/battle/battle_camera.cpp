/*
 * Moves a wrapper object over the field, while the camera, its child, takes the zoom and the
 * shaking, so that following and shaking don't disturb each other. The static functions act on the
 * current camera, and without one they do nothing or return a default. InitCamera works out the
 * sizes for the screen, and Clamp derives from them how far the wrapper may go. Jumps, glides and
 * following all pass through Clamped.
 */
#include "battle/battle_camera.h"

#include <algorithm>

#include "core/global.h"
#include "engine/base/save_store.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(BattleCamera)

namespace {

constexpr float sceneWidth = 40;  // units across at the middle level
constexpr std::array<float, 3> factors{0.8f, 1, 1.2f}, minZooms{6.5f, 8, 9.5f}, maxZooms{9.5f, 12, 13.5f};
constexpr float maxY = 25;

}  // namespace

void BattleCamera::Created() {
    cameraControl = object->Child(0)->Get<Camera>();
    isShake = Saves().Load(Global::ShakeKey, true);
    InitCamera();
}

void BattleCamera::InitCamera() {
    screen_ = Screen::Size();
    // Half the height of a view that is sceneWidth across. 1920 by 1080 gives 11.25, and so the
    // sizes 9, 11.25 and 13.5. 1080 by 1920 gives about 35.6, and all three stop at maxZooms.
    const float middle = sceneWidth / screen_.x * 0.5f * screen_.y;
    for (size_t i = 0; i < Levels; ++i)
        cameraSize[i] = std::clamp(middle * factors[i], minZooms[i], maxZooms[i]);
    iZoom = std::clamp(Saves().Load(Global::ZoomKey, 1), 0, Levels - 1);
    cameraControl->halfHeight = cameraSize[size_t(iZoom)];
}

Rect BattleCamera::Clamp() const {
    const float size = cameraSize[size_t(iZoom)];
    // At 1920 by 1080 and size 9 the view reaches 16 to each side, so with a maxX of 25 the
    // wrapper may go 9 from the middle. A view wider than the field gives 0, which keeps the range
    // valid for std::clamp.
    const float x = std::max(maxX - screen_.x / screen_.y * size, 0.f);
    // The camera stands a little above its wrapper.
    const float top = maxY - size - Global::CameraRest.y, bottom = size - maxY;
    return {-x, bottom, 2 * x, top - bottom};
}

Vec2 BattleCamera::Clamped(Vec2 to) const {
    const Rect area = Clamp();
    return {std::clamp(to.x, area.x, area.Right()), std::clamp(to.y, area.y, area.Top())};
}

void BattleCamera::MoveCamera(Vec2 to) {
    object->SetPosition(Clamped(to));
}

void BattleCamera::LateFrame() {
    if (Screen::Size() != screen_) InitCamera();
    if (bTraceTarget && trfTarget) MoveCamera(trfTarget->WorldPosition().XY());
}

int BattleCamera::ChangeZoom(int level) {
    // The end of a glide was clamped for the present size, so the zoom doesn't change under it.
    if (twcMove.Playing()) return level < 0 ? iZoom : -1;
    iZoom = level < 0 ? iZoom + 1 : level;
    if (iZoom >= Levels) iZoom = 0;
    Saves().Save(Global::ZoomKey, iZoom);
    cameraControl->halfHeight = cameraSize[size_t(iZoom)];
    // A larger view could now reach past the edge. While a target is traced, LateFrame clamps the
    // position instead.
    if (!bTraceTarget) MoveCamera(object->Position().XY());
    return iZoom;
}

void BattleCamera::SetTarget(Object* target) {
    if (current) current->trfTarget = target;
}

void BattleCamera::SetTrace(bool on) {
    if (current) current->bTraceTarget = on;
}

void BattleCamera::JumpTo(Vec2 to) {
    if (current) current->MoveCamera(to);
}

void BattleCamera::MoveToCamera(float seconds, Vec2 to) {
    if (!current) return;
    current->twcMove.Kill();
    current->twcMove =
        Tween::Move(current->object, Vec3(current->Clamped(to), current->object->Position().z), seconds);
}

int BattleCamera::SelectZoom(int level) {
    return current ? current->ChangeZoom(std::max(level, 0)) : 1;
}

int BattleCamera::NextZoom() {
    return current ? current->ChangeZoom(-1) : 1;
}

int BattleCamera::GetZoom() {
    return current ? current->iZoom : 1;
}

void BattleCamera::ShakeCamera(float seconds, float strength, int vibrato) {
    // An equal strength doesn't restart the shake: during one of 0.3 another 0.3 is dropped, and
    // 0.5 takes over.
    if (!current || !current->isShake || strength <= current->saveStrength) return;
    Object* camera = current->cameraControl->object;
    current->saveStrength = strength;
    current->shake_.Kill();
    current->shake_ = Tween::Shake(camera, seconds, strength, vibrato);
    current->shake_.OnDone([camera] {
        camera->SetPosition(Global::CameraRest);
        current->saveStrength = 0;
    });
}

void BattleCamera::SetShake(bool on) {
    if (current) current->isShake = on;
}

bool BattleCamera::SgetShake() {
    return current && current->isShake;
}

void BattleCamera::CameraXRangeChange(int halfWidth) {
    if (!current) return;
    current->maxX = float(halfWidth);
    current->InitCamera();
}

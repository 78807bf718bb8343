/*
 * Keeps the battle view inside the field at one of three zoom levels. The component's object is a
 * wrapper that moves, while the camera is its first child, so a shake displaces the child and
 * leaves the tracked position alone. InitCamera turns the screen's proportions into a half-height
 * per level, from which Clamp finds where the wrapper may stand. The static functions act on
 * curMgr, and without one they do nothing or return a default.
 */
#include "battle/qz_camera_controller.h"

#include <algorithm>

#include "core/global.h"
#include "engine/base/save_store.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(QZCameraController)

namespace {

constexpr float sceneWidth = 40;  // units across at the middle level
constexpr std::array<float, 3> factors{0.8f, 1, 1.2f}, minZooms{6.5f, 8, 9.5f}, maxZooms{9.5f, 12, 13.5f};
constexpr float maxY = 25;

}  // namespace

void QZCameraController::Created() {
    cameraControl = object->Child(0)->Get<Camera>();
    isShake = Saves().Load(Global::ES3_Shake, true);
    InitCamera();
}

void QZCameraController::InitCamera() {
    screen_ = Screen::Size();
    // Half the height at which sceneWidth units fit across. A 1920 by 1080 screen gives 40 / 1920
    // * 0.5 * 1080 = 11.25, so the levels become 9, 11.25 and 13.5.
    const float middle = sceneWidth / screen_.x * 0.5f * screen_.y;
    for (size_t i = 0; i < Levels; ++i)
        cameraSize[i] = std::clamp(middle * factors[i], minZooms[i], maxZooms[i]);
    iZoom = std::clamp(Saves().Load(Global::ES3_Zoom, 1), 0, Levels - 1);
    cameraControl->halfHeight = cameraSize[size_t(iZoom)];
}

Rect QZCameraController::Clamp() const {
    const float size = cameraSize[size_t(iZoom)];
    // If the view is wider than the field, the range shrinks to 0 and the camera stays centered. A
    // negative range would give std::clamp reversed limits.
    const float x = std::max(maxX - screen_.x / screen_.y * size, 0.f);
    // The camera stands a little above its wrapper.
    const float top = maxY - size - Global::V3_Camera.y, bottom = size - maxY;
    return {-x, bottom, 2 * x, top - bottom};
}

Vec2 QZCameraController::Clamped(Vec2 to) const {
    const Rect area = Clamp();
    return {std::clamp(to.x, area.x, area.Right()), std::clamp(to.y, area.y, area.Top())};
}

void QZCameraController::MoveCamera(Vec2 to) {
    object->SetPosition(Clamped(to));
}

void QZCameraController::LateFrame() {
    if (Screen::Size() != screen_) InitCamera();
    if (bTraceTarget && trfTarget) MoveCamera(trfTarget->WorldPosition().XY());
}

int QZCameraController::ChangeZoom(int level) {
    // A running move was clamped for the current zoom, so the level stays until it ends. A request
    // for the next level gets the current one back, a request for a certain level gets -1.
    if (twcMove.Playing()) return level < 0 ? iZoom : -1;
    iZoom = level < 0 ? iZoom + 1 : level;
    if (iZoom >= Levels) iZoom = 0;
    Saves().Save(Global::ES3_Zoom, iZoom);
    cameraControl->halfHeight = cameraSize[size_t(iZoom)];
    // Each level has its own limits, so a camera at the edge must be clamped again. With a target
    // to trace, LateFrame does this.
    if (!bTraceTarget) MoveCamera(object->Position().XY());
    return iZoom;
}

void QZCameraController::SSetTarget(Object* target) {
    if (curMgr) curMgr->trfTarget = target;
}

void QZCameraController::SSetTrace(bool on) {
    if (curMgr) curMgr->bTraceTarget = on;
}

void QZCameraController::SMoveCamera(Vec2 to) {
    if (curMgr) curMgr->MoveCamera(to);
}

void QZCameraController::SMoveToCamera(float seconds, Vec2 to) {
    if (!curMgr) return;
    curMgr->twcMove.Kill();
    curMgr->twcMove =
        Tween::Move(curMgr->object, Vec3(curMgr->Clamped(to), curMgr->object->Position().z), seconds);
}

// Negative levels become 0 here because ChangeZoom takes them to mean the next level.
int QZCameraController::SSelectZoom(int level) {
    return curMgr ? curMgr->ChangeZoom(std::max(level, 0)) : 1;
}

int QZCameraController::SChangeZoom() {
    return curMgr ? curMgr->ChangeZoom(-1) : 1;
}

int QZCameraController::SGetZoom() {
    return curMgr ? curMgr->iZoom : 1;
}

void QZCameraController::SShakeCamera(float seconds, float strength, int vibrato) {
    // saveStrength is 0 when nothing shakes, so a shake starts only if it is stronger than the
    // running one.
    if (!curMgr || !curMgr->isShake || strength <= curMgr->saveStrength) return;
    Object* camera = curMgr->cameraControl->object;
    curMgr->saveStrength = strength;
    curMgr->shake_.Kill();
    curMgr->shake_ = Tween::Shake(camera, seconds, strength, vibrato);
    curMgr->shake_.OnDone([camera] {
        camera->SetPosition(Global::V3_Camera);
        curMgr->saveStrength = 0;
    });
}

void QZCameraController::SSetShake(bool on) {
    if (curMgr) curMgr->isShake = on;
}

bool QZCameraController::SgetShake() {
    return curMgr && curMgr->isShake;
}

void QZCameraController::CameraXRangeChange(int halfWidth) {
    if (!curMgr) return;
    curMgr->maxX = float(halfWidth);
    curMgr->InitCamera();
}

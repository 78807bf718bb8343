#include "battle/field/battle_camera.h"

#include <algorithm>
#include <cmath>

#include "core/global.h"
#include "core/preferences.h"
#include "engine/base/save_store.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(BattleCamera)

namespace {

constexpr float ViewWidth = 40;  // Units across at the middle zoom level, unless a limit below applies.
// The half height of the view at each zoom level: a factor of the middle one, with limits in units.
constexpr struct {
    float factor, min, max;
} ZoomLevels[] = {{0.8f, 6.5f, 9.5f}, {1, 8, 12}, {1.2f, 9.5f, 13.5f}};
constexpr float FieldHalfHeight = 25;
constexpr Vec3 CameraRestPosition(0, 1.5f, -2);  // The camera returns here after a shake.

}  // namespace

void BattleCamera::Created() {
    camera_ = object->Child(0)->Get<Camera>();
    zoom_ = std::clamp(Saves().Load(Global::ZoomKey, 1, Global::DeviceFile), 0, ZoomCount - 1);
    FitScreen();
}

void BattleCamera::FitScreen() {
    screenSize_ = Screen::Size();
    const float middleHalfHeight = ViewWidth / screenSize_.x * 0.5f * screenSize_.y;
    for (size_t i = 0; i < ZoomCount; ++i)
        halfHeights_[i] =
            std::clamp(middleHalfHeight * ZoomLevels[i].factor, ZoomLevels[i].min, ZoomLevels[i].max);
    camera_->halfHeight = halfHeights_[size_t(zoom_)];
}

Rect BattleCamera::PositionRange() const {
    const float half = halfHeights_[size_t(zoom_)];
    const float x = std::max(reach_ - screenSize_.x / screenSize_.y * half, 0.f);
    // The camera is a little above this object.
    const float top = FieldHalfHeight - half - CameraRestPosition.y, bottom = half - FieldHalfHeight;
    return {-x, bottom, 2 * x, top - bottom};
}

Vec2 BattleCamera::ClampToRange(Vec2 position) const {
    const Rect range = PositionRange();
    return {std::clamp(position.x, range.x, range.Right()), std::clamp(position.y, range.y, range.Top())};
}

void BattleCamera::LateFrame() {
    if (Screen::Size() != screenSize_) FitScreen();
    if (!target_) return;
    // The distance to a new target shrinks to about a third every 1 / decay seconds.
    constexpr float decay = 6;
    glideOffset_ = glideOffset_ * std::exp(-decay * Time::Delta());
    object->SetPosition(ClampToRange(target_->WorldPosition().XY()) + glideOffset_);
    if (stage_ || stageShift_ != 0) ShiftToStage();
}

// Moves to the right until the hero is in the middle of the stage beside the screen's sheet, but by at most
// twice the distance between the middle of the stage and that of the screen.
void BattleCamera::ShiftToStage() {
    constexpr float speed = 2;  // Screen widths per second.
    const float wanted = stage_ ? 0.5f - stage_->WorldRect().Center().x / screenSize_.x : 0;
    const float step = speed * Time::RealDelta();
    stageShift_ = std::clamp(wanted, stageShift_ - step, stageShift_ + step);
    const float shift = stageShift_ * 2 * camera_->halfHeight * screenSize_.x / screenSize_.y;
    const float x = std::max(target_->WorldPosition().x + shift, object->Position().x);
    object->SetPosition(Vec2{std::min(x, object->Position().x + 2 * shift), object->Position().y});
}

void BattleCamera::CenterOnStage(Object* stage) {
    Current()->stage_ = stage;
}

void BattleCamera::Follow(Object* target) {
    BattleCamera& camera = *Current();
    camera.target_ = target;
    if (target)
        camera.glideOffset_ =
            camera.object->Position().XY() - camera.ClampToRange(target->WorldPosition().XY());
}

void BattleCamera::JumpTo(Vec2 position) {
    Current()->glide_.Kill();
    Current()->MoveTo(position);
}

void BattleCamera::GlideTo(Vec2 position, float seconds) {
    Current()->glide_.Kill();
    Current()->glide_ = Tween::Move(
        Current()->object, Vec3(Current()->ClampToRange(position), Current()->object->Position().z), seconds);
}

void BattleCamera::SetReach(float halfWidth) {
    Current()->reach_ = halfWidth;
}

int BattleCamera::SelectZoom(int level) {
    if (Current()->glide_.IsAlive()) return -1;
    Current()->zoom_ = level > 0 && level < ZoomCount ? level : 0;
    Saves().Save(Global::ZoomKey, Current()->zoom_, Global::DeviceFile);
    Current()->FitScreen();
    Current()->MoveTo(Current()->object->Position().XY());
    return Current()->zoom_;
}

void BattleCamera::Shake(float seconds, float strength, int vibrato) {
    if (!Preferences::IsOn(Switch::Shake) || strength <= Current()->shakeStrength_) return;
    Object* camera = Current()->camera_->object;
    Current()->shakeStrength_ = strength;
    Current()->shake_.Kill();
    Current()->shake_ = Tween::Shake(camera, seconds, strength, vibrato);
    Current()->shake_.OnDone([camera] {
        camera->SetPosition(CameraRestPosition);
        Current()->shakeStrength_ = 0;
    });
}

#include "battle/field/battle_camera.h"

#include <algorithm>

#include "core/global.h"
#include "core/preferences.h"
#include "engine/base/save_store.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(BattleCamera)

namespace {

constexpr float ViewWidth = 40;  // units across at the middle level
constexpr struct {
    float factor, least, most;  // of the half height
} Zooms[] = {{0.8f, 6.5f, 9.5f}, {1, 8, 12}, {1.2f, 9.5f, 13.5f}};
constexpr float FieldHalfHeight = 25;
constexpr Vec3 Rest(0, 1.5f, -2);  // where the camera returns to after a shake
constexpr float HalfHero = 2;      // with his ring and weapon

}  // namespace

void BattleCamera::Created() {
    camera_ = object->Child(0)->Get<Camera>();
    zoom_ = std::clamp(Saves().Load(Global::ZoomKey, 1), 0, Levels - 1);
    FitScreen();
}

void BattleCamera::FitScreen() {
    screen_ = Screen::Size();
    const float middle = ViewWidth / screen_.x * 0.5f * screen_.y;
    for (size_t i = 0; i < Levels; ++i)
        halfHeights_[i] = std::clamp(middle * Zooms[i].factor, Zooms[i].least, Zooms[i].most);
    camera_->halfHeight = halfHeights_[size_t(zoom_)];
}

Rect BattleCamera::Range() const {
    const float half = halfHeights_[size_t(zoom_)];
    const float x = std::max(reach_ - screen_.x / screen_.y * half, 0.f);
    // The camera stands a little above this object.
    const float top = FieldHalfHeight - half - Rest.y, bottom = half - FieldHalfHeight;
    return {-x, bottom, 2 * x, top - bottom};
}

Vec2 BattleCamera::InRange(Vec2 place) const {
    const Rect range = Range();
    // The place goes on beyond the field's right edge, under the buttons.
    return {std::max(std::clamp(place.x, range.x, range.Right()), place.x - Clearance()),
            std::clamp(place.y, range.y, range.Top())};
}

float BattleCamera::Clearance() const {
    const float unit = screen_.y / 2 / halfHeights_[size_t(zoom_)];  // in points
    const float free = buttons_ && buttons_->Active() ? buttons_->WorldRect().x : screen_.x;
    return (free - screen_.x / 2) / unit - HalfHero;
}

void BattleCamera::LateFrame() {
    if (Screen::Size() != screen_) FitScreen();
    if (!target_) return;
    MoveTo(target_->WorldPosition().XY());
    if (stage_ || aside_ != 0) StepAside();
}

// What lies beyond the field's right edge is behind the screen's sheet then.
void BattleCamera::StepAside() {
    constexpr float Pace = 2;  // screen widths a second
    const float wanted = stage_ ? 0.5f - stage_->WorldRect().Center().x / screen_.x : 0;
    const float step = Pace * Time::Unscaled();
    aside_ = std::clamp(wanted, aside_ - step, aside_ + step);
    const float way = aside_ * 2 * camera_->halfHeight * screen_.x / screen_.y;
    const float x = std::max(target_->WorldPosition().x + way, Range().x);
    object->SetPosition(Vec2{std::min(x, Range().Right() + 2 * way), object->Position().y});
}

void BattleCamera::ShowOn(Object* stage) {
    Current()->stage_ = stage;
}

void BattleCamera::KeepClearOf(Object* buttons) {
    Current()->buttons_ = buttons;
}

void BattleCamera::Follow(Object* target) {
    Current()->target_ = target;
}

void BattleCamera::JumpTo(Vec2 to) {
    Current()->glide_.Kill();
    Current()->MoveTo(to);
}

void BattleCamera::GlideTo(Vec2 to, float seconds) {
    Current()->glide_.Kill();
    Current()->glide_ = Tween::Move(Current()->object,
                                    Vec3(Current()->InRange(to), Current()->object->Position().z), seconds);
}

void BattleCamera::SetReach(float halfWidth) {
    Current()->reach_ = halfWidth;
}

int BattleCamera::SelectZoom(int level) {
    if (Current()->glide_.Playing()) return -1;
    Current()->zoom_ = level > 0 && level < Levels ? level : 0;
    Saves().Save(Global::ZoomKey, Current()->zoom_);
    Current()->FitScreen();
    Current()->MoveTo(Current()->object->Position().XY());
    return Current()->zoom_;
}

void BattleCamera::Shake(float seconds, float strength, int vibrato) {
    if (!Preferences::On(Switch::Shake) || strength <= Current()->shakeStrength_) return;
    Object* camera = Current()->camera_->object;
    Current()->shakeStrength_ = strength;
    Current()->shake_.Kill();
    Current()->shake_ = Tween::Shake(camera, seconds, strength, vibrato);
    Current()->shake_.OnDone([camera] {
        camera->SetPosition(Rest);
        Current()->shakeStrength_ = 0;
    });
}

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

constexpr float ViewWidth = 40;  // Units across at the middle level.
// The half height of the view at each zoom level: a factor of the middle one, with limits in units.
constexpr struct {
    float factor, min, max;
} Zooms[] = {{0.8f, 6.5f, 9.5f}, {1, 8, 12}, {1.2f, 9.5f, 13.5f}};
constexpr float FieldHalfHeight = 25;
constexpr Vec3 Rest(0, 1.5f, -2);     // The camera returns here after a shake.
constexpr float HalfHero = 2;         // The hero with his ring and weapon.
constexpr float HalfFight = 5.5f;     // The hero and the fighters beside him.
constexpr float ButtonsHeight = 182;  // Points at the lower edge. The hero stays above them.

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
        halfHeights_[i] = std::clamp(middle * Zooms[i].factor, Zooms[i].min, Zooms[i].max);
    camera_->halfHeight = halfHeights_[size_t(zoom_)];
}

Rect BattleCamera::Range() const {
    const float half = halfHeights_[size_t(zoom_)];
    const float x = std::max(reach_ - screen_.x / screen_.y * half, 0.f);
    // The camera is a little above this object.
    const float top = FieldHalfHeight - half - Rest.y, bottom = half - FieldHalfHeight;
    return {-x, bottom, 2 * x, top - bottom};
}

Vec2 BattleCamera::InRange(Vec2 position) const {
    const Rect range = Range();
    // The background goes on beyond the field's edges, below the panels.
    return {Showing(std::clamp(position.x, range.x, range.Right()), position.x, HalfFight),
            std::clamp(position.y, range.y, range.Top())};
}

float BattleCamera::Showing(float from, float x, float halfWidth) const {
    const Rect free = FreeView();
    const float unit = PointsPerUnit(), middle = screen_.x / 2;
    const bool buttons = buttons_ && buttons_->Active();
    const float end = buttons ? std::min(free.Right(), buttons_->WorldRect().x) : free.Right();
    const float left = (middle - free.x) / unit - halfWidth, right = (end - middle) / unit - halfWidth;
    return std::clamp(from, x - std::max(right, 0.f), x + std::max(left, 0.f));
}

float BattleCamera::Rising(float from, float head, float heroFeet) const {
    const float unit = PointsPerUnit(), middle = screen_.y / 2 - Rest.y * unit;
    const float wanted = head - (FreeView().Top() - middle) / unit;
    const float highest = heroFeet - (ButtonsHeight - middle) / unit;
    return std::max(from, std::min({wanted, highest, Range().Top()}));
}

std::vector<Rect> BattleCamera::Panels() {
    std::vector<Rect> areas;
    for (const Ref<Object>& panel : Current()->panels_)
        if (panel && panel->Active()) areas.push_back(panel->WorldRect());
    return areas;
}

Rect BattleCamera::FreeView() {
    const Vec2 screen = Screen::Size();
    float left = 0, right = screen.x, top = screen.y;
    for (const Rect& covered : Panels()) {
        if (covered.Right() < screen.x / 2)
            left = std::max(left, covered.Right());
        else if (covered.x > screen.x / 2)
            right = std::min(right, covered.x);
        else
            top = std::min(top, covered.y);
    }
    return {left, 0, right - left, top};
}

float BattleCamera::PointsPerUnit() {
    return Screen::Size().y / 2 / Current()->halfHeights_[size_t(Current()->zoom_)];
}

void BattleCamera::LateFrame() {
    if (Screen::Size() != screen_) FitScreen();
    if (!target_) return;
    MoveTo(target_->WorldPosition().XY());
    LeanOver();
    CatchUp();
    if (stage_ || aside_ != 0) StepAside();
}

// Moves toward the watched enemy, as far as the hero stays in view.
void BattleCamera::LeanOver() {
    constexpr float Pace = 10, Near = 24;  // Units per second, and units.
    const Vec2 hero = target_->WorldPosition().XY(), from = object->Position().XY();
    const Vec2 enemy = enemy_ ? enemy_->WorldPosition().XY() : hero;
    Vec2 wanted;
    if (enemy_ && std::abs(enemy.x - hero.x) < Near)
        wanted = Vec2{Showing(Showing(from.x, enemy.x, HalfFight), hero.x, HalfHero),
                      Rising(from.y, enemy.y + enemyHeight_, hero.y)} -
                 from;
    const float step = comesFrom_ ? ViewWidth : Pace * Time::Delta();
    lean_ = {std::clamp(wanted.x, lean_.x - step, lean_.x + step),
             std::clamp(wanted.y, lean_.y - step, lean_.y + step)};
    object->SetPosition(from + lean_);
}

// Glides to a target that the camera has begun to follow.
void BattleCamera::CatchUp() {
    // The distance shrinks to about a third every 1 / Pace seconds.
    constexpr float Pace = 6;
    if (comesFrom_) behind_ = *comesFrom_ - object->Position().XY();
    comesFrom_.reset();
    behind_ = behind_ * std::exp(-Pace * Time::Delta());
    object->SetPosition(object->Position().XY() + behind_);
}

void BattleCamera::StepAside() {
    constexpr float Pace = 2;  // Screen widths per second.
    const float wanted = stage_ ? 0.5f - stage_->WorldRect().Center().x / screen_.x : 0;
    const float step = Pace * Time::Unscaled();
    aside_ = std::clamp(wanted, aside_ - step, aside_ + step);
    const float shift = aside_ * 2 * camera_->halfHeight * screen_.x / screen_.y;
    const float x = std::max(target_->WorldPosition().x + shift, object->Position().x);
    object->SetPosition(Vec2{std::min(x, object->Position().x + 2 * shift), object->Position().y});
}

void BattleCamera::ShowOn(Object* stage) {
    Current()->stage_ = stage;
}

void BattleCamera::KeepClearOf(const std::vector<Object*>& panels, Object* buttons) {
    Current()->buttons_ = buttons;
    Current()->panels_.assign(panels.begin(), panels.end());
}

void BattleCamera::Follow(Object* target) {
    BattleCamera& camera = *Current();
    camera.target_ = target;
    if (target) camera.comesFrom_ = camera.object->Position().XY();
}

void BattleCamera::Watch(Object* enemy, float height) {
    Current()->enemy_ = enemy;
    Current()->enemyHeight_ = height;
}

void BattleCamera::JumpTo(Vec2 position) {
    Current()->glide_.Kill();
    Current()->MoveTo(position);
}

void BattleCamera::GlideTo(Vec2 position, float seconds) {
    Current()->glide_.Kill();
    Current()->glide_ = Tween::Move(
        Current()->object, Vec3(Current()->InRange(position), Current()->object->Position().z), seconds);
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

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
constexpr float HalfHeroWidth = 2;               // The hero with his weapon and the ring at his feet.
constexpr float HalfFightWidth = 5.5f;           // The hero and the fighters beside him.
// Points between the screen's lower edge and the top of the buttons there. The view doesn't rise so far that
// they would cover the hero.
constexpr float ButtonsHeight = 182;

}  // namespace

void BattleCamera::Created() {
    camera_ = object->Child(0)->Get<Camera>();
    zoom_ = std::clamp(Saves().Load(Global::ZoomKey, 1), 0, ZoomCount - 1);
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
    // Where panels cover the field at the left or right, the camera may pass its edge: the background
    // continues there.
    return {XToShow(std::clamp(position.x, range.x, range.Right()), position.x, HalfFightWidth),
            std::clamp(position.y, range.y, range.Top())};
}

float BattleCamera::XToShow(float from, float x, float halfWidth) const {
    const Rect free = FreeView();
    const float unit = ScreenPointsPerUnit(), middle = screenSize_.x / 2;
    const bool buttons = buttons_ && buttons_->IsActive();
    const float end = buttons ? std::min(free.Right(), buttons_->WorldRect().x) : free.Right();
    const float left = (middle - free.x) / unit - halfWidth, right = (end - middle) / unit - halfWidth;
    return std::clamp(from, x - std::max(right, 0.f), x + std::max(left, 0.f));
}

float BattleCamera::YToShow(float from, float enemyHead, float heroFeet) const {
    const float unit = ScreenPointsPerUnit(), middle = screenSize_.y / 2 - CameraRestPosition.y * unit;
    const float wanted = enemyHead - (FreeView().Top() - middle) / unit;
    const float highest = heroFeet - (ButtonsHeight - middle) / unit;
    return std::max(from, std::min({wanted, highest, PositionRange().Top()}));
}

std::vector<Rect> BattleCamera::VisiblePanels() {
    std::vector<Rect> areas;
    for (const Ref<Object>& panel : Current()->panels_)
        if (panel && panel->IsActive()) areas.push_back(panel->WorldRect());
    return areas;
}

Rect BattleCamera::FreeView() {
    const Vec2 screen = Screen::Size();
    float left = 0, right = screen.x, top = screen.y;
    for (const Rect& covered : VisiblePanels()) {
        if (covered.Right() < screen.x / 2)
            left = std::max(left, covered.Right());
        else if (covered.x > screen.x / 2)
            right = std::min(right, covered.x);
        else
            top = std::min(top, covered.y);
    }
    return {left, 0, right - left, top};
}

float BattleCamera::ScreenPointsPerUnit() {
    return Screen::Size().y / 2 / Current()->halfHeights_[size_t(Current()->zoom_)];
}

void BattleCamera::LateFrame() {
    if (Screen::Size() != screenSize_) FitScreen();
    if (!target_) return;
    MoveTo(target_->WorldPosition().XY());
    LeanToEnemy();
    GlideToTarget();
    if (stage_ || stageShift_ != 0) ShiftToStage();
}

// Moves toward the watched enemy, as far as the hero stays in view.
void BattleCamera::LeanToEnemy() {
    constexpr float speed = 10;             // Units per second.
    constexpr float maxEnemyDistance = 24;  // Units from the hero.
    const Vec2 hero = target_->WorldPosition().XY(), from = object->Position().XY();
    const Vec2 enemy = enemy_ ? enemy_->WorldPosition().XY() : hero;
    Vec2 wanted;
    if (enemy_ && std::abs(enemy.x - hero.x) < maxEnemyDistance)
        wanted = Vec2{XToShow(XToShow(from.x, enemy.x, HalfFightWidth), hero.x, HalfHeroWidth),
                      YToShow(from.y, enemy.y + enemyHeight_, hero.y)} -
                 from;
    // With a new target the offset may jump, because GlideToTarget smooths the whole movement.
    const float step = startPosition_ ? ViewWidth : speed * Time::Delta();
    enemyOffset_ = {std::clamp(wanted.x, enemyOffset_.x - step, enemyOffset_.x + step),
                    std::clamp(wanted.y, enemyOffset_.y - step, enemyOffset_.y + step)};
    object->SetPosition(from + enemyOffset_);
}

// Glides to a target that the camera has begun to follow.
void BattleCamera::GlideToTarget() {
    // The distance shrinks to about a third every 1 / decay seconds.
    constexpr float decay = 6;
    if (startPosition_) glideOffset_ = *startPosition_ - object->Position().XY();
    startPosition_.reset();
    glideOffset_ = glideOffset_ * std::exp(-decay * Time::Delta());
    object->SetPosition(object->Position().XY() + glideOffset_);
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

void BattleCamera::AvoidPanels(const std::vector<Object*>& panels, Object* buttons) {
    Current()->buttons_ = buttons;
    Current()->panels_.assign(panels.begin(), panels.end());
}

void BattleCamera::Follow(Object* target) {
    BattleCamera& camera = *Current();
    camera.target_ = target;
    if (target) camera.startPosition_ = camera.object->Position().XY();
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
        Current()->object, Vec3(Current()->ClampToRange(position), Current()->object->Position().z), seconds);
}

void BattleCamera::SetReach(float halfWidth) {
    Current()->reach_ = halfWidth;
}

int BattleCamera::SelectZoom(int level) {
    if (Current()->glide_.IsPlaying()) return -1;
    Current()->zoom_ = level > 0 && level < ZoomCount ? level : 0;
    Saves().Save(Global::ZoomKey, Current()->zoom_);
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

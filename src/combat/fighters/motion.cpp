#include "combat/fighters/motion.h"

#include "combat/battlefield.h"
#include "engine/scene/ease.h"
#include "engine/scene/object.h"

namespace {

// The duration of a knock-back and of a pull, and the time in which a rush covers its offset.
constexpr float MotionSeconds = 0.5f;

}  // namespace

void Motion::Attach(Object& body, Vec3& position, const Rect& area) {
    body_ = &body;
    position_ = &position;
    area_ = &area;
}

void Motion::SetPosition(Vec2 point) {
    *position_ = Battlefield::WithDepth(point);
    body_->SetPosition(*position_);
}

void Motion::StepTowards(Vec2 point, float distance) {
    const Vec2 from = position_->XY(), toPoint = point - from;
    const float length = toPoint.Length();
    const Vec2 to = length <= distance ? point : from + toPoint * (distance / length);
    SetPosition({std::clamp(to.x, area_->x, area_->Right()), std::clamp(to.y, area_->y, area_->Top())});
}

// The edge of the field stops the fighter. A fighter outside the field isn't pushed farther out.
void Motion::KnockBack(float dx) {
    knockBackFrom_ = position_->x;
    knockBackTo_ = std::clamp(knockBackFrom_ + dx, std::min(area_->x, knockBackFrom_),
                              std::max(area_->Right(), knockBackFrom_));
    knockBack_.Start(MotionSeconds);
}

void Motion::Pull(Vec2 offset) {
    pullFrom_ = position_->XY();
    pullOffset_ = offset;
    pull_.Start(MotionSeconds);
}

void Motion::Step(float dt) {
    if (knockBack_.IsRunning()) {
        knockBack_.Step(dt);
        SetPosition({Lerp(knockBackFrom_, knockBackTo_, ApplyEase(Ease::OutExpo, knockBack_.Progress())),
                     position_->y});
    }
    if (pull_.IsRunning()) {
        pull_.Step(dt);
        SetPosition(pullFrom_ + pullOffset_ * pull_.Progress());
    }
}

void Motion::StartRush(Vec2 offset) {
    rushOffset_ = offset;
    rushing_ = true;
}

void Motion::StepRush(float dt) {
    if (rushing_) SetPosition(position_->XY() + rushOffset_ * std::min(dt / MotionSeconds, 1.f));
}

void Motion::Stop() {
    knockBack_.Stop();
    pull_.Stop();
    rushing_ = false;
}

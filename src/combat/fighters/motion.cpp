#include "combat/fighters/motion.h"

#include "combat/battlefield.h"
#include "engine/scene/ease.h"
#include "engine/scene/object.h"

namespace {

constexpr float Duration = 0.5f;  // A knock-back, a pull and a rush take this long.

}  // namespace

void Motion::Attach(Object& body, Vec3& position, const Rect& area) {
    body_ = &body;
    position_ = &position;
    area_ = &area;
}

void Motion::MoveTo(Vec2 point) {
    *position_ = Battlefield::Standing(point);
    body_->SetPosition(*position_);
}

void Motion::StepTowards(Vec2 point, float distance) {
    const Vec2 from = position_->XY(), toPoint = point - from;
    const float length = toPoint.Length();
    const Vec2 to = length <= distance ? point : from + toPoint * (distance / length);
    MoveTo({std::clamp(to.x, area_->x, area_->Right()), std::clamp(to.y, area_->y, area_->Top())});
}

// The edge of the field stops it. A fighter outside the field isn't pushed farther out.
void Motion::Shove(float dx) {
    shoveFrom_ = position_->x;
    shoveTo_ =
        std::clamp(shoveFrom_ + dx, std::min(area_->x, shoveFrom_), std::max(area_->Right(), shoveFrom_));
    shove_.Start(Duration);
}

void Motion::Pull(Vec2 offset) {
    pullFrom_ = position_->XY();
    pullWay_ = offset;
    pull_.Start(Duration);
}

void Motion::Step(float dt) {
    if (shove_.Running()) {
        shove_.Step(dt);
        MoveTo({Lerp(shoveFrom_, shoveTo_, Eased(Ease::OutExpo, shove_.Part())), position_->y});
    }
    if (pull_.Running()) {
        pull_.Step(dt);
        MoveTo(pullFrom_ + pullWay_ * pull_.Part());
    }
}

void Motion::StartRush(Vec2 offset) {
    rushWay_ = offset;
    rushing_ = true;
}

void Motion::StepRush(float dt) {
    if (rushing_) MoveTo(position_->XY() + rushWay_ * std::min(dt / Duration, 1.f));
}

void Motion::Halt() {
    shove_.Stop();
    pull_.Stop();
    rushing_ = false;
}

/*
 * Moves a figure from edge to edge of an area, with rests between the walks, and lets it speak at
 * random moments. Frame drives this with two countdowns: when rest_ runs out, ChooseGoal sets the
 * next goal, and arriving there starts a new rest. Without an area_, which Stroll sets and Halt
 * clears, Frame does nothing. Each move ends in SetPlace, which also sorts the object among its
 * siblings.
 */
#include "assets/looks/stroller.h"

#include "assets/looks/avatar.h"
#include "engine/base/random.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Stroller)

namespace {

constexpr float Speed = 230;  // Points per second.

// Separate dice, so that avatars don't change what the game's dice roll in a fight.
Random chance(8);

// From one edge this gives the other, and from between them either: with edges 0 and 300, 0 gives
// 300, and 120 gives 0 or 300.
float FarEdge(float current, float min, float max) {
    if (current == min || current == max) return current == min ? max : min;
    return chance.Int(0, 2) == 0 ? min : max;
}

}  // namespace

void Stroller::Bind(Binder& bind) {
    Avatar* required = nullptr;
    bind.Part("", required);
    bind.On("Talk", this, &Stroller::Talk);
}

Avatar& Stroller::Figure() const {
    return *object->Get<Avatar>();
}

void Stroller::MoveTo(Vec2 position, std::optional<bool> facesRight) {
    const float distance = position.x - object->Anchored().x;
    // This tests whether a side was given, not which one, so a passed false still turns the
    // figure. A purely vertical move keeps the side it has.
    if (facesRight || distance != 0) Figure().Face(facesRight.value_or(distance > 0));
    SetPlace(position);
}

void Stroller::Stroll(const Rect& area) {
    const bool strollsAlready = area_.has_value();
    area_ = area;
    // A stroll under way keeps its goal and timers. A fresh one starts with a rest, so that
    // ChooseGoal runs before the first step.
    if (strollsAlready) return;
    silence_ = chance.Float(1, 5);
    Rest(4);
}

void Stroller::Halt() {
    area_.reset();
    Figure().SetWalking(false);
}

void Stroller::Talk() {
    silence_ = chance.Float(4, 7);
    if (onTalk) onTalk();
}

void Stroller::Frame() {
    if (!area_) return;
    const float dt = Time::Unscaled();
    silence_ -= dt;
    if (rest_ > 0) {
        rest_ -= dt;
        if (rest_ <= 0) ChooseGoal();
        return;
    }
    const Vec2 path = goal_ - object->Anchored();
    if (path.Length() > Speed * dt) return MoveTo(object->Anchored() + path.Normalized() * (Speed * dt));
    SetPlace(goal_);
    Rest(5);
    MaybeTalk();
}

// Walks across the area, up or down, or into a corner.
void Stroller::ChooseGoal() {
    const Vec2 position = object->Anchored();
    const int move = chance.Int(0, 3);
    goal_.x =
        move == 1 ? chance.Float(area_->x, area_->Right()) : FarEdge(position.x, area_->x, area_->Right());
    goal_.y = move == 0 ? chance.Float(area_->y, area_->Top()) : FarEdge(position.y, area_->y, area_->Top());
    Figure().SetWalking(true);
    MaybeTalk();
}

void Stroller::Rest(float maxSeconds) {
    rest_ = chance.Float(1, maxSeconds);
    Figure().SetWalking(false);
}

void Stroller::MaybeTalk() {
    if (silence_ > 0) return;
    silence_ = chance.Float(4, 7);
    if (chance.Int(0, 3) != 0 && onTalk) onTalk();
}

void Stroller::SetPlace(Vec2 position) {
    object->SetAnchored(position);
    int behind = 0;
    // Counts the siblings that belong behind: with others at y 50 and 20, a place at y 30 gives
    // index 1.
    for (int i = 0; i < object->Parent()->ChildCount(); ++i) {
        const Object* other = object->Parent()->Child(i);
        behind +=
            other->Anchored().y > position.y || (other->Anchored().y == position.y && i < object->Index());
    }
    if (behind != object->Index()) object->MoveTo(behind);
}

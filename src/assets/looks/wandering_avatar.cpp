/*
 * Walks an avatar about in an area, resting between walks, and calls onTalk at random moments or
 * on a tap. WalkAbout starts it with a rest; from then on Frame counts down the rest, steps
 * towards destination_ and rests again on arrival. Talking has its own countdown, which also runs
 * during walks and rests, but it is looked at only when a walk starts or ends.
 */
#include "assets/looks/wandering_avatar.h"

#include "assets/looks/avatar.h"
#include "engine/base/random.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(WanderingAvatar)

namespace {

constexpr float Speed = 230;  // Points per second.

// A generator of its own, so that avatars don't change the random numbers of a fight.
Random walkRandom(8);

// Returns the opposite edge if `current` is at one of them, otherwise either.
float FarEdge(float current, float min, float max) {
    // Exact comparison works because Frame ends a walk by setting destination_ itself, whose edge
    // coordinates are copied from the area.
    if (current == min || current == max) return current == min ? max : min;
    return walkRandom.Int(0, 2) == 0 ? min : max;
}

}  // namespace

void WanderingAvatar::Bind(Binder& bind) {
    Avatar* avatar = nullptr;
    bind.Part("", avatar);  // Reports an error if the object has no Avatar.
    bind.On("Talk", this, &WanderingAvatar::Talk);
}

Avatar& WanderingAvatar::GetAvatar() const {
    return *object->Get<Avatar>();
}

void WanderingAvatar::MoveTo(Vec2 position, std::optional<bool> facesRight) {
    const float distance = position.x - object->AnchoredPosition().x;
    if (facesRight || distance != 0) GetAvatar().Face(facesRight.value_or(distance > 0));
    SetPosition(position);
}

void WanderingAvatar::WalkAbout(const Rect& area) {
    const bool alreadyWalks = area_.has_value();
    // The new area counts from the next ChooseDestination; a walk that has begun still goes to its
    // old destination.
    area_ = area;
    if (alreadyWalks) return;
    silentSeconds_ = walkRandom.Float(1, 5);
    Rest(4);
}

void WanderingAvatar::StopWalking() {
    area_.reset();
    GetAvatar().SetWalking(false);
}

void WanderingAvatar::Talk() {
    silentSeconds_ = walkRandom.Float(4, 7);
    if (onTalk) onTalk();
}

void WanderingAvatar::Frame() {
    if (!area_) return;
    const float seconds = Time::RealDelta();
    silentSeconds_ -= seconds;
    if (restSeconds_ > 0) {
        restSeconds_ -= seconds;
        // This frame only picks the destination. The first step follows in the next one.
        if (restSeconds_ <= 0) ChooseDestination();
        return;
    }
    const Vec2 offset = destination_ - object->AnchoredPosition();
    // In a frame of 0.02 seconds a step is 4.6 points. With no more than that left, the avatar is
    // put on the destination, so it can't overshoot, and a zero offset is not normalized.
    if (offset.Length() > Speed * seconds)
        return MoveTo(object->AnchoredPosition() + offset.Normalized() * (Speed * seconds));
    SetPosition(destination_);
    Rest(5);
    MaybeTalk();
}

// Walks across the area, up or down, or into a corner.
void WanderingAvatar::ChooseDestination() {
    const Vec2 position = object->AnchoredPosition();
    // 0 picks any height at a far side, 1 any x at the top or bottom, and other values a corner.
    // So at least one coordinate is always on an edge.
    const int move = walkRandom.Int(0, 3);
    destination_.x = move == 1 ? walkRandom.Float(area_->x, area_->Right())
                               : FarEdge(position.x, area_->x, area_->Right());
    destination_.y =
        move == 0 ? walkRandom.Float(area_->y, area_->Top()) : FarEdge(position.y, area_->y, area_->Top());
    GetAvatar().SetWalking(true);
    MaybeTalk();
}

void WanderingAvatar::Rest(float maxSeconds) {
    restSeconds_ = walkRandom.Float(1, maxSeconds);
    GetAvatar().SetWalking(false);
}

void WanderingAvatar::MaybeTalk() {
    if (silentSeconds_ > 0) return;
    // Set before the roll, so a roll that fails also costs another 4 to 7 seconds of silence.
    silentSeconds_ = walkRandom.Float(4, 7);
    if (walkRandom.Int(0, 3) != 0 && onTalk) onTalk();
}

void WanderingAvatar::SetPosition(Vec2 position) {
    object->SetAnchoredPosition(position);
    int behind = 0;
    for (int i = 0; i < object->Parent()->ChildCount(); ++i) {
        const Object* other = object->Parent()->Child(i);
        // At equal height the present order stays, which keeps neighbours from swapping back and
        // forth. The avatar doesn't count itself, as its own index isn't below itself.
        behind += other->AnchoredPosition().y > position.y ||
                  (other->AnchoredPosition().y == position.y && i < object->Index());
    }
    if (behind != object->Index()) object->SetIndex(behind);
}

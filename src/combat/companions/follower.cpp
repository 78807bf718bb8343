/*
 * Moves one figure after its hero. SetFigure loads a skeleton in the background, and Show records
 * that the figure is wanted; whichever comes last leads to Appear. From then on Step runs one of
 * three phases: shrinking after Hide, appearing, or walking after the hero. Bind and SetHero have
 * to come before this, since the phases use the figure and read the hero unchecked.
 */
#include "combat/companions/follower.h"

#include <algorithm>

#include "combat/battlefield.h"
#include "combat/fighters/fighter.h"
#include "combat/fighters/figure.h"
#include "engine/base/random.h"
#include "engine/scene/ease.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Follower)

namespace {

constexpr float WarpSeconds = 0.2f;
constexpr float ArrivalDistance = 1;  // It stops this many units from where it goes.
constexpr float CatchUpRate = 1.1f;   // It is at least this much faster than its hero.

// Positions have random numbers of their own, so that they don't change those of the fight.
Random positionRandom(7);

}  // namespace

void Follower::Bind(Binder& bind) {
    SkeletonView* skeleton = nullptr;
    SpriteView* shadow = nullptr;
    bind.Part("figure", skeleton);
    bind.Part("shadow", shadow);
    bind.Value("patience", maxDistance_);
    bind.Value("lookSeconds", searchInterval_);
    bind.Value("speed", speed_);
    bind.Value("radius", radius_);
    bind.Value("post", fixedOffset_);
    if (skeleton && shadow) figure_.Attach(*object, *skeleton, *shadow);
    figure_.onEvent = [](ClipEvent) {};  // Ignores all events, since it never fights.
}

void Follower::SetFigure(std::string figure) {
    if (figure == key_) return;
    key_ = std::move(figure);
    loaded_ = false;
    object->SetActive(false);
    if (key_.empty()) return;
    SkeletonData::LoadAsync(key_, [self = Ref<Follower>(this), key = key_](const SkeletonRef& data) {
        // A load can finish late: if A is asked for and then B, the result for A no longer matches
        // key_ and is dropped.
        if (!self || self->key_ != key || !data) return;
        self->figure_.Wear(data);
        self->loaded_ = true;
        if (self->shouldShow_) self->Appear();
    });
}

void Follower::Show() {
    shouldShow_ = true;
    if (loaded_) Appear();
}

void Follower::Appear() {
    SetPosition(destination_ = RandomPositionNearHero());
    object->SetActive(true);
    // A Hide that is still running would otherwise switch the object off shortly after it
    // appeared.
    vanishing_.Stop();
    appearing_.Start(WarpSeconds);
    figure_.Face(hero_->FacesRight());
    figure_.Appear(WarpSeconds);
    figure_.StartActivity(Activity::Idle);
}

void Follower::Hide() {
    // Only the first call after Show starts the timer; a caller that repeats Hide each frame would
    // otherwise restart it, and the shrinking would never end.
    if (!shouldShow_) return;
    shouldShow_ = false;
    vanishing_.Start(WarpSeconds);
}

void Follower::Step(float dt) {
    if (!object->IsActiveSelf()) return;
    if (vanishing_.Step(dt)) return object->SetActive(false);
    if (vanishing_.IsRunning()) {
        // It shrinks slowly at first: halfway through, 1 - 0.25 leaves 75% of the size. A negative
        // width keeps a figure that faces left mirrored.
        const float size = FighterScale * (1 - ApplyEase(Ease::InQuad, vanishing_.Progress()));
        return object->SetScale({figure_.FacesRight() ? size : -size, size});
    }
    figure_.Step(dt);
    appearing_.Step(dt);
    if (!appearing_.IsRunning()) FollowHero(dt);
}

void Follower::FollowHero(float dt) {
    // This also runs while the hero is near, so after a long rest the first search comes at once,
    // and later ones wait for the interval.
    searchElapsed_ += dt;
    const Vec2 toHero = hero_->Position().XY() - Position();
    if (toHero.Length() > maxDistance_ && searchElapsed_ >= searchInterval_) {
        searchElapsed_ = 0;
        const Vec2 offset{hero_->FacesRight() ? fixedOffset_.x : -fixedOffset_.x, fixedOffset_.y};
        destination_ = fixedOffset_ == Vec2{} ? RandomPositionNearHero() : hero_->Position().XY() + offset;
    }
    const Vec2 toDestination = destination_ - Position();
    const bool walks = toDestination.Length() > ArrivalDistance;
    figure_.SetActivity(walks ? Activity::Move : Activity::Idle);
    if (!walks) return figure_.Face(hero_->FacesRight());
    figure_.FaceTowards(toDestination.x);
    // With speed_ at 10 and a hero at 12, it walks at 13.2. The step below is cut to the remaining
    // way, so it can't overshoot.
    const float speed = std::max(speed_, CatchUpRate * hero_->WalkingSpeed());
    SetPosition(Position() + toDestination.Normalized() * std::min(speed * dt, toDestination.Length()));
}

Vec2 Follower::RandomPositionNearHero() const {
    Vec2 offset;
    positionRandom.InUnitCircle(offset.x, offset.y);
    // With radius_ at 2 the factor is 2 or 3, so the spot is at most 3 units away, within the
    // default maxDistance_ of 4.
    return hero_->Position().XY() + offset * float(positionRandom.IntInclusive(radius_, radius_ + 1));
}

Vec2 Follower::Position() const {
    return object->Position().XY();
}

void Follower::SetPosition(Vec2 position) {
    object->SetPosition(Battlefield::WithDepth(position));
}

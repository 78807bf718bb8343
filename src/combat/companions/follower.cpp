#include "combat/companions/follower.h"

#include <algorithm>

#include "combat/battlefield.h"
#include "combat/directions.h"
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
constexpr float MinWalkDistance = 1;     // Units. A standing follower doesn't set out for less.
constexpr float MinHeroDistance = 1.3f;  // A follower that is nearer hides the hero and moves away.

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
    bind.Value("sector", angles_);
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
    vanishing_.Stop();
    appearing_.Start(WarpSeconds);
    figure_.Face(hero_->FacesRight());
    figure_.Appear(WarpSeconds);
    figure_.StartActivity(Activity::Idle);
}

void Follower::Hide() {
    if (!shouldShow_) return;
    shouldShow_ = false;
    vanishing_.Start(WarpSeconds);
}

void Follower::Step(float dt, bool shouldMove) {
    if (!object->IsActiveSelf()) return;
    if (vanishing_.Step(dt)) return object->SetActive(false);
    if (vanishing_.IsRunning()) {
        const float size = FighterScale * (1 - ApplyEase(Ease::InQuad, vanishing_.Progress()));
        return object->SetScale({figure_.FacesRight() ? size : -size, size});
    }
    figure_.Step(dt);
    appearing_.Step(dt);
    if (!appearing_.IsRunning()) FollowHero(dt, shouldMove);
}

bool Follower::ShouldMove() const {
    const float distance = (hero_->Position().XY() - Position()).Length();
    return object->IsActiveSelf() && (distance > maxDistance_ || distance < MinHeroDistance);
}

void Follower::FollowHero(float dt, bool shouldMove) {
    searchElapsed_ += dt;
    if (shouldMove && searchElapsed_ >= searchInterval_) {
        searchElapsed_ = 0;
        const Vec2 offset{hero_->FacesRight() ? fixedOffset_.x : -fixedOffset_.x, fixedOffset_.y};
        destination_ = fixedOffset_ == Vec2{} ? RandomPositionNearHero() : hero_->Position().XY() + offset;
    }
    const Vec2 toDestination = destination_ - Position();
    // A follower that walks goes all the way, since it might otherwise stop on the hero's feet.
    const bool walks = toDestination.Length() > (GetActivity() == Activity::Move ? 0.01f : MinWalkDistance);
    figure_.SetActivity(walks ? Activity::Move : Activity::Idle);
    if (!walks) return figure_.Face(hero_->FacesRight());
    figure_.FaceTowards(toDestination.x);
    SetPosition(Position() + toDestination.Normalized() * std::min(speed_ * dt, toDestination.Length()));
}

// Each follower has angles of its own, so that none stands on another one.
Vec2 Follower::RandomPositionNearHero() const {
    Vec2 direction = DirectionOf(positionRandom.Float(angles_.x, angles_.y));
    if (!hero_->FacesRight()) direction.x = -direction.x;
    return hero_->Position().XY() + direction * positionRandom.Float(radius_, radius_ + 1);
}

Vec2 Follower::Position() const {
    return object->Position().XY();
}

void Follower::SetPosition(Vec2 position) {
    object->SetPosition(Battlefield::WithDepth(position));
}

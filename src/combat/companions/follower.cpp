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
constexpr float CloseEnough = 1;   // Units.
constexpr float HerosRoom = 1.3f;  // A follower that is nearer hides the hero and moves away.

// Positions have random numbers of their own, so that they don't change those of the fight.
Random chance(7);

}  // namespace

void Follower::Bind(Binder& bind) {
    SkeletonView* skeleton = nullptr;
    SpriteView* shadow = nullptr;
    bind.Part("figure", skeleton);
    bind.Part("shadow", shadow);
    bind.Value("patience", patience_);
    bind.Value("lookSeconds", lookSeconds_);
    bind.Value("speed", speed_);
    bind.Value("radius", radius_);
    bind.Value("sector", sector_);
    bind.Value("post", post_);
    if (skeleton && shadow) figure_.Attach(*object, *skeleton, *shadow);
    figure_.onEvent = [](ClipEvent) {};
}

void Follower::Become(std::string figure) {
    if (figure == key_) return;
    key_ = std::move(figure);
    loaded_ = false;
    object->SetActive(false);
    if (key_.empty()) return;
    SkeletonData::Ask(key_, [self = Ref<Follower>(this), key = key_](const SkeletonRef& data) {
        if (!self || self->key_ != key || !data) return;
        self->figure_.Wear(data);
        self->loaded_ = true;
        if (self->wanted_) self->Appear();
    });
}

void Follower::Summon() {
    wanted_ = true;
    if (loaded_) Appear();
}

void Follower::Appear() {
    SetPlace(goal_ = NearHero());
    object->SetActive(true);
    vanishing_.Stop();
    appearing_.Start(WarpSeconds);
    figure_.Face(hero_->FacesRight());
    figure_.Appear(WarpSeconds);
    figure_.Begin(Activity::Idle);
}

void Follower::Dismiss() {
    if (!wanted_) return;
    wanted_ = false;
    vanishing_.Start(WarpSeconds);
}

void Follower::Step(float dt, bool shouldMove) {
    if (!object->ActiveSelf()) return;
    if (vanishing_.Step(dt)) return object->SetActive(false);
    if (vanishing_.Running()) {
        const float size = FighterScale * (1 - Eased(Ease::InQuad, vanishing_.Part()));
        return object->SetScale({figure_.FacesRight() ? size : -size, size});
    }
    figure_.Step(dt);
    appearing_.Step(dt);
    if (!appearing_.Running()) Trail(dt, shouldMove);
}

bool Follower::LeftBehind() const {
    const float distance = (hero_->Position().XY() - Place()).Length();
    return object->ActiveSelf() && (distance > patience_ || distance < HerosRoom);
}

void Follower::Trail(float dt, bool shouldMove) {
    sinceLook_ += dt;
    if (shouldMove && sinceLook_ >= lookSeconds_) {
        sinceLook_ = 0;
        const Vec2 offset{hero_->FacesRight() ? post_.x : -post_.x, post_.y};
        goal_ = post_ == Vec2{} ? NearHero() : hero_->Position().XY() + offset;
    }
    const Vec2 toDestination = goal_ - Place();
    // A pet that walks goes all the way, since it might otherwise stop on the hero's feet.
    const bool walks = toDestination.Length() > (Doing() == Activity::Move ? 0.01f : CloseEnough);
    figure_.Do(walks ? Activity::Move : Activity::Idle);
    if (!walks) return figure_.Face(hero_->FacesRight());
    figure_.FaceTowards(toDestination.x);
    SetPlace(Place() + toDestination.Normalized() * std::min(speed_ * dt, toDestination.Length()));
}

// Each follower has angles of its own, so that none stands on another one, in front of the hero or above him.
Vec2 Follower::NearHero() const {
    Vec2 direction = DirectionOf(chance.Float(sector_.x, sector_.y));
    if (!hero_->FacesRight()) direction.x = -direction.x;
    return hero_->Position().XY() + direction * chance.Float(radius_, radius_ + 1);
}

Vec2 Follower::Place() const {
    return object->Position().XY();
}

void Follower::SetPlace(Vec2 position) {
    object->SetPosition(Battlefield::Standing(position));
}

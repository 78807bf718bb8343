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
constexpr float CloseEnough = 1;   // to its goal
constexpr float HerosRoom = 1.3f;  // a follower that is nearer hides him and moves away

// Places pets by random numbers of their own, so that they don't change those of the fight.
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
    if (std::exchange(wanted_, false)) vanishing_.Start(WarpSeconds);
}

void Follower::Step(float dt, bool setsOut) {
    if (!object->ActiveSelf()) return;
    if (vanishing_.Step(dt)) return object->SetActive(false);
    if (vanishing_.Running()) {
        const float size = FighterScale * (1 - Eased(Ease::InQuad, vanishing_.Part()));
        return object->SetScale({figure_.FacesRight() ? size : -size, size});
    }
    figure_.Step(dt);
    appearing_.Step(dt);
    if (!appearing_.Running()) Trail(dt, setsOut);
}

bool Follower::LeftBehind() const {
    const float away = (hero_->Position().XY() - Place()).Length();
    return object->ActiveSelf() && (away > patience_ || away < HerosRoom);
}

void Follower::Trail(float dt, bool setsOut) {
    sinceLook_ += dt;
    if (setsOut && sinceLook_ >= lookSeconds_) {
        sinceLook_ = 0;
        const Vec2 post{hero_->FacesRight() ? post_.x : -post_.x, post_.y};
        goal_ = post_ == Vec2{} ? NearHero() : hero_->Position().XY() + post;
    }
    const Vec2 way = goal_ - Place();
    // A pet that walks goes all the way, as a stop short of its goal might be on the hero's feet.
    const bool walks = way.Length() > (Doing() == Activity::Move ? 0.01f : CloseEnough);
    figure_.Do(walks ? Activity::Move : Activity::Idle);
    if (!walks) return figure_.Face(hero_->FacesRight());
    figure_.FaceTowards(way.x);
    SetPlace(Place() + way.Normalized() * std::min(speed_ * dt, way.Length()));
}

// Each has a sector of its own, so that they stand neither on each other nor before or above the hero.
Vec2 Follower::NearHero() const {
    Vec2 way = DirectionOf(chance.Float(sector_.x, sector_.y));
    if (!hero_->FacesRight()) way.x = -way.x;
    return hero_->Position().XY() + way * chance.Float(radius_, radius_ + 1);
}

Vec2 Follower::Place() const {
    return object->Position().XY();
}

void Follower::SetPlace(Vec2 place) {
    object->SetPosition(Battlefield::Standing(place));
}

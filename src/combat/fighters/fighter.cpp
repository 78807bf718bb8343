#include "combat/fighters/fighter.h"

#include <algorithm>
#include <limits>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "engine/draw/particles.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"

namespace {

using Damage::Part;
using Damage::Rate;

constexpr float FullSpeed = 10;  // Units a second.
constexpr float SearchSeconds = 0.1f;
constexpr float LieSeconds = 2;  // A dead fighter is removed after this time.
constexpr float BossRest = 10;   // A boss can't be stunned or pushed again during this time.
constexpr float FarthestShove = 10;

constexpr float SizeOf(Rank rank) {
    return rank == Rank::Normal ? 0.5f : rank == Rank::Elite ? 0.7f : 1;
}

}  // namespace

void Fighter::Bind(Binder& bind) {
    SkeletonView* skeleton = nullptr;
    SpriteView* shadow = nullptr;
    bind.Part("figure", skeleton);
    bind.Part("shadow", shadow);
    bind.Part("hit", hitEffect_);
    bind.Part("slow", slowEffect_);
    if (skeleton && shadow) figure_.Attach(*object, *skeleton, *shadow);
    figure_.onEvent = [this](ClipEvent event) { Hear(event); };
}

void Fighter::Shown() {
    if (!combat_) return;
    combat_->field.shown.Set(place_, true);
    SetPresence(dead_, warping_);
}

void Fighter::Hidden() {
    if (!combat_) return;
    combat_->field.shown.Set(place_, false);
    combat_->field.able.Set(place_, false);
}

void Fighter::Join(Combat& combat, Rank rank, int slot) {
    combat_ = &combat;
    rank_ = rank;
    place_ = slot;
    Battlefield& field = combat.field;
    field.fighters[size_t(slot)] = this;
    field.awake.Set(slot, true);
    motion_.Attach(*object, field.positions[size_t(slot)], field.area);
    figure_.Resize(SizeOf(rank));
}

bool Fighter::CanFight() const {
    return combat_->field.able.Has(place_);
}

bool Fighter::Awake() const {
    return CanFight() && combat_->field.awake.Has(place_);
}

bool Fighter::Acting() const {
    return Awake() && !combat_->field.Paused();
}

float Fighter::WalkingSpeed() const {
    return FullSpeed * stats_.moveSpeed / Rate * (1 - Crowd().Slowed());
}

void Fighter::SetPresence(bool dead, bool warping) {
    dead_ = dead;
    warping_ = warping;
    entering_.Stop();
    Battlefield& field = combat_->field;
    field.able.Set(place_, field.shown.Has(place_) && !dead && !warping);
}

void Fighter::SetStats(FighterStats stats) {
    stats_ = std::move(stats);
    vitality_.SetWhole(stats_.health);
    range_ = stats_.range;
}

void Fighter::Appear(Vec2 position, bool facesRight, float seconds) {
    Cure();
    vitality_.shields.Clear();
    motion_.MoveTo(position);
    lying_.Stop();
    ready_ = false;
    rested_ = 0;
    distance_ = std::numeric_limits<float>::max();
    object->SetActive(true);
    SetPresence(false, true);
    entering_.Start(seconds);
    figure_.Face(facesRight);
    figure_.Appear(seconds);
}

void Fighter::Rest() {
    if (!dead_) figure_.Do(Activity::Idle);
}

void Fighter::Die() {
    if (dead_) return;
    SetPresence(true, false);
    ready_ = false;
    vitality_.crowd = {};
    lying_.Start(LieSeconds);
    figure_.Begin(Activity::Die);
    figure_.Blanch();
    Died();
}

void Fighter::Remove() {
    object->SetActive(false);
}

void Fighter::Step(float dt, float realDt) {
    if (!Acting()) return;
    vitality_.StepHitCount(realDt);
    vitality_.crowd.Step(dt, [this](const Hit& hit) { TakeHit(hit); });
    vitality_.shields.Expire(dt);
    if (Acting() && Act(dt, realDt) && Acting() && !motion_.Shoved() && !Crowd().Stunned()) Think(dt);
}

void Fighter::StepMotion(float dt) {
    figure_.Step(dt);
    motion_.Step(dt);
    ShowSlow();
    if (entering_.Step(dt)) {
        SetPresence(false, false);
        LookAround();
    }
    if (lying_.Step(dt)) Remove();
}

void Fighter::ShowSlow() {
    const bool slowed = Crowd().Slowed() > 0;
    if (slowShown_ == slowed) return;
    slowShown_ = slowed;
    figure_.SetChilled(slowed);
    slowEffect_->object->SetActive(slowed);
}

void Fighter::Think(float dt) {
    const Activity previous = Doing();
    if (previous == Activity::Attack) return;
    if (!fleeing_ && stats_.attackSpeed > 0) {
        rested_ += dt;
        if (rested_ >= restSeconds_) ready_ = true;
    }
    if (previous != Activity::Idle && previous != Activity::Move) return;

    sinceSearch_ += dt;
    if (sinceSearch_ >= SearchSeconds) LookAround();
    if (previous == Activity::Move) Walk(dt);
    const bool startsNow = previous == Activity::Idle || alert_;
    if (Doing() == previous && startsNow && ready_ && distance_ <= Reach() && stats_.blowAttack.Sign() != 0)
        Attack();
}

void Fighter::LookAround() {
    if (!Awake()) return;
    if (combat_->field.Paused()) return figure_.Do(Activity::Idle);
    sinceSearch_ = 0;
    Search();
}

void Fighter::Aim(Vec3 destination) {
    goal_ = destination;
    distance_ = Targeting::Distance(Position(), destination);
}

void Fighter::Walk(float dt) {
    const float speed = WalkingSpeed();
    if (speed <= 0) return;
    const Vec2 toDestination = (goal_ - Position()).XY();
    figure_.FaceTowards(toDestination.x);
    motion_.StepTowards(goal_.XY() + Vec2{-toDestination.y, toDestination.x} * swerve_, speed * dt);
    Aim(goal_);
}

void Fighter::Attack() {
    if (Crowd().Stunned()) return;
    if (!ready_) return figure_.Do(Activity::Idle);
    rested_ = 0;
    figure_.FaceTowards(goal_.x - Position().x);
    figure_.Begin(Activity::Attack);
}

void Fighter::Hear(ClipEvent event) {
    if (event == ClipEvent::BlowLands && Acting() && stats_.attackSpeed > 0) LandBlow();
    if (event == ClipEvent::AttackEnds) LookAround();
    if (event == ClipEvent::WinceEnds) Rest();
}

void Fighter::TakeHit(const Hit& hit) {
    if (!Acting()) return;
    Hit finalHit = hit;
    finalHit.attack = AttackAfterBonuses(hit.attack);
    const Taken taken = vitality_.Take(finalHit, stats_);
    alert_ = true;
    if (hit.skill >= 0) combat_->meter.CountHit(hit.skill, taken.main.damage);
    ShowHit(taken);

    const Protection protection = vitality_.protection;
    if (protection != Protection::Untouchable) {
        BattleHost& host = combat_->host;
        const bool canLoseHealth = protection != Protection::Undying;
        if (canLoseHealth) host.HealthChanged(*this);
        host.DamageTaken(*this, taken.main.passed);
        if (taken.hasExtra && canLoseHealth) host.DamageTaken(*this, taken.extra.passed);
        Flinch();
        if (vitality_.Gone()) Fall();
    }
    Struck();
}

void Fighter::ShowHit(const Taken& taken) {
    const auto show = [&](const Taken::Part& part, bool extra) {
        combat_->numbers.ShowDamage(rank_, Position().XY(), part.damage,
                                    {part.critical, extra, part.absorbed, vitality_.RecentHits()});
    };
    show(taken.main, false);
    if (taken.hasExtra) show(taken.extra, true);
    if (!hitEffect_->Playing()) hitEffect_->Play();
    combat_->sounds.Play(rank_ == Rank::Hero   ? FightSound::Wound
                         : taken.main.critical ? FightSound::CriticalHit
                                               : FightSound::Hit);
}

void Fighter::Flinch() {
    if (combat_->field.rules.flashes) figure_.Flash();
}

void Fighter::LoseHealth(int rate) {
    if (!Acting()) return;
    const BigInt damage = Part(stats_.health, rate);
    vitality_.Change(-damage);
    combat_->numbers.ShowDamage(rank_, Position().XY(), damage, {});
    combat_->host.HealthChanged(*this);
    if (vitality_.Gone()) {
        combat_->host.DamageTaken(*this, damage);
        Fall();
    }
    Struck();
}

void Fighter::Burn(const Hit& hit, float seconds, float interval) {
    if (Acting()) vitality_.crowd.Burn(hit, seconds, interval);
}

void Fighter::Slow(float seconds, float fraction) {
    if (combat_->field.rules.slowsInPause ? Awake() : Acting()) vitality_.crowd.Slow(seconds, fraction);
}

void Fighter::Expose(float seconds, int rate) {
    if (Acting()) vitality_.crowd.Expose(seconds, rate);
}

void Fighter::Stun(float seconds) {
    if (!Acting() || Crowd().IsSteady()) return;
    if (!Crowd().Stunned()) figure_.Begin(Activity::Idle);
    vitality_.crowd.Stun(seconds);
    if (rank_ == Rank::Boss) vitality_.crowd.Steady(BossRest);
}

void Fighter::Push(float force) {
    if (!Acting() || Crowd().IsSteady()) return;
    KnockBack(force);
    if (rank_ == Rank::Boss) vitality_.crowd.Steady(BossRest);
}

void Fighter::KnockBack(float force) {
    if (!combat_->field.rules.movable) return;
    const float distance = std::min(force / 2, FarthestShove);
    motion_.Shove(FacesRight() ? -distance : distance);
}

void Fighter::Pull(int rate, Vec3 center) {
    if (combat_->field.rules.movable)
        motion_.Pull((center - Position()).XY() * std::clamp(float(rate) / Rate, 0.f, 1.f));
}

void Fighter::Heal(const BigInt& points) {
    vitality_.Change(points);
    combat_->host.HealthChanged(*this);
    combat_->numbers.ShowHeal(rank_, Position().XY(), points);
}

void Fighter::HealShare(int rate) {
    if (Acting()) Heal(Part(stats_.health, rate));
}

void Fighter::Shield(float seconds, int rate) {
    vitality_.shields.Add(seconds, Part(stats_.health, rate));
}

void Fighter::Cure() {
    vitality_.crowd = {};
    motion_.Halt();
}

void Fighter::Buff(eEffectType type, int value) {
    buffs_.Add(type, value);
    Rebuild();
}

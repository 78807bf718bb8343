#include "combat/fighters/monster.h"

#include <algorithm>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "engine/draw/particles.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "store/derived/stat_totals.h"

REGISTER_COMPONENT(Monster)

namespace {

constexpr float EnterSeconds = 0.8f;
constexpr float RestSeconds = 1.2f;  // Seconds. Further attacks follow without a delay.
constexpr float FadeAfter = 0.6f, FadeSeconds = 1;
// Bosses and elites that are announced fall from the sky onto their growing shadow.
constexpr float LandingSeconds = 1.1f, DropSeconds = 0.45f, DropHeight = 24;
constexpr float LandingShake = 0.35f, LandingShakeSeconds = 0.25f;
constexpr float EndlessRange = 9999;
constexpr float Elbowroom = 4, WidestSwerve = 2, Shyness = 3;

bool Bleeds(eMonsterType type) {
    return type >= eMonsterType::SmallMonster && type <= eMonsterType::BigMonster;
}

}  // namespace

void Monster::Bind(Binder& bind) {
    Fighter::Bind(bind);
    bind.Part("blood", bloodEffect_);
    bind.Part("die", dieEffect_);
    bind.Part("landing", landingEffect_);
    restSeconds_ = RestSeconds;
}

void Monster::Wear(const std::shared_ptr<const SkeletonData>& figure) {
    figure_.Wear(figure);
    awaitsFigure_ = false;
    if (!due_) return;
    due_ = false;
    Arrive();
}

void Monster::Enter(const MonsterEntry& entry) {
    status_ = entry.status;
    type_ = entry.type;
    buffs_ = combat_->field.night.monsters;
    blowSlow_ = {};
    alert_ = fleeing_ = false;
    Rebuild();
    vitality_.Fill();
    SetProtection(entry.protection);
    effects_.Begin(entry.effects);
    MoveTo(entry.at);
    figure_.Face(entry.facesRight.value_or(combat_->hero.Position().x > entry.at.x));

    combat_->field.awake.Set(Place(), !entry.asleep && entry.wakesAfter <= 0);
    sleep_.Stop();
    if (entry.wakesAfter > 0) sleep_.Start(entry.wakesAfter);
    due_ = awaitsFigure_;
    if (!due_) Arrive();
}

void Monster::Arrive() {
    Appear(Position().XY(), FacesRight(), EnterSeconds);
    figure_.Begin(Activity::Idle);
    landing_.Start(sleep_.Running() && sleep_.Left() > LandingSeconds ? LandingSeconds : 0);
    Drop(0);
}

void Monster::Drop(float dt) {
    const bool wasLanding = landing_.Left() > 0;
    const bool hasLanded = landing_.Step(dt);
    const float progress = std::max(1 - landing_.Left() / DropSeconds, 0.f);
    Skeleton().object->SetActive(progress > 0);
    Skeleton().object->SetPosition(Vec2{0, DropHeight * (1 - progress * progress)});
    if (!wasLanding || !hasLanded) return;
    if (!Dead()) figure_.Gesture("land");
    landingEffect_->Play();
    combat_->sounds.Play(FightSound::BossLanding);
    combat_->host.Shake(LandingShakeSeconds, LandingShake, 10);
}

void Monster::Wake() {
    sleep_.Stop();
    combat_->field.awake.Set(Place(), true);
}

void Monster::Remove() {
    due_ = false;
    Fighter::Remove();
}

void Monster::BuffSight(int rate) {
    buffs_.sight += rate;
    Rebuild();
}

void Monster::Rebuild() {
    FighterStats stats = FighterStats::Build(status_, buffs_);
    // The bonus is in millionths of the hero's speed. A monster is slower, and gets the same rate of its own
    // speed.
    const float bonus = status_.moveSpeed * float(buffs_[eEffectType::Mov]) / Damage::Rate;
    stats.moveSpeed = std::max(status_.moveSpeed + bonus, 0.f);
    SetStats(std::move(stats));
    if (Stats().attackSpeed > 0) figure_.attackSpeed = Stats().attackSpeed / Damage::Rate;
    if (combat_->field.rules.endlessReach) range_ = EndlessRange;
}

bool Monster::Act(float dt, float) {
    effects_.PassTime(dt);
    // Slows it in every frame, since a skill's stronger slow replaces that of the night.
    vitality_.crowd.Slow(combat_->field.night.slowSeconds, combat_->field.night.slow);
    if (!combat_->field.night.timeStopped) return true;
    figure_.Begin(Activity::Idle);  // Restarts in every frame, which holds its first pose.
    return false;
}

void Monster::StepMotion(float dt) {
    if (sleep_.Step(dt)) Wake();
    if (landing_.Running()) Drop(dt);
    Fighter::StepMotion(dt);
    if (!Dead()) return;
    const float previousSeconds = deadSeconds_;
    deadSeconds_ += dt;
    if (deadSeconds_ < FadeAfter) return;
    if (previousSeconds < FadeAfter && type_ != eMonsterType::SmallObject) dieEffect_->Play();
    figure_.SetAlpha(std::max(1 - (deadSeconds_ - FadeAfter) / FadeSeconds, 0.f));
}

Vec3 Monster::Goal() const {
    const Vec3 hero = combat_->hero.Position();
    return fleeing_ ? Position() * 2 - hero : hero;
}

// Returns how far it turns away from other monsters, so that a crowd surrounds the hero instead of standing
// on one spot.
float Monster::Swerve() const {
    const Battlefield& field = combat_->field;
    const Vec2 direction = (goal_ - Position()).XY().Normalized();
    float swerve = 0;
    for (int i = field.able.Next(0, Battlefield::Monsters); i >= 0;
         i = field.able.Next(i + 1, Battlefield::Monsters)) {
        const Vec2 toOther = (field.positions[size_t(i)] - Position()).XY();
        const float distance = toOther.Length(), ahead = toOther.x * direction.x + toOther.y * direction.y;
        if (i == Place() || distance >= Elbowroom || ahead < -distance / 2) continue;
        const float left = toOther.y * direction.x - toOther.x * direction.y;
        swerve += (1 - distance / Elbowroom) * (left > 0 || (left == 0 && i > Place()) ? -1.f : 1.f);
    }
    return std::clamp(swerve * Shyness, -WidestSwerve, WidestSwerve);
}

void Monster::Search() {
    Aim(Goal());
    if (!fleeing_ && distance_ <= range_ && Stats().blowAttack.Sign() != 0) return Attack();
    if (distance_ <= Stats().sight) alert_ = true;
    swerve_ = fleeing_ ? 0 : Swerve();
    figure_.Do(Stats().moveSpeed > 0 ? Activity::Move : Activity::Idle);
}

void Monster::Attack() {
    if (!fleeing_) Fighter::Attack();
}

void Monster::LandBlow() {
    const FighterStats& stats = Stats();
    const Targets hero = combat_->dispatch.Friends();
    if (hero.Strike({stats.blowAttack, stats.criticalDamage, stats.criticalRate, stats.pierce}) == 0) return;
    if (blowSlow_.part > 0) hero.Slow(blowSlow_.seconds, blowSlow_.part);
    combat_->host.BlowLanded(*this);
}

BigInt Monster::AttackAfterBonuses(const BigInt& attack) const {
    const BigInt finalAttack =
        GetRank() == Rank::Normal ? Damage::Part(attack, StatTotals::Instance.Rate(eEffectType::NormalMonDmg))
                                  : attack;
    const int rate = combat_->field.night.monsterDamageRate;
    return rate == Damage::Rate ? finalAttack : Damage::Part(finalAttack, rate);
}

void Monster::Flinch() {
    const bool undying = vitality_.protection == Protection::Undying;
    if (undying && combat_->field.rules.winces)
        figure_.Begin(Activity::Wince);
    else if (!undying && type_ == eMonsterType::SmallObject)
        figure_.Do(Activity::Wince);
    else
        Fighter::Flinch();
}

void Monster::Struck() {
    if (Dead()) return;
    effects_.Hurt();
    goal_ = Goal();
    if (Bleeds(type_)) bloodEffect_->Play();
}

void Monster::Died() {
    bloodEffect_->Stop();
    deadSeconds_ = 0;
    combat_->sounds.Play(GetRank() == Rank::Normal ? FightSound::Death : FightSound::BossDeath);
    combat_->host.EnemyFell(*this);
}

/*
 * Runs one enemy slot through its lives: entering, sleeping, landing, chasing or fleeing, and
 * fading after death. Enter resets the slot and calls Arrive, which shows the monster; if the
 * figure is still loading, Arrive waits for Wear instead. StepMotion then drives the sleep, the
 * landing and the fade with timers, while FindTarget chooses between attacking and moving. Whether
 * it is awake is kept in the field, by slot, and not in the monster.
 */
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
constexpr float FirstAttackDelay = 1.2f;  // Seconds. Further attacks follow without a delay.
constexpr float FadeDelay = 0.6f, FadeSeconds = 1;
// Bosses and elites that wake after a delay fall from the sky onto their growing shadow. The fall takes the
// last DropSeconds of the landing.
constexpr float LandingSeconds = 1.1f, DropSeconds = 0.45f, DropHeight = 24;
constexpr float LandingShake = 0.35f, LandingShakeSeconds = 0.25f;
constexpr int LandingVibrato = 10;  // Swings a second.
constexpr float UnlimitedRange = 9999;

bool Bleeds(eMonsterType type) {
    // This relies on the order of the enum: a type declared between these two bleeds as well.
    return type >= eMonsterType::SmallMonster && type <= eMonsterType::BigMonster;
}

}  // namespace

void Monster::Bind(Binder& bind) {
    Fighter::Bind(bind);
    bind.Part("blood", bloodEffect_);
    bind.Part("die", dieEffect_);
    bind.Part("landing", landingEffect_);
    attackDelay_ = FirstAttackDelay;
}

void Monster::Wear(const std::shared_ptr<const SkeletonData>& figure) {
    awaitsFigure_ = false;
    // A body that is still visible keeps its looks, so the new figure waits in nextFigure_ until
    // Arrive. A living monster or a hidden slot wears it at once.
    const bool isBody = IsDead() && object->IsActive();
    nextFigure_ = isBody ? figure : nullptr;
    if (!isBody) figure_.Wear(figure);
    if (!enteredWithoutFigure_) return;
    enteredWithoutFigure_ = false;
    Arrive();
}

void Monster::Enter(const MonsterEntry& entry) {
    baseStats_ = entry.baseStats;
    type_ = entry.type;
    // Buffs, slowing attacks and fleeing are cleared here, so AddSight, SetSlowingAttacks and
    // SetFleeing count for this life only if called after Enter.
    buffs_ = {};
    attackSlow_ = {};
    alert_ = fleeing_ = false;
    UpdateStats();
    // Filled after UpdateStats, so that the new monster's stats apply and not those of the last
    // one in this slot.
    health_.Fill();
    SetProtection(entry.protection);
    towerEffects_.Begin(entry.towerEffects);
    SetPosition(entry.position);
    figure_.Face(entry.facesRight.value_or(combat_->hero.Position().x > entry.position.x));

    combat_->field.awake.Set(Slot(), !entry.asleep && entry.wakeDelay <= 0);
    sleepTimer_.Stop();
    // The delay also ends the sleep of a monster that entered with asleep set. Without a delay,
    // only a call of Wake does.
    if (entry.wakeDelay > 0) sleepTimer_.Start(entry.wakeDelay);
    enteredWithoutFigure_ = awaitsFigure_;
    if (!enteredWithoutFigure_) Arrive();
}

void Monster::Arrive() {
    if (nextFigure_) figure_.Wear(std::exchange(nextFigure_, nullptr));
    Appear(Position().XY(), FacesRight(), EnterSeconds);
    figure_.StartActivity(Activity::Idle);
    // It lands only if more than 1.1 seconds of sleep are left, so it is down before it wakes:
    // with 2 seconds left, it wakes 0.9 seconds after landing. Otherwise the timer starts at 0,
    // and StepDrop puts it on the ground at once, without effects.
    landingTimer_.Start(sleepTimer_.IsRunning() && sleepTimer_.Remaining() > LandingSeconds ? LandingSeconds
                                                                                            : 0);
    StepDrop(0);
}

void Monster::StepDrop(float dt) {
    const bool wasLanding = landingTimer_.Remaining() > 0;
    const bool hasLanded = landingTimer_.Step(dt);
    // Progress stays 0 until the last 0.45 seconds, and the figure is hidden until then. With
    // 0.225 seconds left it is 0.5, which gives a height of 24 * (1 - 0.25) = 18: the fall speeds
    // up.
    const float progress = std::max(1 - landingTimer_.Remaining() / DropSeconds, 0.f);
    Skeleton().object->SetActive(progress > 0);
    Skeleton().object->SetPosition(Vec2{0, DropHeight * (1 - progress * progress)});
    if (!wasLanding || !hasLanded) return;
    if (!IsDead()) figure_.PlayGesture("land");
    landingEffect_->Play();
    combat_->sounds.Play(FightSound::BossLanding);
    combat_->host.ShakeCamera(LandingShakeSeconds, LandingShake, LandingVibrato);
}

void Monster::Wake() {
    // Wake may come before the delay is over. Stopping the timer keeps it from waking the monster
    // a second time.
    sleepTimer_.Stop();
    combat_->field.awake.Set(Slot(), true);
}

void Monster::Remove() {
    // Otherwise a figure that loads late would make Wear call Arrive for a monster that has been
    // removed.
    enteredWithoutFigure_ = false;
    Fighter::Remove();
}

void Monster::AddSight(int rate) {
    buffs_.sightRate += rate;
    UpdateStats();
}

void Monster::UpdateStats() {
    SetStats(FighterStats::Build(baseStats_, buffs_));
    // At an attack speed of 0 or less, the figure keeps the speed it had.
    if (Stats().attackSpeed > 0) figure_.attackSpeed = Stats().attackSpeed / FullRate;
    if (combat_->field.rules.monstersHaveUnlimitedRange) attackRange_ = UnlimitedRange;
}

bool Monster::PrepareFrame(float dt, float) {
    // Tower effects advance before the check, so they go on while time is stopped.
    towerEffects_.Advance(dt);
    if (!combat_->field.night.timeStopped) return true;
    figure_.StartActivity(Activity::Idle);  // Restarts in every frame, which holds its first pose.
    return false;
}

void Monster::StepMotion(float dt) {
    if (sleepTimer_.Step(dt)) Wake();
    if (landingTimer_.IsRunning()) StepDrop(dt);
    Fighter::StepMotion(dt);
    if (!IsDead()) return;
    const float previousSeconds = deadSeconds_;
    deadSeconds_ += dt;
    if (deadSeconds_ < FadeDelay) return;
    // Comparing the times before and after this step plays the effect once, in the frame that
    // crosses FadeDelay.
    if (previousSeconds < FadeDelay && type_ != eMonsterType::SmallObject) dieEffect_->Play();
    // The alpha is 1 at 0.6 seconds after death, 0.5 at 1.1 and 0 from 1.6 on.
    figure_.SetAlpha(std::max(1 - (deadSeconds_ - FadeDelay) / FadeSeconds, 0.f));
}

Vec3 Monster::GetDestination() const {
    const Vec3 hero = combat_->hero.Position();
    // A fleeing monster heads for the hero's position mirrored at its own: at x = 5 with the hero
    // at 3, it heads for 7. The point moves on with it.
    return fleeing_ ? Position() * 2 - hero : hero;
}

void Monster::FindTarget() {
    SetDestination(GetDestination());
    if (!fleeing_ && destinationDistance_ <= attackRange_ && Stats().basicAttack.Sign() != 0) return Attack();
    // Once alert, it stays so until the next Enter, even if the hero gets out of sight.
    if (destinationDistance_ <= Stats().sight) alert_ = true;
    figure_.SetActivity(Stats().moveSpeed > 0 ? Activity::Move : Activity::Idle);
}

void Monster::Attack() {
    if (!fleeing_) Fighter::Attack();
}

void Monster::DealAttackDamage() {
    const FighterStats& stats = Stats();
    const Targets hero = combat_->targets.Friends();
    // The slow follows only a hit for which ApplyHit doesn't return 0.
    if (hero.ApplyHit({stats.basicAttack, stats.criticalDamage, stats.criticalRate, stats.pierce}) == 0)
        return;
    if (attackSlow_.fraction > 0) hero.Slow(attackSlow_.seconds, attackSlow_.fraction);
}

BigInt Monster::IncomingAttack(const BigInt& attack) const {
    const BigInt finalAttack =
        GetRank() == Rank::Common
            ? Damage::Scaled(attack, StatTotals::Instance.TotalInt(eEffectType::NormalMonDmg))
            : attack;
    const int rate = combat_->field.night.damageToMonstersRate;
    return rate == FullRate ? finalAttack : Damage::Scaled(finalAttack, rate);
}

void Monster::PlayHitReaction() {
    const bool undying = health_.protection == Protection::Undying;
    // Without this rule, an undying small object also gets the reaction of Fighter, as the second
    // case leaves out the undying.
    if (undying && combat_->field.rules.undyingPlayHitReaction)
        figure_.StartActivity(Activity::HitReaction);
    else if (!undying && type_ == eMonsterType::SmallObject)
        figure_.SetActivity(Activity::HitReaction);
    else
        Fighter::PlayHitReaction();
}

void Monster::OnHit() {
    // A deadly hit must not start the blood that OnDied stops.
    if (IsDead()) return;
    towerEffects_.OnHealthLost();
    destination_ = GetDestination();
    if (Bleeds(type_)) bloodEffect_->Play();
}

void Monster::OnDied() {
    bloodEffect_->Stop();
    deadSeconds_ = 0;
    combat_->sounds.Play(GetRank() == Rank::Common ? FightSound::Death : FightSound::BossDeath);
    combat_->host.OnEnemyDied(*this);
}

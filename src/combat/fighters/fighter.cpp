/*
 * Runs a fighter's life from entering through fighting to the removal of the corpse. Step first
 * lets hits over time and shields run, then decides about searching, walking and attacking;
 * StepMotion moves the picture and runs the timers for arrival and corpse. An attack only starts a
 * clip here, and the clip's events later deal the damage and choose the next action. What a
 * fighter may do depends on its bits in the battlefield's shown, canFight and awake sets, so Join
 * has to supply the battle and the slot before those are asked.
 */
#include "combat/fighters/fighter.h"

#include <algorithm>
#include <limits>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "engine/draw/particles.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"

namespace {

using Damage::Scaled;

constexpr float FullSpeed = 10;            // Units a second.
constexpr float SearchInterval = 0.1f;     // Seconds between two searches for a target.
constexpr float CorpseSeconds = 2;         // A dead fighter is removed after this time.
constexpr float BossImmunitySeconds = 10;  // A boss can't be stunned or pushed again during this time.
constexpr float MaxKnockBack = 10;         // Units.

constexpr float SizeOfRank(Rank rank) {
    return rank == Rank::Common ? 0.5f : rank == Rank::Elite ? 0.7f : 1;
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
    figure_.onEvent = [this](ClipEvent event) { HandleClipEvent(event); };
}

void Fighter::Shown() {
    if (!combat_) return;
    // This bit comes first, because SetPresence derives canFight from it.
    combat_->field.shown.Set(slot_, true);
    SetPresence(dead_, warping_);
}

void Fighter::Hidden() {
    if (!combat_) return;
    combat_->field.shown.Set(slot_, false);
    // Leaves dead_ and warping_ alone, so that Shown can work out canFight again from them.
    combat_->field.canFight.Set(slot_, false);
}

void Fighter::Join(Combat& combat, Rank rank, int slot) {
    combat_ = &combat;
    rank_ = rank;
    slot_ = slot;
    Battlefield& field = combat.field;
    field.fighters[size_t(slot)] = this;
    field.awake.Set(slot, true);
    motion_.Attach(*object, field.positions[size_t(slot)], field.area);
    figure_.Resize(SizeOfRank(rank));
}

bool Fighter::CanFight() const {
    return combat_->field.canFight.Has(slot_);
}

bool Fighter::IsAwake() const {
    return CanFight() && combat_->field.awake.Has(slot_);
}

bool Fighter::CanAct() const {
    return IsAwake() && !combat_->field.IsPaused();
}

float Fighter::WalkingSpeed() const {
    // With a moveSpeed of 500'000 and a slow of 0.4 this is 10 * 0.5 * 0.6 = 3 units a second.
    return FullSpeed * stats_.moveSpeed / FullRate * (1 - GetCrowdControl().SlowFraction());
}

void Fighter::SetPresence(bool dead, bool warping) {
    dead_ = dead;
    warping_ = warping;
    // An arrival that is still pending would otherwise mark a fighter as alive and present after
    // it had died or begun to leave.
    enterTimer_.Stop();
    Battlefield& field = combat_->field;
    field.canFight.Set(slot_, field.shown.Has(slot_) && !dead && !warping);
}

void Fighter::SetStats(FighterStats stats) {
    stats_ = std::move(stats);
    // Reads the member, because the parameter has been moved from.
    health_.SetMax(stats_.health);
    attackRange_ = stats_.range;
}

void Fighter::Appear(Vec2 position, bool facesRight, float enterSeconds) {
    Cure();
    health_.shields.Clear();
    motion_.SetPosition(position);
    // The fighter may be reused while its corpse still lies there, and the old timer would then
    // remove it in its new life.
    corpseTimer_.Stop();
    attackReady_ = false;
    attackDelayElapsed_ = 0;
    // Keeps Think from attacking until a destination has been set, since no range reaches this
    // far.
    destinationDistance_ = std::numeric_limits<float>::max();
    object->SetActive(true);
    SetPresence(false, true);
    // Has to follow SetPresence, which stops this timer.
    enterTimer_.Start(enterSeconds);
    figure_.Face(facesRight);
    figure_.Appear(enterSeconds);
}

void Fighter::StandStill() {
    // A hit reaction may end after death, and the dying figure must not stand up again.
    if (!dead_) figure_.SetActivity(Activity::Idle);
}

void Fighter::Die() {
    // A second call in the same life does nothing, so OnDied runs once for each death.
    if (dead_) return;
    SetPresence(true, false);
    attackReady_ = false;
    // This can happen while CrowdControl::Step goes through the burns; it then finds the remaining
    // ones empty.
    health_.crowdControl = {};
    corpseTimer_.Start(CorpseSeconds);
    figure_.StartActivity(Activity::Die);
    figure_.FlashWhite();
    OnDied();
}

void Fighter::Remove() {
    object->SetActive(false);
}

void Fighter::Step(float dt, float realDt) {
    if (!CanAct()) return;
    health_.StepHitCount(realDt);
    health_.crowdControl.Step(dt, [this](const Hit& hit) { TakeHit(hit); });
    health_.shields.Step(dt);
    // The fighter may have died meanwhile, and PrepareFrame may kill him, too.
    if (CanAct() && PrepareFrame(dt, realDt) && CanAct() && !motion_.IsKnockedBack() &&
        !GetCrowdControl().IsStunned())
        Think(dt);
}

void Fighter::StepMotion(float dt) {
    figure_.Step(dt);
    motion_.Step(dt);
    UpdateSlowEffect();
    if (enterTimer_.Step(dt)) {
        SetPresence(false, false);
        // Searches at once instead of waiting for the next interval. UpdateTarget ignores fighters
        // who aren't awake, so the presence must be set before.
        UpdateTarget();
    }
    if (corpseTimer_.Step(dt)) Remove();
}

void Fighter::UpdateSlowEffect() {
    const bool slowed = GetCrowdControl().SlowFraction() > 0;
    // Slows can end by time, by Cure or by death, so the state is compared in each frame and the
    // figure is touched only when it changes.
    if (slowShown_ == slowed) return;
    slowShown_ = slowed;
    figure_.SetChilled(slowed);
    slowEffect_->object->SetActive(slowed);
}

void Fighter::Think(float dt) {
    // UpdateTarget may change the activity below. Comparing with this value prevents a second
    // decision in the same frame.
    const Activity previous = GetActivity();
    if (previous == Activity::Attack) return;
    if (!fleeing_ && stats_.attackSpeed > 0) {
        attackDelayElapsed_ += dt;
        if (attackDelayElapsed_ >= attackDelay_) attackReady_ = true;
    }
    // During other activities, such as a hit reaction, the attack delay has run on above, but the
    // fighter neither searches nor walks.
    if (previous != Activity::Idle && previous != Activity::Move) return;

    searchElapsed_ += dt;
    if (searchElapsed_ >= SearchInterval) UpdateTarget();
    if (previous == Activity::Move) Walk(dt);
    // A walking fighter that isn't alert gets no attack from here, even within range. TakeHit sets
    // alert_.
    const bool startsNow = previous == Activity::Idle || alert_;
    if (GetActivity() == previous && startsNow && attackReady_ && destinationDistance_ <= attackRange_ &&
        stats_.basicAttack.Sign() != 0)
        Attack();
}

void Fighter::UpdateTarget() {
    if (!IsAwake()) return;
    // The arrival timer and clip events can lead here during a pause, though Think can't.
    if (combat_->field.IsPaused()) return figure_.SetActivity(Activity::Idle);
    searchElapsed_ = 0;
    FindTarget();
}

void Fighter::SetDestination(Vec3 destination) {
    destination_ = destination;
    destinationDistance_ = Targeting::Distance(Position(), destination);
}

void Fighter::Walk(float dt) {
    const float speed = WalkingSpeed();
    // Slows leave at least a tenth of the speed, so this concerns fighters whose own moveSpeed is
    // 0.
    if (speed <= 0) return;
    figure_.FaceTowards(destination_.x - Position().x);
    motion_.StepTowards(destination_.XY(), speed * dt);
    // The point stays the same, but this refreshes the distance that Think compares with the
    // attack range.
    SetDestination(destination_);
}

void Fighter::Attack() {
    if (GetCrowdControl().IsStunned()) return;
    if (!attackReady_) return figure_.SetActivity(Activity::Idle);
    // Restarts the count but leaves attackReady_ set, so by itself this doesn't delay the next
    // attack.
    attackDelayElapsed_ = 0;
    figure_.FaceTowards(destination_.x - Position().x);
    figure_.StartActivity(Activity::Attack);
}

void Fighter::HandleClipEvent(ClipEvent event) {
    // Checked again when the blow lands, because the fighter may have died or the battle may have
    // paused since the clip began.
    if (event == ClipEvent::AttackLands && CanAct() && stats_.attackSpeed > 0) DealAttackDamage();
    if (event == ClipEvent::AttackEnds) UpdateTarget();
    if (event == ClipEvent::HitReactionEnds) StandStill();
}

void Fighter::TakeHit(const Hit& hit) {
    if (!CanAct()) return;
    Hit finalHit = hit;
    finalHit.attack = IncomingAttack(hit.attack);
    const HitOutcome outcome = health_.ApplyHit(finalHit, stats_);
    alert_ = true;
    // Hits with a negative skillId don't belong to a skill and aren't metered.
    if (hit.skillId >= 0) combat_->meter.CountHit(hit.skillId, outcome.main.damage);
    ShowHit(outcome);

    const Protection protection = health_.protection;
    // A hit on an untouchable fighter still shows its number, counts for the meter and alerts him,
    // but the host isn't told and he can't die of it.
    if (protection != Protection::Untouchable) {
        BattleHost& host = combat_->host;
        const bool canLoseHealth = protection != Protection::Undying;
        if (canLoseHealth) host.OnHealthChanged(*this);
        host.OnDamageTaken(*this, outcome.main.unabsorbed);
        // Extra damage to an undying fighter is only shown.
        if (outcome.hasExtra && canLoseHealth) host.OnDamageTaken(*this, outcome.extra.unabsorbed);
        PlayHitReaction();
        // Comes after the reports to the host, because it may end this life.
        if (health_.IsEmpty()) OnHealthEmpty();
    }
    // Also runs after a fatal hit, so an override must expect a dead fighter.
    OnHit();
}

void Fighter::ShowHit(const HitOutcome& outcome) {
    const auto show = [&](const HitOutcome::Part& part, bool extra) {
        combat_->numbers.ShowDamage(rank_, Position().XY(), part.damage,
                                    {part.critical, extra, part.absorbed, health_.RecentHits()});
    };
    show(outcome.main, false);
    if (outcome.hasExtra) show(outcome.extra, true);
    // Rapid hits let the running effect finish instead of restarting it.
    if (!hitEffect_->IsPlaying()) hitEffect_->Play();
    combat_->sounds.Play(rank_ == Rank::Hero     ? FightSound::HeroHit
                         : outcome.main.critical ? FightSound::CriticalHit
                                                 : FightSound::Hit);
}

void Fighter::PlayHitReaction() {
    if (combat_->field.rules.fightersFlashOnHit) figure_.Flash();
}

// Shows every loss as a number, but reports it as damage only if it is fatal.
void Fighter::LoseHealth(int rate) {
    if (!CanAct()) return;
    // A rate of 250'000 takes 500 points from a fighter with a maximum of 2'000, however many are
    // left.
    const BigInt damage = Scaled(stats_.health, rate);
    health_.AddPoints(-damage);
    combat_->numbers.ShowDamage(rank_, Position().XY(), damage, {});
    combat_->host.OnHealthChanged(*this);
    if (health_.IsEmpty()) {
        combat_->host.OnDamageTaken(*this, damage);
        OnHealthEmpty();
    }
    OnHit();
}

void Fighter::Burn(const Hit& hit, float seconds, float interval) {
    if (CanAct()) health_.crowdControl.Burn(hit, seconds, interval);
}

void Fighter::Slow(float seconds, float fraction) {
    // A slow that is accepted during a pause doesn't run down until Step acts again.
    if (combat_->field.rules.slowsApplyInPause ? IsAwake() : CanAct())
        health_.crowdControl.Slow(seconds, fraction);
}

void Fighter::AddVulnerability(float seconds, int rate) {
    if (CanAct()) health_.crowdControl.AddVulnerability(seconds, rate);
}

void Fighter::Stun(float seconds) {
    if (!CanAct() || GetCrowdControl().IsImmune()) return;
    // Breaks off the current action. A further stun finds the fighter idle already and just
    // replaces the remaining time, even by a shorter one.
    if (!GetCrowdControl().IsStunned()) figure_.StartActivity(Activity::Idle);
    health_.crowdControl.Stun(seconds);
    // Immunity counts down after the stun but holds from now on: a stun of 3 seconds protects the
    // boss for 13.
    if (rank_ == Rank::Boss) health_.crowdControl.MakeImmune(BossImmunitySeconds);
}

void Fighter::Push(float force) {
    if (!CanAct() || GetCrowdControl().IsImmune()) return;
    KnockBack(force);
    if (rank_ == Rank::Boss) health_.crowdControl.MakeImmune(BossImmunitySeconds);
}

void Fighter::KnockBack(float force) {
    if (!combat_->field.rules.fightersCanBePushed) return;
    // A force of 8 moves the fighter 4 units against the direction it faces; from 20 on it is 10
    // units.
    const float distance = std::min(force / 2, MaxKnockBack);
    motion_.KnockBack(FacesRight() ? -distance : distance);
}

void Fighter::Pull(int rate, Vec3 center) {
    // At a rate of 500'000, a center 6 units away pulls the fighter 3 units. The clamp keeps it
    // from being dragged past the center or pushed away.
    if (combat_->field.rules.fightersCanBePushed)
        motion_.Pull((center - Position()).XY() * std::clamp(float(rate) / FullRate, 0.f, 1.f));
}

void Fighter::Heal(const BigInt& points) {
    // Doesn't ask whether the fighter can act; HealByRate does that for its callers.
    health_.AddPoints(points);
    combat_->host.OnHealthChanged(*this);
    combat_->numbers.ShowHeal(rank_, Position().XY(), points);
}

void Fighter::HealByRate(int rate) {
    if (CanAct()) Heal(Scaled(stats_.health, rate));
}

void Fighter::AddShield(float seconds, int rate) {
    // The size is fixed now, so a later change of the maximum health doesn't alter this shield.
    health_.shields.Add(seconds, Scaled(stats_.health, rate));
}

void Fighter::Cure() {
    // This also drops vulnerability and a boss's immunity, so Appear can rely on it for a fresh
    // start.
    health_.crowdControl = {};
    motion_.Stop();
}

void Fighter::AddBuff(eEffectType type, int value) {
    buffs_.Add(type, value);
    // The stats are computed ahead, so the new total has no effect on them until they are rebuilt.
    UpdateStats();
}

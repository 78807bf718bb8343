/*
 * Drives a hero through a battle. PrepareFrame decides whether he may act by himself; FindTarget
 * picks an enemy, offers it to the next queued skill, and then lets him walk or attack. Attack
 * starts the swing, and DealAttackDamage turns the current stats into hits. Base stats, buffs and
 * attack bonuses are stored apart and merged by UpdateStats, so it has to run after any of them
 * changes. Events that matter to passive skills are reported through passives.Notify, and these
 * skills can raise the next attack's damage or launch strikes.
 */
#include "combat/fighters/hero.h"

#include <algorithm>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "data/records/goods.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"
#include "store/families/skills.h"

REGISTER_COMPONENT(Hero)

namespace {

using Damage::Scaled;

// The clip of a basic attack (0.433 s) and the delay after it take a second together at normal speed.
constexpr float AttackDelay = 1 - 0.433f;
constexpr float RushSeconds = 0.5f, BounceForce = 5;
constexpr float HitReactionInterval = 0.8f;
constexpr float ThunderDistance = 5;  // Units ahead of the hero.

}  // namespace

void Hero::Bind(Binder& bind) {
    Fighter::Bind(bind);
    effects.Bind(bind);
    bind.Value("enterSeconds", enterSeconds_);
    bind.Value("eager", usesAllTappedSkills_);
    bind.Value("blowSize", attackBoxSize_);
    bind.Value("blowShake", attackShake_);
    bind.Value("blowVibrato", attackVibrato_);
}

void Hero::Join(Combat& combat, Side side) {
    const bool isPlayersHero = side == Side::Friendly;
    Fighter::Join(combat, isPlayersHero ? Rank::Hero : Rank::Opponent,
                  isPlayersHero ? Battlefield::HeroSlot : Battlefield::OpponentSlot);
    passives.Join(combat, *this);
    effects.Join(*this, combat.sounds);
    companions.Join(*this);
    if (isPlayersHero) companions.FollowPlayer();
    if (Skeleton().Data()) guardClip_ = Skeleton().Data()->FindClip("guard");
}

void Hero::SetStatus(const BaseStats& baseStats, bool keepHealth) {
    baseStats_ = baseStats;
    UpdateStats();
    if (!keepHealth) health_.Fill();
}

void Hero::SetAttackBonus(int skill, int basicAttack, int summonedFighters) {
    attackBonus_ = {skill, basicAttack, summonedFighters};
    UpdateStats();
}

void Hero::SetNightBonus(eEffectType type, int value) {
    // Only the difference is added, since buffs_ already contains the old value: going from
    // 100'000 to 150'000 adds 50'000 to both sets. This keeps nightBuffs_ equal to the night's
    // share of buffs_.
    const int change = value - nightBuffs_[type];
    nightBuffs_.Add(type, change);
    AddBuff(type, change);
}

void Hero::ClearNightBonuses() {
    // Takes out just the night's share, so buffs from other sources stay.
    buffs_.Remove(nightBuffs_);
    nightBuffs_ = {};
    UpdateStats();
}

void Hero::UpdateStats() {
    SetStats(FighterStats::Build(baseStats_, buffs_, attackBonus_, &passives));
    const float speed = Stats().attackSpeed / FullRate;
    // This also keeps the division below from dividing by zero. The previous speed and delay
    // remain.
    if (speed <= 0) return;  // Such a hero never attacks.
    figure_.attackSpeed = Stats().attackSpeedLimited ? std::min(speed, MaxAttackSpeed) : speed;
    // Clip and delay shrink together: at speed 2 they take about 0.22 and 0.28 s, so the hero
    // attacks twice a second.
    attackDelay_ = AttackDelay / figure_.attackSpeed;
}

void Hero::Enter(Vec2 position, bool facesRight) {
    combat_->skills.OnHeroEnter(GetSide());
    Appear(position, facesRight, enterSeconds_);
    figure_.StartActivity(Activity::WarpIn);
    effects.Enter();
    target_ = nullptr;
    skillsUsed_ = 0;
    SetNextAttackExtra(0);
    passives.RestartForBattle();
    // Drops the buffs of the previous battle but keeps those of the night, which last until
    // ClearNightBonuses. The stats are rebuilt afterwards to match.
    buffs_ = nightBuffs_;
    UpdateStats();
}

void Hero::Leave() {
    constexpr bool warping = true;
    SetPresence(IsDead(), warping);
    attackReady_ = false;
    health_.shields.Clear();
    figure_.StartActivity(Activity::WarpOut);
}

void Hero::Cheer() {
    if (CanFight()) figure_.PlayGesture("ceremony");
}

void Hero::StepMotion(float dt) {
    Fighter::StepMotion(dt);
    hitReactionCooldown_.Step(dt);
    effects.Step(dt);
}

bool Hero::PrepareFrame(float dt, float realDt) {
    motion_.StepTowards(Position().XY(), 0);  // Moves the hero back if he is outside the field.
    UpdateStats();                            // The bonuses of passive skills can change at any time.
    motion_.StepRush(realDt);
    const bool hindered = frozen.IsHeld() || motion_.IsKnockedBack() || GetCrowdControl().IsStunned();
    if (hindered) {
        // A rush that is interrupted doesn't resume its movement when the hindrance ends.
        motion_.EndRush();
        return false;
    }
    // Steer does the walking, so here the hero only gets the clip, and he neither seeks targets
    // nor attacks. A rush under way goes on in spite of steering.
    if (GetSide() == Side::Friendly && combat_->field.heroIsSteered && !motion_.IsRushing()) {
        figure_.SetActivity(Activity::Move);
        return false;
    }
    // The second test covers a timer that BounceOffOpponent has stopped: if the activity is still
    // Rush, the hero leaves it here and attacks.
    if (GetActivity() == Activity::Rush && (rushTimer_.Step(dt) || !rushTimer_.IsRunning())) {
        motion_.EndRush();
        Attack();
    }
    return true;
}

void Hero::Steer(Vec2 direction) {
    const Activity activity = GetActivity();
    if (GetCrowdControl().IsStunned() || activity == Activity::Die || activity == Activity::WarpIn ||
        activity == Activity::WarpOut || activity == Activity::Rush)
        return;
    motion_.StepTowards(Position().XY() + direction, WalkingSpeed() * Time::Delta());
    // Steering straight up or down turns the hero right, since x is then 0.
    figure_.Face(direction.x >= 0);
}

void Hero::Rush(float distance) {
    if (!CanAct()) return;
    figure_.SetActivity(Activity::Rush);
    figure_.FaceTowards(destination_.x - Position().x);
    // The direction comes from destination_, which FindTarget sets before it uses a skill. With
    // the target 10 units to the right and a distance of 4, the vector is {4, 0}.
    motion_.StartRush((destination_ - Position()).XY().Normalized() * distance);
    rushTimer_.Start(RushSeconds);
}

void Hero::BounceOffOpponent() {
    if (!combat_->field.rules.duel || !motion_.IsRushing()) return;
    motion_.EndRush();
    rushTimer_.Stop();
    KnockBack(BounceForce);
}

void Hero::FindTarget() {
    target_ = combat_->targeting.Nearest(GetSide(), Position());
    if (!target_) return StandOnGuard();
    SetDestination(target_->Position());
    // The skill comes before walking and attacking, because its range may exceed that of the basic
    // attack. It needs the destination set above to measure the distance.
    UseNextSkill();
    // The skill may have started a rush, and walking or attacking now would replace its clip.
    if (motion_.IsRushing()) return;
    // The skill may have ended or paused the battle. The hero then stands, since he would otherwise stay in
    // the last pose of his previous attack.
    if (!CanAct()) return CanFight() ? StandStill() : void();
    if (destinationDistance_ > attackRange_)
        figure_.SetActivity(Activity::Move);
    else
        Attack();
}

// An enemy that isn't a target yet is a boss or an elite about to wake. The hero faces it, on guard.
void Hero::StandOnGuard() {
    // While the hero already idles, this does nothing and so leaves the guard clip running. The
    // check of the clip below likewise keeps it from restarting at each call.
    figure_.SetActivity(Activity::Idle);
    const Fighter* sleeping = combat_->targeting.NearestOther(GetSide(), Position(), nullptr);
    if (!sleeping) return;
    figure_.FaceTowards(sleeping->Position().x - Position().x);
    if (Skeleton().Clip() != guardClip_) Skeleton().Play(guardClip_, true);
}

void Hero::UseNextSkill() {
    Skills& skills = combat_->skills;
    if (skillQueue.Empty() || GetCrowdControl().IsStunned()) return;
    const int id = skillQueue.Next();
    const bool shouldUse = usesAllTappedSkills_ || skills.ShouldUse(GetSide(), id);
    // A skill that isn't wanted or isn't ready is dropped, so it can't block those behind it. One
    // that is merely out of range stays queued while the hero comes closer.
    if (!shouldUse || !skills.IsReady(GetSide(), id)) return skillQueue.Pop();
    if (destinationDistance_ > skills.RangeOf(GetSide(), id)) return;
    skillQueue.Pop();
    // This is set before the passive skills are notified, so a strike they launch in response uses
    // the damage of this skill and not of the one before.
    lastSkillId_ = id;
    UpdateStats();
    skills.Use(GetSide(), id, *target_);
    ++skillsUsed_;
    passives.Notify(PassiveEvent::SkillCast);
    if (skills.SummonsFighters(id)) passives.Notify(PassiveEvent::SummonChange);
}

void Hero::Attack() {
    if (GetCrowdControl().IsStunned()) return;
    // Between attacks the hero stands until the delay has passed.
    if (!attackReady_ || !target_) return figure_.SetActivity(Activity::Idle);
    Fighter::Attack();
    figure_.FaceTowards(target_->Position().x - Position().x);
    effects.PlaySwing();
}

void Hero::SetNextAttackExtra(int rate, bool isRevenge) {
    using Extra = HeroEffects::AttackExtra;
    nextAttackExtraRate_ = rate;
    if (GetSide() == Side::Friendly)
        effects.SetNextAttackExtra(rate == 0 ? Extra::None : isRevenge ? Extra::Revenge : Extra::Combo);
}

void Hero::DealAttackDamage() {
    attackReady_ = false;
    const FighterStats& stats = Stats();
    // Passive skills hear of the attack before its hit is built, so extra damage that they set in
    // response already counts for this attack.
    if (GetSide() == Side::Friendly) passives.Notify(PassiveEvent::BasicAttack);
    // Without a target, the cut appears at the last destination and HitAroundTarget hits no one,
    // yet the extra damage is used up all the same.
    effects.PlayCut(target_ ? target_->Position().XY() : destination_.XY());
    // In a duel, each attack of the opponent hits once, without the bonuses that only basic attacks have.
    if (GetSide() == Side::Enemy) {
        combat_->targets.Friends().ApplyHit(
            {stats.basicAttack, stats.criticalDamage, stats.criticalRate, stats.pierce});
        return;
    }
    Hit hit{Scaled(stats.basicAttack, stats.basicAttackDamageRate),
            stats.basicAttackCriticalDamage + stats.criticalDamage, stats.criticalRate, stats.pierce,
            nextAttackExtraRate_};
    HitAroundTarget(hit);
    if (const int thunderRate = combat_->field.night.thunderRate; thunderRate > 0)
        LaunchStrike(ePassiveEffect::ThunderTarget, thunderRate);
    // The bonus applies to repeated hits only, and these keep the extra rate of the first: an
    // attack of 1000 with a bonus of 500'000 repeats with 1500.
    hit.attack = Scaled(hit.attack, FullRate + stats.extraAttackDamage);
    for (int i = 0; i < stats.extraAttacks; ++i) HitAroundTarget(hit);
    // Cleared only now, so that one attack with all its repeats uses up the extra damage.
    nextAttackExtraRate_ = 0;
}

// Hits fighters around the target, the lowest slots first. In a crowd the target itself may be left out.
void Hero::HitAroundTarget(const Hit& hit) {
    if (!target_) return;
    const TargetFilter filter = attackBoxSize_ == Vec2{}
                                    ? TargetFilter(target_)
                                    : Battlefield::Box(target_->Position().XY(), attackBoxSize_);
    const bool duel = combat_->field.rules.duel;
    if (!duel) combat_->host.ShakeCamera(attackShake_.x, attackShake_.y, attackVibrato_);
    const int hitCount = combat_->targets.Enemies(filter).Limit(Stats().basicAttackTargets).ApplyHit(hit);
    if (!duel) combat_->meter.CountBasicAttacks(hit.attack, hitCount);
}

void Hero::OnHit() {
    // A hit can cost shields as well as health, so both changes are reported without checking
    // which of them took it.
    passives.Notify(PassiveEvent::ShieldChange);
    passives.Notify(PassiveEvent::HealthChange);
    passives.Notify(PassiveEvent::Hit);
}

// Flashes red, but not at every hit, since in a crowd the flash would never end.
void Hero::PlayHitReaction() {
    if (hitReactionCooldown_.IsRunning()) return;
    hitReactionCooldown_.Start(HitReactionInterval);
    Fighter::PlayHitReaction();
}

void Hero::Heal(const BigInt& points) {
    effects.PlayHeal();
    Fighter::Heal(points);
    // Reported last, so that passive skills react to the health after healing.
    passives.Notify(PassiveEvent::HealthChange);
}

void Hero::AddShield(float seconds, int rate) {
    Fighter::AddShield(seconds, rate);
    passives.Notify(PassiveEvent::ShieldChange);
}

void Hero::OnHealthEmpty() {
    // Where heroes can't die, the host learns of the defeat directly. Otherwise it learns of it
    // through OnDied.
    if (combat_->field.rules.heroCanDie)
        Die();
    else
        combat_->host.OnHeroDefeated();
}

void Hero::OnDied() {
    if (GetSide() == Side::Friendly)
        combat_->host.OnHeroDefeated();
    else
        combat_->host.OnEnemyDied(*this);
}

// Returns 0 if the hero has used no skill yet. Unlike in the skill's own hits, level 1 already adds an
// increase, and bonus levels add none.
BigInt Hero::LastSkillDamage() const {
    const dSkillActive* skill = DataHandler::GetSkillActive(lastSkillId_);
    if (!skill) return {};
    const int level = DataHandler::GetSkillLevel(GoodsType::ActiveSkill, lastSkillId_);
    // With a value of 500'000, an increase of 10'000, level 3 and a skill damage of 1'200'000 in
    // total, the rate is 530'000 * 1.2 = 636'000, so a skill attack of 1000 gives 636.
    const float rate = float(skill->atkValue + skill->atkValueInc * level) *
                       float(StatTotals::Instance.Total(eEffectType::SkillDamage) + Stats().skillDamage) /
                       FullRate;
    return Scaled(Stats().skillAttack, BigInt(double(rate)));
}

Routine Hero::LaunchStrike(ePassiveEffect effect, int rate, int awakening, float delay) {
    using Kind = PassiveRules::StrikeKind;
    // Everything below is read after the delay, so the strike uses the stats, position and target
    // of that moment, and a hero who can't act by then launches nothing.
    co_await Seconds(delay);
    const Kind* kind = PassiveRules::FindStrike(effect);
    if (!kind || !CanAct()) co_return;
    const FighterStats& stats = Stats();
    // Critical hits by thunder are multiplied only by the bonus for basic attacks. If that is below the
    // minimum, ApplyCritical uses the minimum.
    const Hit hit{Scaled(kind->usesSkillDamage ? LastSkillDamage() : stats.basicAttack, rate),
                  kind->isLaser ? stats.criticalDamage : stats.basicAttackCriticalDamage, stats.criticalRate,
                  stats.pierce};
    // Without damage there is no strike to see either, as when LastSkillDamage finds no skill.
    if (hit.attack.Sign() <= 0) co_return;

    const Vec2 position = Position().XY(), ahead{FacesRight() ? 1.f : -1.f, 0};
    Strikes& strikes = combat_->strikes;
    if (kind->isLaser) {
        const Fighter* target =
            kind->aim == Kind::Target ? combat_->targeting.Nearest(GetSide(), Position()) : nullptr;
        // A laser seeks the nearest enemy anew instead of using target_. If there is none, or it
        // stands exactly on the hero, there is no direction to normalize, and the laser goes
        // straight ahead.
        const Vec2 toTarget = target ? target->Position().XY() - position : ahead;
        strikes.ShootLaser(position, toTarget == Vec2{} ? ahead : toTarget.Normalized(), hit, GetSide(),
                           awakening >= DataHandler::Const->SecondAwaken);
        co_return;
    }
    // Thunder grows at the first awakening, while the laser above changes only at the second.
    const bool great = awakening >= DataHandler::Const->FirstAwaken;
    // Ahead means 5 units in the direction he faces: from x = 2, facing left, the thunder strikes
    // at -3. Thunder aimed at a target falls on the hero's own position if he has none.
    if (kind->aim == Kind::Around)
        strikes.StrikeThunderAround(Position(), hit, GetSide(), great);
    else if (kind->aim == Kind::Ahead)
        strikes.StrikeThunder(Battlefield::WithDepth(position + ahead * ThunderDistance), hit, GetSide(),
                              great);
    else
        strikes.StrikeThunder(target_ ? target_->Position() : Position(), hit, GetSide(), great);
}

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

using Damage::Part;
using Damage::Rate;

constexpr float SpeedLimit = 2;  // A passive skill can remove this limit.
// The clip of a basic attack (0.433 s) and the delay after it take a second together at normal speed.
constexpr float RestSeconds = 1 - 0.433f;
constexpr float RushSeconds = 0.5f, BounceForce = 5;
constexpr float FlinchGap = 0.8f;
constexpr float ThunderAhead = 5;                         // Units.
constexpr float FlankDistance = 3.7f, FlankRoom = 0.25f;  // Units. The shortest skills reach 4 units.

}  // namespace

void Hero::Bind(Binder& bind) {
    Fighter::Bind(bind);
    effects.Bind(bind);
    bind.Value("enterSeconds", enterSeconds_);
    bind.Value("eager", eager_);
    bind.Value("blowSize", blowSize_);
    bind.Value("blowShake", blowShake_);
    bind.Value("blowVibrato", blowVibrato_);
}

void Hero::Join(Combat& combat, Side side) {
    const bool isPlayersHero = side == Side::Friendly;
    Fighter::Join(combat, isPlayersHero ? Rank::Hero : Rank::Opponent,
                  isPlayersHero ? Battlefield::Hero : Battlefield::EnemyHero);
    passives.Join(combat, *this);
    effects.Join(*this, combat.sounds);
    retinue.Join(*this);
    if (isPlayersHero) retinue.FollowPlayer();
    if (Skeleton().Data()) guardClip_ = Skeleton().Data()->FindClip("guard");
}

void Hero::SetStatus(const FighterStatus& baseStats, bool keepHealth) {
    status_ = baseStats;
    Rebuild();
    if (!keepHealth) vitality_.Fill();
}

void Hero::SetAttackBonus(int skill, int basicAttack, int summon) {
    attackBonus_ = {skill, basicAttack, summon};
    Rebuild();
}

void Hero::SetNightBonus(eEffectType type, int value) {
    const int change = value - night_[type];
    night_.Add(type, change);
    Buff(type, change);
}

void Hero::ClearNightBonuses() {
    buffs_.Remove(night_);
    night_ = {};
    Rebuild();
}

void Hero::Rebuild() {
    SetStats(FighterStats::Build(status_, buffs_, attackBonus_, &passives));
    const float speed = Stats().attackSpeed / Rate;
    if (speed <= 0) return;  // It never attacks.
    figure_.attackSpeed = Stats().speedLimited ? std::min(speed, SpeedLimit) : speed;
    restSeconds_ = RestSeconds / figure_.attackSpeed;
}

void Hero::Enter(Vec2 position, bool facesRight) {
    combat_->skills.HeroEnters(GetSide());
    Appear(position, facesRight, enterSeconds_);
    figure_.Begin(Activity::WarpIn);
    effects.Enter();
    target_ = nullptr;
    skillsUsed_ = 0;
    AddToNextBlow(0);
    passives.NewBattle();
    buffs_ = night_;
    Rebuild();
}

void Hero::Leave() {
    SetPresence(Dead(), true);
    ready_ = false;
    vitality_.shields.Clear();
    figure_.Begin(Activity::WarpOut);
}

void Hero::Cheer() {
    if (CanFight()) figure_.Gesture("ceremony");
}

void Hero::StepMotion(float dt) {
    Fighter::StepMotion(dt);
    flinch_.Step(dt);
    effects.Step(dt);
}

bool Hero::Act(float dt, float realDt) {
    motion_.StepTowards(Position().XY(), 0);  // Moves it back into the field.
    Rebuild();                                // The bonuses of passive skills can change at any time.
    motion_.StepRush(realDt);
    const bool hindered = held.Any() || motion_.Shoved() || Crowd().Stunned();
    if (hindered) {
        motion_.EndRush();
        return false;
    }
    if (GetSide() == Side::Friendly && combat_->field.steered && !motion_.Rushing()) {
        figure_.Do(Activity::Move);
        return false;
    }
    if (Doing() == Activity::Rush && (rush_.Step(dt) || !rush_.Running())) {
        motion_.EndRush();
        Attack();
    }
    return true;
}

void Hero::Steer(Vec2 direction) {
    const Activity activity = Doing();
    if (Crowd().Stunned() || activity == Activity::Die || activity == Activity::WarpIn ||
        activity == Activity::WarpOut || activity == Activity::Rush)
        return;
    motion_.StepTowards(Position().XY() + direction, WalkingSpeed() * Time::Delta());
    figure_.Face(direction.x >= 0);
}

void Hero::Rush(float distance) {
    if (!Acting()) return;
    figure_.Do(Activity::Rush);
    figure_.FaceTowards(goal_.x - Position().x);
    motion_.StartRush((goal_ - Position()).XY().Normalized() * distance);
    rush_.Start(RushSeconds);
}

void Hero::EndRush() {
    if (!combat_->field.rules.duel || !motion_.Rushing()) return;
    motion_.EndRush();
    rush_.Stop();
    KnockBack(BounceForce);
}

void Hero::Search() {
    target_ = combat_->targets.Nearest(GetSide(), Position());
    if (!target_) return StandBy();
    Aim(target_->Position());
    UseNextSkill();
    if (motion_.Rushing()) return;
    // The skill may have ended or paused the battle. The attack before it is over, so the hero mustn't stay
    // in its pose.
    if (!Acting()) return CanFight() ? Rest() : void();
    if (Flanks()) Aim(Flank());
    if (distance_ > Reach())
        figure_.Do(Activity::Move);
    else
        Attack();
}

// Returns whether the hero attacks his target from the side, as he does with bosses. Above a boss he would be
// hidden, and below it he would cover its face.
bool Hero::Flanks() const {
    return target_ && (target_->GetRank() == Rank::Boss || target_->GetRank() == Rank::BigBoss);
}

Vec3 Hero::Flank() const {
    const Rect& area = combat_->field.area;
    const Vec2 boss = target_->Position().XY();
    const bool left = boss.x - FlankDistance < area.x         ? false
                      : boss.x + FlankDistance > area.Right() ? true
                                                              : Position().x < boss.x;
    return {boss.x + (left ? -FlankDistance : FlankDistance), std::clamp(boss.y, area.y, area.Top())};
}

float Hero::Reach() const {
    return Flanks() ? FlankRoom : range_;
}

// An enemy that isn't a target yet is a boss about to wake. The hero faces it, on guard.
void Hero::StandBy() {
    figure_.Do(Activity::Idle);
    const Fighter* sleepingBoss = combat_->targets.NearestOther(GetSide(), Position(), nullptr);
    if (!sleepingBoss) return;
    figure_.FaceTowards(sleepingBoss->Position().x - Position().x);
    if (Skeleton().Clip() != guardClip_) Skeleton().Play(guardClip_, true);
}

void Hero::UseNextSkill() {
    Skills& skills = combat_->skills;
    if (skillQueue.Empty() || Crowd().Stunned()) return;
    const int id = skillQueue.Next();
    const bool shouldUse = eager_ || skills.Wanted(GetSide(), id);
    if (!shouldUse || !skills.Ready(GetSide(), id)) return skillQueue.Pop();
    if (distance_ > skills.RangeOf(GetSide(), id)) return;
    skillQueue.Pop();
    lastSkill_ = id;
    Rebuild();
    skills.Use(GetSide(), id, *target_);
    ++skillsUsed_;
    passives.Trigger(PassiveTrigger::Skill);
    if (skills.Summons(id)) passives.Trigger(PassiveTrigger::Summons);
}

void Hero::Attack() {
    if (Crowd().Stunned()) return;
    if (!ready_ || !target_) return figure_.Do(Activity::Idle);
    Fighter::Attack();
    figure_.FaceTowards(target_->Position().x - Position().x);
    effects.Swing();
}

void Hero::AddToNextBlow(int rate, bool isRevenge) {
    using Extra = HeroEffects::Extra;
    nextBlowExtra_ = rate;
    if (GetSide() == Side::Friendly)
        effects.Charge(rate == 0 ? Extra::None : isRevenge ? Extra::Revenge : Extra::Again);
}

void Hero::LandBlow() {
    ready_ = false;
    const FighterStats& stats = Stats();
    if (GetSide() == Side::Friendly) passives.Trigger(PassiveTrigger::Blow);
    effects.Cut(target_ ? target_->Position().XY() : goal_.XY());
    if (GetSide() == Side::Enemy) {
        combat_->dispatch.Friends().Strike(
            {stats.blowAttack, stats.criticalDamage, stats.criticalRate, stats.pierce});
        return;
    }
    Hit hit{Part(stats.blowAttack, stats.blowDamage), stats.blowCriticalDamage + stats.criticalDamage,
            stats.criticalRate, stats.pierce, nextBlowExtra_};
    StrikeAround(hit);
    if (const int thunderRate = combat_->field.night.blowThunder; thunderRate > 0)
        Unleash(ePassiveEffect::ThunderTarget, thunderRate, 1, 0);
    hit.attack = Part(hit.attack, Rate + stats.extraBlowDamage);
    for (int i = 0; i < stats.extraBlows; ++i) StrikeAround(hit);
    nextBlowExtra_ = 0;
}

// Hits the target and the fighters around it, the lowest slots first.
void Hero::StrikeAround(const Hit& hit) {
    if (!target_) return;
    const ::Reach filter =
        blowSize_ == Vec2{} ? ::Reach(target_) : Battlefield::Box(target_->Position().XY(), blowSize_);
    const bool duel = combat_->field.rules.duel;
    if (!duel) combat_->host.Shake(blowShake_.x, blowShake_.y, blowVibrato_);
    const int hitCount = combat_->dispatch.Enemies(filter).AtMost(Stats().blowTargets).Strike(hit);
    if (!duel) combat_->meter.CountBlows(hit.attack, hitCount);
}

void Hero::Struck() {
    passives.Trigger(PassiveTrigger::Shields);
    passives.Trigger(PassiveTrigger::Health);
    passives.Trigger(PassiveTrigger::Struck);
}

// Flashes red, but not at every hit, since in a crowd the flash would never end.
void Hero::Flinch() {
    if (flinch_.Running()) return;
    flinch_.Start(FlinchGap);
    Fighter::Flinch();
}

void Hero::Heal(const BigInt& points) {
    effects.Heal();
    Fighter::Heal(points);
    passives.Trigger(PassiveTrigger::Health);
}

void Hero::Shield(float seconds, int rate) {
    Fighter::Shield(seconds, rate);
    passives.Trigger(PassiveTrigger::Shields);
}

void Hero::Fall() {
    if (combat_->field.rules.heroDies)
        Die();
    else
        combat_->host.HeroFell();
}

void Hero::Died() {
    if (GetSide() == Side::Friendly)
        combat_->host.HeroFell();
    else
        combat_->host.EnemyFell(*this);
}

// Returns 0 if it has used no skill yet.
BigInt Hero::LastSkillDamage() const {
    const dSkillActive* skill = DataHandler::GetSkillActive(lastSkill_);
    if (!skill) return {};
    const int level = DataHandler::GetSkillLevel(GoodsType::ActiveSkill, lastSkill_);
    const float rate = float(skill->atkValue + skill->atkValueInc * level) *
                       float(StatTotals::Instance.Total(eEffectType::SkillDamage) + Stats().skillDamage) /
                       Rate;
    return Part(Stats().skillAttack, BigInt(double(rate)));
}

Routine Hero::Unleash(ePassiveEffect effect, int rate, int awakening, float delay) {
    using Kind = PassiveRules::StrikeKind;
    co_await Seconds(delay);
    const Kind* kind = PassiveRules::StrikeOf(effect);
    if (!kind || !Acting()) co_return;
    const FighterStats& stats = Stats();
    const Hit hit{Part(kind->bySkill ? LastSkillDamage() : stats.blowAttack, rate),
                  kind->laser ? stats.criticalDamage : stats.blowCriticalDamage, stats.criticalRate,
                  stats.pierce};
    if (hit.attack.Sign() <= 0) co_return;

    const Vec2 position = Position().XY(), ahead{FacesRight() ? 1.f : -1.f, 0};
    Strikes& strikes = combat_->strikes;
    if (kind->laser) {
        const Fighter* target =
            kind->aim == Kind::Target ? combat_->targets.Nearest(GetSide(), Position()) : nullptr;
        const Vec2 toTarget = target ? target->Position().XY() - position : ahead;
        strikes.ShootLaser(position, toTarget == Vec2{} ? ahead : toTarget.Normalized(), hit, GetSide(),
                           awakening >= DataHandler::Const->SecondAwaken);
        co_return;
    }
    const bool great = awakening >= DataHandler::Const->FirstAwaken;
    if (kind->aim == Kind::Around)
        strikes.ThunderAround(Position(), hit, GetSide(), great);
    else if (kind->aim == Kind::Ahead)
        strikes.Thunder(Battlefield::Standing(position + ahead * ThunderAhead), hit, GetSide(), great);
    else
        strikes.Thunder(target_ ? target_->Position() : Position(), hit, GetSide(), great);
}

#include "combat/fighters/hero.h"

#include <algorithm>

#include "assets/sounds.h"
#include "combat/battle_host.h"
#include "combat/combat.h"
#include "data/records/goods.h"
#include "data/store/player.h"
#include "data/store/skills.h"
#include "data/store/stat_totals.h"
#include "engine/audio/audio.h"
#include "engine/draw/particles.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Hero)

namespace {

using Damage::Part;
using Damage::Rate;

constexpr float EnterSeconds = 1.1f;
constexpr float SpeedLimit = 2;  // of blows, unless a passive lifts it
// The clip of a blow and the rest after it last a second together at full speed.
constexpr float RestSeconds = 1 - 0.433f;
constexpr float BlowShake = 0.3f, BlowShakeSeconds = 0.2f;
constexpr float RushSeconds = 0.5f, BounceForce = 5;
constexpr float ThunderAhead = 5;

// What the cards of a night's run can raise.
constexpr eEffectType NightTypes[] = {
    eEffectType::SkillDamage, eEffectType::DefBase, eEffectType::Mov,
    eEffectType::Spd,         eEffectType::Pierce,  eEffectType::CrtDam,
    eEffectType::NormalAtk,   eEffectType::CrtRate, eEffectType::NormalAtkTarget};

}  // namespace

void Hero::Bind(Binder& bind) {
    Fighter::Bind(bind);
    bind.Part("blow", blowEffect_);
    bind.Part("shield", shieldEffect_);
    bind.Part("heal", healEffect_);
    bind.Value("blowSize", blowSize_);
    blowSound_ = object->Add<AudioSource>();
    blowSound_->SetClip(Audio::Load("sfx/Slash"));
}

void Hero::SetStatus(const FighterStatus& status, bool keepHealth) {
    status_ = status;
    Rebuild();
    if (!keepHealth) vitality_.Fill();
}

void Hero::SetAttackBonus(int skill, int blow, int summon) {
    attackBonus_ = {skill, blow, summon};
    Rebuild();
}

void Hero::SetNightBonus(eEffectType type, int value) {
    if (std::ranges::find(NightTypes, type) == std::end(NightTypes)) return;
    const int change = value - night_[type];
    night_.Add(type, change);
    Buff(type, change);
}

void Hero::ClearNightBonuses() {
    for (const eEffectType type : NightTypes) SetNightBonus(type, 0);
}

void Hero::Rebuild() {
    SetStats(FighterStats::Build(status_, buffs_, attackBonus_, &passives));
    const float speed = Stats().attackSpeed / Rate;
    if (speed <= 0) return;  // it never gets ready
    figure_.attackSpeed = Stats().speedLimited ? std::min(speed, SpeedLimit) : speed;
    restSeconds_ = RestSeconds / figure_.attackSpeed;
}

void Hero::Enter(Vec2 at, bool facesRight) {
    combat_->skills.HeroEnters(GetSide());
    Appear(at, facesRight, EnterSeconds, 1);
    figure_.Begin(Activity::WarpIn);
    target_ = nullptr;
    skillsUsed_ = nextBlowExtra_ = 0;
    passives.Restart();
    buffs_ = night_;
    Rebuild();
    combat_->host.HeroEnters(*this);
}

void Hero::Leave() {
    SetPresence(Dead(), true);
    ready_ = false;
    vitality_.shields.Clear();
    figure_.Begin(Activity::WarpOut);
}

void Hero::Drift(float dt) {
    Fighter::Drift(dt);
    shieldEffect_->object->SetActive(ShieldCount() > 0 && !Dead());
}

bool Hero::Act(float dt, float realDt) {
    motion_.StepTowards(Position().XY(), 0);  // back into the field
    Rebuild();                                // passive skills change what they give at any time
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

void Hero::Rush(float length) {
    if (!Acting()) return;
    figure_.Do(Activity::Rush);
    figure_.FaceTowards(goal_.x - Position().x);
    motion_.StartRush((goal_ - Position()).XY().Normalized() * length);
    rush_.Start(RushSeconds);
}

void Hero::EndRush() {
    if (!combat_->field.rules.duel) return;
    motion_.EndRush();
    rush_.Stop();
    KnockBack(BounceForce);
}

void Hero::Search() {
    target_ = combat_->targets.Nearest(GetSide(), Position());
    if (!target_) return figure_.Do(Activity::Idle);
    Aim(target_->Position());
    UseNextSkill();
    if (!Acting() || motion_.Rushing()) return;  // the skill may have ended the battle, or begun a rush
    if (distance_ > range_)
        figure_.Do(Activity::Move);
    else
        Attack();
}

void Hero::UseNextSkill() {
    Skills& skills = combat_->skills;
    if (skillQueue.Empty() || Crowd().Stunned()) return;
    const int id = skillQueue.Next();
    if (distance_ > skills.RangeOf(GetSide(), id)) return;
    skillQueue.Pop();
    if (!skills.Wanted(GetSide(), id)) return;
    lastSkill_ = id;
    Rebuild();
    if (!skills.Cast(*this, id, *target_)) return;
    ++skillsUsed_;
    passives.Trigger(PassiveTrigger::Skill);
    if (skills.Summons(id)) passives.Trigger(PassiveTrigger::Summons);
}

void Hero::Attack() {
    if (Crowd().Stunned()) return;
    if (!ready_ || !target_) return figure_.Do(Activity::Idle);
    Fighter::Attack();
    if (Sounds::effectsOn) blowSound_->Play();
    blowEffect_->Play();
}

void Hero::LandBlow() {
    ready_ = false;
    const FighterStats& stats = Stats();
    if (GetSide() == Side::Enemy) {
        combat_->dispatch.Friends().Strike(
            {stats.blowAttack, stats.criticalDamage, stats.criticalRate, stats.pierce});
        return;
    }
    passives.Trigger(PassiveTrigger::Blow);
    Hit hit{Part(stats.blowAttack, stats.blowDamage), stats.blowCriticalDamage + stats.criticalDamage,
            stats.criticalRate, stats.pierce, nextBlowExtra_};
    StrikeAround(hit);
    if (const int thunder = combat_->field.night.blowThunder; thunder > 0)
        Unleash(ePassiveEffect::ThunderTarget, thunder, 1, 0);
    hit.attack = Part(hit.attack, Rate + stats.extraBlowDamage);
    for (int i = 0; i < stats.extraBlows; ++i) StrikeAround(hit);
    nextBlowExtra_ = 0;
}

// Its target and those around it, the lowest places first.
void Hero::StrikeAround(const Hit& hit) {
    if (!target_) return;
    const Bounds box = Battlefield::Box(target_->Position().XY(), blowSize_);
    const bool duel = combat_->field.rules.duel;
    if (!duel) combat_->host.Shake(BlowShakeSeconds, BlowShake, 0);
    const int struck = combat_->dispatch.Enemies(box).AtMost(Stats().blowTargets).Strike(hit);
    if (!duel) combat_->meter.CountBlows(hit.attack, struck);
}

void Hero::Struck() {
    passives.Trigger(PassiveTrigger::Shields);
    passives.Trigger(PassiveTrigger::Health);
    passives.Trigger(PassiveTrigger::Struck);
}

void Hero::Heal(const BigInt& points) {
    healEffect_->Play();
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

// Nothing where it has tried no skill yet.
BigInt Hero::LastSkillDamage() const {
    const dSkillActive* skill = DataHandler::GetSkillActive(lastSkill_);
    if (!skill) return {};
    const int level = DataHandler::GetSkillLevel(cGoods::TSkillActive, lastSkill_);
    const float rate = float(skill->atkValue + skill->atkValueInc * level) *
                       float(StatTotals::Instance.Total(eEffectType::SkillDamage) + Stats().skillDamage) /
                       Rate;
    return Part(Stats().skillAttack, BigInt(double(rate)));
}

Routine Hero::Unleash(ePassiveEffect kind, int rate, int awakening, float delay) {
    using enum ePassiveEffect;
    co_await Seconds(delay);
    const bool ofSkill = (kind >= ThunderForwardS && kind <= ThunderTargetS) || kind >= LaserForwardS;
    const FighterStats& stats = Stats();
    const Hit hit{Part(ofSkill ? LastSkillDamage() : stats.blowAttack, rate), stats.blowCriticalDamage,
                  stats.criticalRate, stats.pierce};
    if (hit.attack.Sign() <= 0) co_return;

    Vec3 at = Position();
    if (kind == ThunderForward || kind == ThunderForwardS)
        at.x += FacesRight() ? ThunderAhead : -ThunderAhead;
    if ((kind == ThunderTarget || kind == ThunderTargetS) && target_) at = target_->Position();
    combat_->strikes.Thunder(at, hit, GetSide(), awakening >= DataHandler::Const->FirstAwaken);
}

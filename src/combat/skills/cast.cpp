#include "combat/skills/cast.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "core/global.h"
#include "engine/base/random.h"
#include "engine/draw/particles.h"

namespace {

using Damage::Rate;

// While all skills together show more particles, a new effect starts with half of its own.
constexpr size_t ParticleBudget = 280;

constexpr int RingOrder = -20;
constexpr float RingWidth = 2, RingWidthByRarity = 0.3f;  // units; its effect is one unit wide

}  // namespace

Cast::Cast(Combat& combat, Side side, const SkillFile& file, Object& parent, SkillSounds& sounds)
    : buffs(combat.HeroOf(side)),
      combat_(combat),
      caster_(combat.HeroOf(side)),
      side_(side),
      file_(file),
      sounds_(sounds),
      pictures_(file.pictures, parent),
      ring_(parent.AddChild("ring")->Add<Particles>()),
      shots_(size_t(file.shots.count)),
      bombs_(size_t(file.bombs.count)) {
    ring_->order = RingOrder;
    ring_->SetEffect(side == Side::Friendly ? "castRing" : "castRingEnemy");
    for (int i = 0; i < file.summons.count; ++i) summons_.emplace_back(*this, parent);
}

void Cast::Start(const SkillPower& power, int strength, const Fighter& target) {
    playing_ = true;
    clock_ = 0;
    power_ = power;
    strength_ = strength;
    hit_ = power.HitOf(caster_.Stats(), strength);
    attack_ = caster_.Stats().skillAttack;
    struck = {};
    here_ = {.ground = (file_.place == SkillPlace::Target ? target : caster_).Position().XY()};
    Face(caster_.FacesRight());
    AimAt(&target);

    if (power.cutPercent > 0 && Dice().IntInclusive(0, 100) <= power.cutPercent)
        combat_.skills.SlotsOf(side_).Cut(power.skill, power.cooldown * power.cutPart);
    ShowRing();
    timeline.Start(file_.steps, {&here_});
}

void Cast::ShowRing() {
    if (!combat_.showsSkillEffects) return;
    const auto& colors = Global::RarityBackColors;
    ring_->object->SetPosition(caster_.Position());
    ring_->object->SetScale(RingWidth + RingWidthByRarity * float(power_.rarity));
    if (side_ == Side::Friendly) ring_->color = colors[std::min(size_t(power_.rarity), colors.size() - 1)];
    ring_->Play();
}

void Cast::Step(float dt) {
    if (!playing_) return;
    clock_ += dt;
    Follow(dt);
    MoveAnchors();
    // What the timeline sends out in this frame moves from the next one on.
    for (Shot& shot : shots_)
        if (shot.Flying()) shot.Step(*this, dt);
    for (Bomb& bomb : bombs_)
        if (bomb.Out()) bomb.Step(*this, dt);
    for (Summon& summon : summons_)
        if (summon.OnField()) summon.Step(dt);
    timeline.Step(dt);
    pictures_.Follow(Pose());
    if (playing_ && clock_ >= std::max(file_.lasts, file_.steps.back().at) &&
        std::ranges::none_of(summons_, &Summon::OnField))
        End();
}

void Cast::Follow(float dt) {
    const Fighter* followed = file_.follows == SkillPlace::Caster   ? &caster_
                              : file_.follows == SkillPlace::Target ? target_
                                                                    : nullptr;
    if (!followed || !followed->CanFight()) return;
    const Vec2 way = followed->Position().XY() - here_.ground;
    const float length = way.Length();
    here_.ground += way.Normalized() * (file_.speed > 0 ? std::min(file_.speed * dt, length) : length);
}

void Cast::MoveAnchors() {
    atCaster_.ground = caster_.Position().XY();
    if (!target_) return;
    atTarget_.ground = target_->Position().XY();
    if (const Vec2 way = atTarget_.ground - atCaster_.ground; way != Vec2{}) atCaster_.heading = way;
}

void Cast::End() {
    playing_ = false;
    timeline.Clear();
    for (Shot& shot : shots_) shot.Stop();
    for (Bomb& bomb : bombs_) bomb.Stop();
    for (Summon& summon : summons_) summon.Remove();
    pictures_.LetGo();
    buffs.TakeBack();
    dark_.Release();
    casterHeld_.Release();
}

void Cast::Stop() {
    End();
    pictures_.Clear();
    ring_->Stop(true);
}

void Cast::DismissSummons() {
    for (Summon& summon : summons_) summon.Dismiss();
}

int Cast::SummonCount() const {
    return int(std::ranges::count_if(summons_, &Summon::Fighting));
}

const SkillAnchor& Cast::AnchorAt(SkillPlace place, const SkillBeat& beat) const {
    switch (place) {
        case SkillPlace::Cast: return here_;
        case SkillPlace::Caster: return atCaster_;
        case SkillPlace::Target: return atTarget_;
        default: return *beat.here;
    }
}

Bounds Cast::BoxOf(const SkillArea& area, const SkillBeat& beat) const {
    const Vec2 offset{right_ ? area.offset.x : -area.offset.x, area.offset.y};
    return Battlefield::Box(AnchorAt(area.place, beat).ground + offset * Size(), area.size * Size());
}

void Cast::AimAt(const Fighter* target) {
    target_ = target;
    Follow(0);
    MoveAnchors();
    if (target && atTarget_.ground.x != atCaster_.ground.x) Face(atTarget_.ground.x > atCaster_.ground.x);
}

void Cast::Face(bool right) {
    right_ = right;
    here_.heading = {right ? 1.f : -1.f, 0};
}

// The skill's own steps bring more than those of its shots and bombs: thunder, and the second part that a
// passive skill has given to the caster's next blow.
bool Cast::Strike(const Reach& reach, Vec3 middle, const SkillBeat& beat, const Manner& manner) {
    const bool own = beat.here == &here_;
    Targets targets = combat_.dispatch.Against(side_, reach);
    if (manner.once) targets.Once(*manner.once);
    Afflict(targets,
            {power_.debuff.kind, power_.debuff.value + (own && manner.inArea ? power_.areaDebuff : 0)},
            middle);
    Afflict(targets, power_.secondDebuff, middle);
    if (own) AwakenedThunder(here_.ground);
    hit_.extraRate = own ? caster_.NextBlowExtra() : 0;
    if (targets.Strike(hit_, Shake()) == 0) return false;
    if (manner.cuts) CutCooldown();
    return true;
}

void Cast::Afflict(const Targets& targets, Debuff debuff, Vec3 middle) const {
    const float seconds = power_.debuffSeconds, value = float(debuff.value) / Rate;
    switch (debuff.kind) {
        case eSkillDebuff::DecMove: return targets.Slow(seconds, value);
        case eSkillDebuff::Stun: return targets.Stun(value);
        case eSkillDebuff::Push: return targets.Push(value);
        case eSkillDebuff::Pull: return targets.Pull(debuff.value, middle);
        case eSkillDebuff::incHitDmg: return targets.Expose(seconds, debuff.value);
        case eSkillDebuff::DamageSec: {
            Hit tick = hit_;
            tick.attack = Damage::Part(attack_, debuff.value);
            return targets.Burn(tick, seconds, 1 - float(std::max(power_.burnHaste, 0)) / Rate);
        }
        default: return;
    }
}

void Cast::Thunder(Vec2 at, bool great, float stunSeconds) {
    const Hit hit{hit_.attack, hit_.criticalDamage, caster_.Stats().criticalRate, hit_.pierce};
    combat_.strikes.Thunder(Battlefield::Standing(at), hit, side_, great, stunSeconds);
}

void Cast::AwakenedThunder(Vec2 at) {
    if (power_.thunder) Thunder(at, false, 0);
    if (power_.greatThunder) Thunder(at, true, 0);
    if (power_.rockStun > 0) Thunder(at, false, power_.rockStun);
}

void Cast::CutCooldown() {
    combat_.skills.SlotsOf(side_).Cut(power_.skill, power_.cutByHit);
}

void Cast::Shoot(const SkillBeat& beat) {
    hit_.extraRate = 0;
    if (target_) Shoot({caster_.Position().XY(), target_, hit_}, beat);
}

void Cast::Shoot(const Shot::Order& order, const SkillBeat& beat) {
    pictures_.Follow(Pose());  // the pictures of one that has just ended must not follow the new one
    const auto free = std::ranges::find_if_not(shots_, &Shot::Flying);
    if (free != shots_.end() && playing_) free->Fire(*this, order, beat);
}

// Each beat has its own bomb: the steps of one may go on long after it has landed.
void Cast::Throw(const SkillBeat& beat) {
    if (target_ && size_t(beat.number) < bombs_.size())
        bombs_[size_t(beat.number)].Throw(*this, *target_, beat);
}

void Cast::CallSummons() {
    const int wanted = 1 + caster_.Stats().summons.more + power_.summons.more;
    const int count = std::min(wanted, int(summons_.size()));
    auto summon = summons_.begin();
    for (int i = 0; i < count && playing_; ++i) summon++->Appear({nullptr, i, count});
}

void Cast::Show(size_t picture, const SkillBeat& beat) {
    if (!combat_.showsSkillEffects) return;
    pictures_.Show(picture, AnchorAt(file_.pictures[picture].place, beat), beat.number, Pose(),
                   combat_.skills.ParticleCount() > ParticleBudget);
}

void Cast::Play(size_t sound, const SkillBeat& beat) {
    sounds_.Play(sound, beat.number);
}

void Cast::Darken(bool dark) {
    dark_ = dark && side_ == Side::Friendly && combat_.showsSkillEffects ? combat_.shade.Darken() : Hold();
}

void Cast::HoldCaster(bool held) {
    casterHeld_ = held ? caster_.held.Take() : Hold();
}

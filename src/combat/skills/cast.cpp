#include "combat/skills/cast.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "core/global.h"
#include "engine/base/random.h"
#include "engine/draw/particles.h"

namespace {

using Damage::Rate;

// While all skills together show more particles than this, new effects start with half of theirs.
constexpr size_t ParticleBudget = 280;

constexpr int RingOrder = -20;
constexpr float RingWidth = 2, RingWidthByRarity = 0.3f;  // Units. The effect is one unit wide.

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

void Cast::Start(const SkillPower& power, int damageBonusRate, const Fighter& target) {
    playing_ = true;
    clock_ = 0;
    power_ = power;
    strength_ = damageBonusRate;
    hit_ = power.HitOf(caster_.Stats(), damageBonusRate);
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
    // What the timeline creates in this frame moves from the next frame on.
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
    const Vec2 toFollowed = followed->Position().XY() - here_.ground;
    const float distance = toFollowed.Length();
    here_.ground +=
        toFollowed.Normalized() * (file_.speed > 0 ? std::min(file_.speed * dt, distance) : distance);
}

void Cast::MoveAnchors() {
    atCaster_.ground = caster_.Position().XY();
    if (!target_) return;
    atTarget_.ground = target_->Position().XY();
    if (const Vec2 toTarget = atTarget_.ground - atCaster_.ground; toTarget != Vec2{})
        atCaster_.heading = toTarget;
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

const SkillAnchor& Cast::AnchorAt(SkillPlace location, const SkillBeat& repetition) const {
    switch (location) {
        case SkillPlace::Cast: return here_;
        case SkillPlace::Caster: return atCaster_;
        case SkillPlace::Target: return atTarget_;
        default: return *repetition.here;
    }
}

Bounds Cast::BoxOf(const SkillArea& area, const SkillBeat& repetition) const {
    const Vec2 offset{right_ ? area.offset.x : -area.offset.x, area.offset.y};
    return Battlefield::Box(AnchorAt(area.place, repetition).ground + offset * Size(), area.size * Size());
}

void Cast::AimAt(const Fighter* target) {
    target_ = target;
    Follow(0);
    MoveAnchors();
    if (target && atTarget_.ground.x != atCaster_.ground.x) Face(atTarget_.ground.x > atCaster_.ground.x);
}

void Cast::Face(bool facesRight) {
    right_ = facesRight;
    here_.heading = {facesRight ? 1.f : -1.f, 0};
}

// Hits by the skill's own steps have more effects than those of its shots and bombs: thunder, and the extra
// damage that a passive skill has given to the caster's next attack.
bool Cast::Strike(const Reach& filter, Vec3 center, const SkillBeat& repetition, const Manner& options) {
    const bool isSkillsOwn = repetition.here == &here_;
    Targets targets = combat_.dispatch.Against(side_, filter);
    if (options.once) targets.Once(*options.once);
    Afflict(
        targets,
        {power_.debuff.kind, power_.debuff.value + (isSkillsOwn && options.inArea ? power_.areaDebuff : 0)},
        center);
    Afflict(targets, power_.secondDebuff, center);
    if (isSkillsOwn) AwakenedThunder(here_.ground);
    hit_.extraRate = isSkillsOwn ? caster_.NextBlowExtra() : 0;
    if (targets.Strike(hit_, Shake()) == 0) return false;
    if (options.cuts) CutCooldown();
    return true;
}

void Cast::Afflict(const Targets& targets, Debuff debuff, Vec3 center) const {
    const float seconds = power_.debuffSeconds, value = float(debuff.value) / Rate;
    switch (debuff.kind) {
        case eSkillDebuff::DecMove: return targets.Slow(seconds, value);
        case eSkillDebuff::Stun: return targets.Stun(value);
        case eSkillDebuff::Push: return targets.Push(value);
        case eSkillDebuff::Pull: return targets.Pull(debuff.value, center);
        case eSkillDebuff::incHitDmg: return targets.Expose(seconds, debuff.value);
        case eSkillDebuff::DamageSec: {
            Hit tick = hit_;
            tick.attack = Damage::Part(attack_, debuff.value);
            return targets.Burn(tick, seconds, 1 - float(std::max(power_.burnHaste, 0)) / Rate);
        }
        default: return;
    }
}

void Cast::Thunder(Vec2 position, bool great, float stunSeconds) {
    const Hit hit{hit_.attack, hit_.criticalDamage, caster_.Stats().criticalRate, hit_.pierce};
    combat_.strikes.Thunder(Battlefield::Standing(position), hit, side_, great, stunSeconds);
}

void Cast::AwakenedThunder(Vec2 position) {
    if (power_.thunder) Thunder(position, false, 0);
    if (power_.greatThunder) Thunder(position, true, 0);
    if (power_.rockStun > 0) Thunder(position, false, power_.rockStun);
}

void Cast::CutCooldown() {
    combat_.skills.SlotsOf(side_).Cut(power_.skill, power_.cutByHit);
}

void Cast::Shoot(const SkillBeat& repetition) {
    hit_.extraRate = 0;
    if (target_) Shoot({caster_.Position().XY(), target_, hit_}, repetition);
}

void Cast::Shoot(const Shot::Order& launch, const SkillBeat& repetition) {
    // Prevents the pictures of a shot that has just ended from following the new one.
    pictures_.Follow(Pose());
    const auto free = std::ranges::find_if_not(shots_, &Shot::Flying);
    if (free != shots_.end() && playing_) free->Fire(*this, launch, repetition);
}

// Each repetition has its own bomb, since the steps of a bomb may go on long after it has landed.
void Cast::Throw(const SkillBeat& repetition) {
    if (target_ && size_t(repetition.number) < bombs_.size())
        bombs_[size_t(repetition.number)].Throw(*this, *target_, repetition);
}

void Cast::CallSummons() {
    const int wanted = 1 + caster_.Stats().summons.more + power_.summons.more;
    const int count = std::min(wanted, int(summons_.size()));
    auto summon = summons_.begin();
    for (int i = 0; i < count && playing_; ++i) summon++->Appear({nullptr, i, count});
}

void Cast::Show(size_t picture, const SkillBeat& repetition) {
    if (!combat_.showsSkillEffects) return;
    pictures_.Show(picture, AnchorAt(file_.pictures[picture].place, repetition), repetition.number, Pose(),
                   combat_.skills.ParticleCount() > ParticleBudget);
}

void Cast::Play(size_t sound, const SkillBeat& repetition) {
    sounds_.Play(sound, repetition.number);
}

void Cast::Darken(bool darkened) {
    dark_ =
        darkened && side_ == Side::Friendly && combat_.showsSkillEffects ? combat_.shade.Darken() : Hold();
}

void Cast::HoldCaster(bool frozen) {
    casterHeld_ = frozen ? caster_.held.Take() : Hold();
}

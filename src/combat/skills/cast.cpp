/*
 * Plays one skill for the hero of one side. Start copies the skill's power, computes the hit,
 * aims, and puts the file's steps on the timeline. Step then updates the anchors, moves shots,
 * bombs and summoned fighters, and runs the timeline, whose steps call back into the methods for
 * hits, shots, bombs and pictures. These share the target, the anchors and hit_, so the order
 * within a frame matters. End stops what is still moving and gives back buffs and holds, so that
 * the object can start again.
 */
#include "combat/skills/cast.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "core/global.h"
#include "engine/base/random.h"
#include "engine/draw/particles.h"

namespace {

// While all skills together show more particles than this, most new effects start with half of theirs.
constexpr size_t ParticleBudget = 280;

constexpr int RingOrder = -20;
// A rarity of 4 gives 2 + 0.3 * 4 = 3.2 units.
constexpr float RingWidth = 2, RingWidthByRarity = 0.3f;  // Units. The effect is one unit wide.

}  // namespace

// The pools get their size from the file once, and every cast reuses them. The vectors must not
// grow later, since a bomb's repetition points to the anchor inside that bomb.
Cast::Cast(Combat& combat, Side side, const SkillFile& file, Object& parent, SkillSounds& sounds)
    : buffs(combat.HeroOf(side)),
      combat_(combat),
      caster_(combat.HeroOf(side)),
      side_(side),
      file_(file),
      sounds_(sounds),
      pictures_(file.pictures, parent),
      casterRing_(parent.AddChild("ring")->Add<Particles>()),
      shots_(size_t(file.shots.count)),
      bombs_(size_t(file.bombs.count)) {
    casterRing_->order = RingOrder;
    casterRing_->SetEffect(side == Side::Friendly ? "castRing" : "castRingEnemy");
    for (int i = 0; i < file.summons.count; ++i) summons_.emplace_back(*this, parent);
}

// Power, hit and attack are fixed here, so a later change of the caster's stats doesn't alter the
// hits of a running cast. The cooldown roll is skipped for a chance of 0, because a roll of 0
// would pass the comparison.
void Cast::Start(const SkillPower& power, int damageBonusRate, const Fighter& target) {
    playing_ = true;
    elapsed_ = 0;
    power_ = power;
    damageBonusRate_ = damageBonusRate;
    hit_ = power.MakeHit(caster_.Stats(), damageBonusRate);
    casterAttack_ = caster_.Stats().skillAttack;
    alreadyHit = {};
    anchor_ = {.position = (file_.location == SkillLocation::Target ? target : caster_).Position().XY()};
    // The new anchor needs a direction, and AimAt leaves the facing alone if the target has the
    // same x as the caster.
    Face(caster_.FacesRight());
    AimAt(&target);

    // The roll has 101 values, so 30 percent means 31 casts in 101.
    if (power.cooldownCutChance > 0 && GameRandom().IntInclusive(0, 100) <= power.cooldownCutChance)
        combat_.skills.SlotsOf(side_).CutCooldown(power.skillId, power.cooldown * power.cooldownCutFraction);
    ShowCasterRing();
    timeline.Start(file_.steps, {&anchor_});
}

void Cast::ShowCasterRing() {
    if (!combat_.showsSkillEffects) return;
    const auto& colors = Global::RarityLightColors;
    casterRing_->object->SetPosition(caster_.Position());
    casterRing_->object->SetScale(RingWidth + RingWidthByRarity * float(power_.rarity));
    // The enemy's ring keeps the color of its own effect. Rarities beyond the table use its last
    // color.
    if (side_ == Side::Friendly)
        casterRing_->color = colors[std::min(size_t(power_.rarity), colors.size() - 1)];
    casterRing_->Play();
}

void Cast::Step(float dt) {
    if (!playing_) return;
    elapsed_ += dt;
    FollowFighter(dt);
    UpdateAnchors();
    // What the timeline creates in this frame moves from the next frame on.
    for (Shot& shot : shots_)
        if (shot.IsFlying()) shot.Step(*this, dt);
    for (Bomb& bomb : bombs_)
        if (bomb.IsActive()) bomb.Step(*this, dt);
    for (SummonedFighter& summon : summons_)
        if (summon.IsOnField()) summon.Step(dt);
    timeline.Step(dt);
    // Comes after all movement, so that the pictures follow this frame's positions.
    pictures_.MoveFollowing(GetPose());
    // Checks playing_ again, since a step may have stopped the cast. With a duration of 2 and a
    // last step at 3.5 seconds, the cast lasts at least 3.5 seconds, and longer while a summoned
    // fighter is on the field. Shots and bombs don't prolong it. The file needs at least one step,
    // and the last one listed counts as the latest.
    if (playing_ && elapsed_ >= std::max(file_.duration, file_.steps.back().startSeconds) &&
        std::ranges::none_of(summons_, &SummonedFighter::IsOnField))
        End();
}

// Moves the cast's anchor towards the followed fighter without overshooting: at speed 5, a frame
// of 0.1 seconds allows 0.5 units, but a distance of 0.3 is covered exactly. Without a speed the
// anchor jumps all the way. It stays where it is once the fighter can't fight.
void Cast::FollowFighter(float dt) {
    const Fighter* followed = file_.follows == SkillLocation::Caster   ? &caster_
                              : file_.follows == SkillLocation::Target ? target_
                                                                       : nullptr;
    if (!followed || !followed->CanFight()) return;
    const Vec2 toFollowed = followed->Position().XY() - anchor_.position;
    const float distance = toFollowed.Length();
    anchor_.position +=
        toFollowed.Normalized() * (file_.speed > 0 ? std::min(file_.speed * dt, distance) : distance);
}

void Cast::UpdateAnchors() {
    casterAnchor_.position = caster_.Position().XY();
    // Without a target, its anchor keeps the last position, so steps placed there still have one.
    if (!target_) return;
    targetAnchor_.position = target_->Position().XY();
    // On the same spot there is no direction to take, so the previous one stays.
    if (const Vec2 toTarget = targetAnchor_.position - casterAnchor_.position; toTarget != Vec2{})
        casterAnchor_.direction = toTarget;
}

void Cast::End() {
    // Comes first, because Shoot and SummonFighters check it and must not create anything more in
    // an ended cast.
    playing_ = false;
    timeline.Clear();
    for (Shot& shot : shots_) shot.Stop();
    for (Bomb& bomb : bombs_) bomb.Stop();
    for (SummonedFighter& summon : summons_) summon.Remove();
    pictures_.EndFollowing();
    buffs.RemoveAll();
    shadeHold_.Release();
    casterFrozen_.Release();
}

// Unlike a normal end, which only stops pictures from following, this also clears them and the
// ring.
void Cast::Stop() {
    End();
    pictures_.Clear();
    casterRing_->Stop(true);
}

void Cast::DismissSummons() {
    for (SummonedFighter& summon : summons_) summon.Dismiss();
}

int Cast::SummonCount() const {
    return int(std::ranges::count_if(summons_, &SummonedFighter::IsFighting));
}

// Other locations use the repetition's own anchor, such as that of a bomb, which must not be null
// then.
const SkillAnchor& Cast::AnchorAt(SkillLocation location, const SkillRepetition& repetition) const {
    switch (location) {
        case SkillLocation::Cast: return anchor_;
        case SkillLocation::Caster: return casterAnchor_;
        case SkillLocation::Target: return targetAnchor_;
        default: return *repetition.anchor;
    }
}

Bounds Cast::BoxOf(const SkillArea& area, const SkillRepetition& repetition) const {
    // Offsets are written for a caster that faces right. Facing left from x = 10, an offset of 2
    // at size 1.5 gives 10 - 3 = 7.
    const Vec2 offset{facesRight_ ? area.offset.x : -area.offset.x, area.offset.y};
    return Battlefield::Box(AnchorAt(area.location, repetition).position + offset * Size(),
                            area.size * Size());
}

void Cast::AimAt(const Fighter* target) {
    target_ = target;
    // With 0 seconds, this moves the anchor to a new target only if the file sets no speed.
    // Otherwise the anchor travels there in the following frames.
    FollowFighter(0);
    UpdateAnchors();
    if (target && targetAnchor_.position.x != casterAnchor_.position.x)
        Face(targetAnchor_.position.x > casterAnchor_.position.x);
}

void Cast::Face(bool facesRight) {
    facesRight_ = facesRight;
    anchor_.direction = {facesRight ? 1.f : -1.f, 0};
}

// Hits by the skill's own steps bring the thunder of awakenings, and get the extra damage that a passive
// skill has given to the caster's next attack. Shots and bombs bring their thunder themselves.
bool Cast::ApplyHit(const TargetFilter& filter, Vec3 center, const SkillRepetition& repetition,
                    const HitOptions& options) {
    // The skill's own steps run on anchor_ itself, while bombs pass an anchor of their own, so the
    // address tells them apart.
    const bool isOwnStep = repetition.anchor == &anchor_;
    Targets targets = combat_.targets.EnemiesOf(side_, filter);
    if (options.alreadyHit) targets.ExceptAlreadyHit(*options.alreadyHit);
    ApplyDebuff(targets,
                {power_.debuff.kind,
                 power_.debuff.value + (isOwnStep && options.addsDebuffBonus ? power_.areaDebuffBonus : 0)},
                center);
    ApplyDebuff(targets, power_.awakenedDebuff, center);
    // Comes before the check for a hit, so the thunder strikes even if the area is empty.
    if (isOwnStep) StrikeAwakeningThunder(anchor_.position);
    // hit_ is shared by the whole cast, so the rate must be set each time, or the bonus of one hit
    // would carry over to the next.
    hit_.extraRate = isOwnStep ? caster_.NextAttackExtraRate() : 0;
    if (targets.ApplyHit(hit_, CameraShake()) == 0) return false;
    // Shortens the cooldown once per call, however many fighters were hit.
    if (options.cutsCooldown) CutCooldown();
    return true;
}

void Cast::ApplyDebuff(const Targets& targets, Debuff debuff, Vec3 center) const {
    // Turns the value into a fraction: a quarter of FullRate becomes 0.25. A stun takes this
    // number as its length and ignores debuffSeconds, while pulls and vulnerability take the raw
    // value.
    const float seconds = power_.debuffSeconds, value = float(debuff.value) / FullRate;
    switch (debuff.kind) {
        case eSkillDebuff::DecMove: return targets.Slow(seconds, value);
        case eSkillDebuff::Stun: return targets.Stun(value);
        case eSkillDebuff::Push: return targets.Push(value);
        case eSkillDebuff::Pull: return targets.Pull(debuff.value, center);
        case eSkillDebuff::incHitDmg: return targets.AddVulnerability(seconds, debuff.value);
        case eSkillDebuff::DamageSec: {
            // A copy, so that hit_ keeps its attack. The burn scales the caster's attack from the
            // start of the cast, not the skill's damage. A burnHaste of a fifth of FullRate passes
            // 0.8, and a negative one counts as 0.
            Hit tick = hit_;
            tick.attack = Damage::Scaled(casterAttack_, debuff.value);
            return targets.Burn(tick, seconds, 1 - float(std::max(power_.burnHaste, 0)) / FullRate);
        }
        default: return;
    }
}

void Cast::StrikeThunder(Vec2 position, bool great, float stunSeconds) {
    // The critical rate is the caster's current one. The other values come from the hit computed
    // in Start.
    const Hit hit{hit_.attack, hit_.criticalDamage, caster_.Stats().criticalRate, hit_.pierce};
    combat_.strikes.StrikeThunder(Battlefield::WithDepth(position), hit, side_, great, stunSeconds);
}

void Cast::StrikeAwakeningThunder(Vec2 position) {
    if (power_.thunder) StrikeThunder(position);
    if (power_.greatThunder) StrikeThunder(position, true);
    if (power_.rockStunSeconds > 0) StrikeThunder(position, false, power_.rockStunSeconds);
}

void Cast::CutCooldown() {
    combat_.skills.SlotsOf(side_).CutCooldown(power_.skillId, power_.cooldownCutPerHit);
}

void Cast::Shoot(const SkillRepetition& repetition) {
    // Removes the bonus that an earlier step of the skill may have left in hit_.
    hit_.extraRate = 0;
    if (target_) Shoot({caster_.Position().XY(), target_, hit_}, repetition);
}

void Cast::Shoot(const Shot::LaunchData& launch, const SkillRepetition& repetition) {
    // Prevents the pictures of a shot that has just ended from following the new one.
    pictures_.MoveFollowing(GetPose());
    const auto free = std::ranges::find_if_not(shots_, &Shot::IsFlying);
    // After a stop all shots are free, so without playing_ a step that is still running could fire
    // one from an ended cast.
    if (free != shots_.end() && playing_) free->Fire(*this, launch, repetition);
}

// Each repetition has its own bomb, since the steps of a bomb may go on long after it has landed.
void Cast::ThrowBomb(const SkillRepetition& repetition) {
    // An index beyond the pool throws nothing. A bomb that is still active under this index is
    // thrown anew.
    if (target_ && size_t(repetition.index) < bombs_.size())
        bombs_[size_t(repetition.index)].Throw(*this, *target_, repetition);
}

void Cast::SummonFighters() {
    // With 1 extra fighter from the stats and 2 from the skill, 4 are wanted. A pool of 3 limits
    // them to 3.
    const int wanted = 1 + caster_.Stats().summonBonus.extraFighters + power_.summonBonus.extraFighters;
    const int count = std::min(wanted, int(summons_.size()));
    auto summon = summons_.begin();
    // An appearing fighter may end the cast, so playing_ is checked before each one.
    for (int i = 0; i < count && playing_; ++i) summon++->Appear({nullptr, i, count});
}

void Cast::ShowPicture(size_t picture, const SkillRepetition& repetition) {
    if (!combat_.showsSkillEffects) return;
    pictures_.Show(picture, AnchorAt(file_.pictures[picture].location, repetition), repetition.index,
                   GetPose(), combat_.skills.ParticleCount() > ParticleBudget);
}

void Cast::PlaySound(size_t sound, const SkillRepetition& repetition) {
    sounds_.Play(sound, repetition.index);
}

void Cast::SetDarkened(bool darkened) {
    // The new hold is made before it replaces the old one, and an empty Hold gives the old one up.
    shadeHold_ =
        darkened && side_ == Side::Friendly && combat_.showsSkillEffects ? combat_.shade.Darken() : Hold();
}

void Cast::SetCasterFrozen(bool frozen) {
    // End releases this hold too, so the caster doesn't stay frozen if the cast is cut short.
    casterFrozen_ = frozen ? caster_.frozen.Acquire() : Hold();
}

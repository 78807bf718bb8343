/*
 * Turns what happens to a hero into particles, colors and sounds. Bind finds the parts and Join
 * then ties them to one hero and his sounds, so both must come before the other calls. Swings,
 * cuts and heals are played by a call at their moment, while Step compares the hero's state with
 * what is shown in each frame and switches the lasting effects. The two ways meet in
 * nextAttackExtra_, which Step shows on the blade until PlayCut uses it up.
 */
#include "combat/fighters/hero_effects.h"

#include <algorithm>
#include <cmath>

#include "combat/directions.h"
#include "combat/fight_sounds.h"
#include "combat/fighters/hero.h"
#include "engine/draw/particles.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"

namespace {

constexpr int DefaultTargets = 3;
constexpr float CutWidthPerTarget = 0.15f, MaxCutWidth = 1.5f;
constexpr float MaxCutAngle = 65;  // Degrees.
constexpr float RingFadePerSecond = 5;
constexpr int OrderInFrontOfSkills = 20;
constexpr int MaxBladeHeat = 5;
constexpr Color HotBladeColor{1, 0.62f, 0.3f, 1}, RecklessEyesColor{1, 0.25f, 0.25f, 1};
constexpr Color OpponentRingColor{1, 0.35f, 0.3f, 1};

// Shows or hides a lasting effect. Returns true if that was a change.
bool SetPlaying(Particles& effect, bool playing) {
    // Step asks for the same state frame after frame. Without this return it would call Play on a
    // running effect each time, and callers couldn't tell a change from a lasting state.
    if (effect.object->IsActiveSelf() == playing) return false;
    effect.object->SetActive(playing);
    if (playing) effect.Play();
    return true;
}

}  // namespace

void HeroEffects::Bind(Binder& bind) {
    bind.Value("alternates", alternatesCuts_);
    bind.Part("ring", ring_);
    bind.Part("aim", cutPivot_);
    bind.Part("aim/cut", cut_);
    bind.Part("aim/cutAgain", secondCut_);
    bind.Part("aim/goldCut", goldCut_);
    bind.Part("aim/pinkCut", pinkCut_);
    bind.Part("shield", shield_);
    bind.Part("shieldBreak", shieldBreak_);
    bind.Part("heal", heal_);
    bind.Part("haste", haste_);
    bind.Part("surge", surge_);
    bind.Part("cornered", cornered_);
    bind.Part("revenge", revenge_);
}

void HeroEffects::Join(const Hero& hero, FightSounds& sounds) {
    hero_ = &hero;
    sounds_ = &sounds;
    if (hero.GetSide() == Side::Enemy) ring_->color = OpponentRingColor;
    const SkeletonRef& figure = hero.Skeleton().Data();
    // Without a figure the bone and slot indices stay at -1.
    if (!figure) return;
    weaponBone_ = figure->FindBone("blade");
    weaponSlot_ = figure->FindSlot("weapon");
    eyesSlot_ = figure->FindSlot("eyes");
}

void HeroEffects::PlaySwing() {
    sounds_->Play(FightSound::Swing);
}

void HeroEffects::PlayCut(Vec2 target) {
    // The hero is mirrored when he faces left, and the cut with him.
    const Vec2 toTarget = target - hero_->Position().XY();
    const float degrees = DegreesOf({std::abs(toTarget.x), toTarget.y});
    const FighterStats& stats = hero_->Stats();
    cutPivot_->SetRotation(std::clamp(degrees, -MaxCutAngle, MaxCutAngle));
    // Three targets give the normal width. Five give 1 + 0.15 * 2 = 1.3, one gives 0.7, and from
    // seven on the limit of 1.5 holds.
    cutPivot_->SetScale(
        {1, std::min(1 + CutWidthPerTarget * float(stats.basicAttackTargets - DefaultTargets), MaxCutWidth)});
    const bool isSecondCut = alternatesCuts_ && nextCutIsSecond_;
    if (alternatesCuts_) nextCutIsSecond_ = !nextCutIsSecond_;
    (isSecondCut ? secondCut_ : cut_)->Play();
    if (stats.extraAttacks > 0) secondCut_->Play();
    // Taking the value out also resets it, so one extra marks one cut, and the next Step hides
    // revenge_.
    const AttackExtra extra = std::exchange(nextAttackExtra_, AttackExtra::None);
    if (extra == AttackExtra::None) return;
    (extra == AttackExtra::Revenge ? pinkCut_ : goldCut_)->Play();
    sounds_->Play(FightSound::HeavySwing);
}

void HeroEffects::PlayHeal() {
    heal_->Play();
    sounds_->Play(FightSound::Heal);
}

void HeroEffects::PlayHaste() {
    haste_->Play();
    sounds_->Play(FightSound::Haste);
}

void HeroEffects::PlaySurge() {
    surge_->Play();
}

void HeroEffects::DrawInFront(bool inFront) {
    hero_->Skeleton().order = inFront ? OrderInFrontOfSkills : 0;
}

void HeroEffects::Step(float dt) {
    const bool present = hero_->GetActivity() != Activity::Die && hero_->GetActivity() != Activity::WarpOut;
    // At 5 per second, a full fade takes 0.2 seconds.
    ring_->color.a =
        std::clamp(ring_->color.a + (present ? RingFadePerSecond : -RingFadePerSecond) * dt, 0.f, 1.f);

    const bool shielded = present && hero_->ShieldCount() > 0;
    // SetPlaying comes first, so the shield is switched even if CanFight is false. Such a change
    // has neither a sound nor the break effect.
    if (SetPlaying(*shield_, shielded) && hero_->CanFight()) {
        sounds_->Play(shielded ? FightSound::ShieldUp : FightSound::ShieldBreak);
        if (!shielded) shieldBreak_->Play();
    }

    const PassiveVisuals visuals = present ? hero_->passives.Visuals() : PassiveVisuals{};
    if (SetPlaying(*cornered_, visuals.cornered) && visuals.cornered) sounds_->Play(FightSound::Heartbeat);
    SkeletonView& figure = hero_->Skeleton();
    // A heat of 2 gives 0.4 of the way from white to the hot color, and 5 or more gives all of it.
    const float heat = float(std::min(visuals.heat, MaxBladeHeat)) / MaxBladeHeat;
    figure.SetSlotColor(weaponSlot_, Lerp(Color::White(), HotBladeColor, heat));
    figure.SetSlotColor(eyesSlot_, visuals.reckless ? RecklessEyesColor : Color::White());

    // The extra itself stays set while he dies or warps out, so the effect returns with him if no
    // cut has used it.
    SetPlaying(*revenge_, present && nextAttackExtra_ == AttackExtra::Revenge);
    // The smaller depth draws the effect in front of the hero.
    if (revenge_->object->IsActiveSelf())
        revenge_->object->SetWorldPosition({figure.BonePosition(weaponBone_), hero_->Position().z - 0.3f});
}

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

constexpr int UsualTargets = 3;
constexpr float WiderATarget = 0.15f, Widest = 1.5f;
constexpr float SteepestCut = 65;  // Degrees.
constexpr float RingFade = 5;
constexpr int BeforeSkills = 20;
constexpr int HottestBlade = 5;
constexpr Color HotBlade{1, 0.62f, 0.3f, 1}, RecklessEyes{1, 0.25f, 0.25f, 1};
constexpr Color OpponentsRing{1, 0.35f, 0.3f, 1};

// Shows or hides a lasting effect. Returns true if that was a change.
bool Keep(Particles& effect, bool playing) {
    if (effect.object->ActiveSelf() == playing) return false;
    effect.object->SetActive(playing);
    if (playing) effect.Play();
    return true;
}

}  // namespace

void HeroEffects::Bind(Binder& bind) {
    bind.Value("alternates", alternates_);
    bind.Part("ring", ring_);
    bind.Part("aim", aim_);
    bind.Part("aim/cut", cut_);
    bind.Part("aim/cutAgain", cutAgain_);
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
    if (hero.GetSide() == Side::Enemy) ring_->color = OpponentsRing;
    const SkeletonRef& figure = hero.Skeleton().Data();
    if (!figure) return;
    weaponBone_ = figure->FindBone("blade");
    weaponSlot_ = figure->FindSlot("weapon");
    eyesSlot_ = figure->FindSlot("eyes");
}

void HeroEffects::Swing() {
    sounds_->Play(FightSound::Swing);
}

void HeroEffects::Cut(Vec2 target) {
    // The hero is mirrored when he faces left, and the cut with him.
    const Vec2 toTarget = target - hero_->Position().XY();
    const float degrees = DegreesOf({std::abs(toTarget.x), toTarget.y});
    const FighterStats& stats = hero_->Stats();
    aim_->SetRotation(std::clamp(degrees, -SteepestCut, SteepestCut));
    aim_->SetScale({1, std::min(1 + WiderATarget * float(stats.blowTargets - UsualTargets), Widest)});
    const bool isSecondCut = alternates_ && secondCut_;
    if (alternates_) secondCut_ = !secondCut_;
    (isSecondCut ? cutAgain_ : cut_)->Play();
    if (stats.extraBlows > 0) cutAgain_->Play();
    const Extra extra = std::exchange(extra_, Extra::None);
    if (extra == Extra::None) return;
    (extra == Extra::Revenge ? pinkCut_ : goldCut_)->Play();
    sounds_->Play(FightSound::HeavySwing);
}

void HeroEffects::Heal() {
    heal_->Play();
    sounds_->Play(FightSound::Heal);
}

void HeroEffects::Haste() {
    haste_->Play();
    sounds_->Play(FightSound::Haste);
}

void HeroEffects::Surge() {
    surge_->Play();
}

void HeroEffects::StandOut(bool inFront) {
    hero_->Skeleton().order = inFront ? BeforeSkills : 0;
}

void HeroEffects::Step(float dt) {
    const bool present = hero_->Doing() != Activity::Die && hero_->Doing() != Activity::WarpOut;
    ring_->color.a = std::clamp(ring_->color.a + (present ? RingFade : -RingFade) * dt, 0.f, 1.f);

    const bool shielded = present && hero_->ShieldCount() > 0;
    if (Keep(*shield_, shielded) && hero_->CanFight()) {
        sounds_->Play(shielded ? FightSound::ShieldUp : FightSound::ShieldBreak);
        if (!shielded) shieldBreak_->Play();
    }

    const PassiveSigns signs = present ? hero_->passives.Signs() : PassiveSigns{};
    if (Keep(*cornered_, signs.cornered) && signs.cornered) sounds_->Play(FightSound::Heartbeat);
    SkeletonView& figure = hero_->Skeleton();
    const float heat = float(std::min(signs.heat, HottestBlade)) / HottestBlade;
    figure.SetSlotColor(weaponSlot_, Lerp(Color::White(), HotBlade, heat));
    figure.SetSlotColor(eyesSlot_, signs.reckless ? RecklessEyes : Color::White());

    Keep(*revenge_, present && extra_ == Extra::Revenge);
    if (revenge_->object->ActiveSelf())
        revenge_->object->SetWorldPosition({figure.BonePosition(weaponBone_), hero_->Position().z - 0.3f});
}

/*
 * Lets a cast's helper fight beside its caster for a limited time. Its activity decides what
 * happens: Step calls Think only while it idles or moves, Think and FindTarget choose between
 * walking, waiting and attacking, and clip events report when an attack lands or ends and when a
 * warp is complete. The stats are copied from the caster and the skill into hit_ and a few fields,
 * and every attack uses these copies until the next refresh. Appear must come first, and it
 * prepares the same object for another use after Remove.
 */
#include "combat/skills/summoned_fighter.h"

#include "combat/combat.h"
#include "combat/directions.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "engine/base/random.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/screen_file.h"

namespace {

using Damage::Scaled;
using Kind = SummonSettings::Attack;

constexpr float SearchInterval = 0.1f, ReloadSeconds = 0.4f;

// With a rate of a quarter of FullRate, 8 becomes 10. A negative rate reduces the value, which
// UpdateStats uses for haste.
float Increased(float value, int rate) {
    return value * float(FullRate + rate) / FullRate;
}

}  // namespace

SummonedFighter::SummonedFighter(Cast& cast, Object& parent)
    : cast_(cast), body_(*ScreenFile::MakeFromTemplate("FieldSummon", &parent)) {
    for (const std::string& figure : Settings().figures) figures_.push_back(SkeletonData::Load(figure));
    figure_.Attach(body_, *body_.Child("figure")->Get<SkeletonView>(),
                   *body_.Child("shadow")->Get<SpriteView>());
    // This captures the object's address, which is one reason why it can't be copied.
    figure_.onEvent = [this](ClipEvent event) { HandleClipEvent(event); };
    figure_.attackSpeed = Settings().attackSpeed;
    // From here on motion_ moves position_, and the other methods of this class only read it.
    motion_.Attach(body_, position_, cast.GetCombat().field.area);
}

const SummonSettings& SummonedFighter::Settings() const {
    return cast_.File().summons;
}

void SummonedFighter::Appear(const SkillRepetition& repetition) {
    const Vec2 direction = RandomDirection(GameRandom());
    motion_.SetPosition(cast_.Anchor().position + direction * float(GameRandom().IntInclusive(1, 4)));
    motion_.StepTowards(position_.XY(), 0);  // Moves it into the field if it is outside.
    anchor_ = {.position = position_.XY()};
    // Steps started with this repetition refer to anchor_ through a pointer, so they can follow
    // the fighter as Step updates it.
    repetition_ = {&anchor_, repetition.index, repetition.count};
    target_ = nullptr;
    fighting_ = false;
    // The delay starts from zero, so the first attack also has to wait for it after the arrival.
    attackDelayElapsed_ = searchElapsed_ = 0;
    pendingShots_ = 0;
    // This time is fixed on arrival, so later changes to the duration bonuses don't affect it. It
    // already runs during the warp-in.
    secondsRemaining_ = Increased(Settings().seconds, cast_.Caster().Stats().summonBonus.durationRate +
                                                          cast_.Power().summonBonus.durationRate);
    UpdateStats();

    body_.SetActive(true);
    // The index is capped at the last figure: with two figures, a skill with four awakenings uses
    // index 1.
    figure_.Wear(figures_[std::min(cast_.Power().awakenings, figures_.size() - 1)]);
    figure_.Face(cast_.FacesRight());
    figure_.Appear(0);
    figure_.StartActivity(Activity::WarpIn);
    cast_.timeline.Start(Settings().steps, repetition_);
}

void SummonedFighter::UpdateStats() {
    const SummonSettings& settings = Settings();
    const SkillPower& power = cast_.Power();
    const FighterStats& caster = cast_.Caster().Stats();
    const SummonBonus &heroBonus = caster.summonBonus, &skillBonus = power.summonBonus;
    statsElapsed_ = 0;
    attackDelay_ = Increased(settings.attackDelay, -heroBonus.haste - skillBonus.haste);
    speed_ = Increased(settings.speed, heroBonus.moveSpeed + skillBonus.moveSpeed);
    range_ = Increased(settings.range, heroBonus.range + skillBonus.range);

    const BigInt attack =
        Scaled(Scaled(caster.summonAttack, power.value), FullRate + heroBonus.attack + skillBonus.attack);
    // The hero's damage bonus already contains FullRate, so it isn't added here.
    hit_.attack =
        Scaled(Scaled(attack, heroBonus.damage + skillBonus.damage), FullRate + cast_.DamageBonusRate());
    hit_.pierce = caster.pierce + heroBonus.pierce + skillBonus.pierce;
    // With alwaysCritical the rate is exactly FullRate, and the caster's and the skill's bonuses
    // are left out.
    hit_.criticalRate = power.alwaysCritical ? FullRate
                                             : caster.criticalRate + heroBonus.criticalRate +
                                                   skillBonus.criticalRate + settings.criticalRate;
    // The factors apply to the part of the caster's critical damage above FullRate. With factors
    // adding up to 0, that part is lost, and FullRate plus the flat bonuses remains.
    hit_.criticalDamage =
        (caster.criticalDamage - FullRate) *
            float(skillBonus.criticalDamageFactor + settings.criticalDamageFactor) +
        float(FullRate + heroBonus.criticalDamage + skillBonus.criticalDamage + settings.criticalDamage);
    hit_.skillId = power.skillId;
}

void SummonedFighter::Step(float dt) {
    figure_.Step(dt);
    // During a pause neither the lifetime nor the attack delay runs, so the fighter loses nothing
    // by it.
    if (cast_.GetCombat().field.IsPaused() || figure_.GetActivity() == Activity::WarpOut) return;
    secondsRemaining_ -= dt;
    if (secondsRemaining_ < 0) return Dismiss();
    statsElapsed_ += dt;
    // A bonus that the caster gains during the fight takes effect after at most about a second,
    // because the copied stats are refreshed at that interval.
    if (statsElapsed_ >= 1) UpdateStats();
    if (reloadTimer_.Step(dt)) ShootNext();
    if (figure_.GetActivity() == Activity::Idle || figure_.GetActivity() == Activity::Move) Think(dt);
    anchor_.position = position_.XY();
}

void SummonedFighter::Think(float dt) {
    attackDelayElapsed_ += dt;
    const Activity previous = figure_.GetActivity();
    searchElapsed_ += dt;
    // Searching ten times a second is enough, and between two searches the fighter walks to the
    // destination found last.
    if (searchElapsed_ >= SearchInterval) FindTarget();
    // If the search has changed the activity, this step is over. A fighter that has just begun to
    // attack must not move as well.
    if (!target_ || figure_.GetActivity() != previous) return;
    if (figure_.GetActivity() == Activity::Move) motion_.StepTowards(destination_.XY(), speed_ * dt);
    if (Targeting::Distance(position_, destination_) <= range_ && hit_.attack.Sign() != 0) Attack();
}

// Fighters who heal walk to their caster instead of an enemy.
void SummonedFighter::FindTarget() {
    searchElapsed_ = 0;
    const Targeting& targeting = cast_.GetCombat().targeting;
    const Side side = cast_.GetSide();
    target_ = Settings().attack == Kind::Farthest ? targeting.Farthest(side, position_)
                                                  : targeting.Nearest(side, position_);
    // Without an enemy even a healer idles, so it heals only while there is somebody to fight.
    if (!target_ || cast_.GetCombat().field.IsPaused()) return figure_.SetActivity(Activity::Idle);
    destination_ = Settings().attack == Kind::Heal ? cast_.Caster().Position() : target_->Position();
    figure_.FaceTowards(destination_.x - position_.x);
    if (Targeting::Distance(position_, destination_) <= range_)
        Attack();
    else
        figure_.SetActivity(Activity::Move);
}

void SummonedFighter::Attack() {
    // The elapsed time is reset only when an attack really starts, so waiting here doesn't
    // lengthen the delay.
    if (attackDelayElapsed_ < attackDelay_) return figure_.SetActivity(Activity::Idle);
    attackDelayElapsed_ = 0;
    figure_.StartActivity(Activity::Attack);
}

void SummonedFighter::HandleClipEvent(ClipEvent event) {
    if (event == ClipEvent::AttackLands) DealAttackDamage();
    // The delay has been counting from 0 since the attack began and stood still during the clip,
    // so this search normally leads to idling or walking.
    if (event == ClipEvent::AttackEnds) FindTarget();
    if (event == ClipEvent::WarpedOut) Remove();
    if (event != ClipEvent::WarpedIn) return;
    // Set before FindTarget, which can start the first attack at once if an enemy is in range and
    // there is no delay.
    fighting_ = true;
    figure_.StartActivity(Activity::Idle);
    FindTarget();
}

void SummonedFighter::DealAttackDamage() {
    // The target may have been lost since the attack began, and DealHit reads its position without
    // a check.
    if (Settings().attack == Kind::None || !target_ || cast_.GetCombat().field.IsPaused()) return;
    Hero& caster = cast_.Caster();
    const SummonBonus &heroBonus = caster.Stats().summonBonus, &skillBonus = cast_.Power().summonBonus;
    // Even without a bonus, one attack in 101 draws the 0 that gives another hit.
    const int hits = 1 + heroBonus.extraHits + skillBonus.extraHits +
                     (GameRandom().IntInclusive(0, 100) <= heroBonus.extraHitPercent ? 1 : 0);
    if (Settings().attack == Kind::Shots) {
        // Assigned and not added, so shots left from the previous attack are replaced. Three hits
        // are fired at 0, 0.4 and 0.8 seconds.
        pendingShots_ = hits;
        ShootNext();
    } else {
        // Stops as soon as the fighter is dismissed or removed, which a hit may bring about.
        for (int i = 0; i < hits && fighting_; ++i) DealHit();
    }
    if (skillBonus.heals) cast_.GetCombat().targets.OnSide(cast_.GetSide()).Heal(hit_.attack);
    cast_.timeline.Start(Settings().landed, repetition_);
}

void SummonedFighter::DealHit() {
    const SummonSettings& settings = Settings();
    const TargetSelector& targets = cast_.GetCombat().targets;
    const Side side = cast_.GetSide();
    if (settings.attack == Kind::Heal) {
        // For a healer the skill's value is the share to heal, cut to a whole number, and hit_
        // isn't used.
        cast_.Caster().HealByRate(int(cast_.Power().value));
        if (cast_.Power().summonBonus.cures) cast_.Caster().Cure();
    } else if (settings.attack == Kind::Nearest || settings.attack == Kind::Farthest) {
        targets.EnemiesOf(side, target_).ApplyHit(hit_, cast_.CameraShake());
    } else {
        const bool several = settings.attack == Kind::Several;
        const Vec3 center = settings.attack == Kind::Around ? position_ : target_->Position();
        // Only Several limits the hits to settings.targets, and the other area attacks pass
        // SlotCount as their limit.
        const int hitCount = targets.EnemiesOf(side, Battlefield::Box(center.XY(), settings.size))
                                 .Limit(several ? settings.targets : Battlefield::SlotCount)
                                 .ApplyHit(hit_);
        // Outside duels, the hits of a Several attack are also reported to the meter as basic
        // attacks, with the number of enemies that were hit.
        if (several && !cast_.GetCombat().field.rules.duel)
            cast_.GetCombat().meter.CountBasicAttacks(hit_.attack, hitCount);
    }
}

void SummonedFighter::ShootNext() {
    if (pendingShots_ <= 0) return;
    // The shot is used up even if there is no target now, so a lost target doesn't save shots for
    // the next one.
    --pendingShots_;
    reloadTimer_.Start(ReloadSeconds);
    if (target_)
        cast_.Shoot({.position = position_.XY(), .target = target_, .hit = hit_, .appliesDebuffs = false},
                    repetition_);
}

void SummonedFighter::Dismiss() {
    if (!IsOnField() || figure_.GetActivity() == Activity::WarpOut) return;
    // Cleared at the start of the warp-out, so the fighter stops counting as fighting while its
    // picture is still visible.
    fighting_ = false;
    figure_.StartActivity(Activity::WarpOut);
}

void SummonedFighter::Remove() {
    fighting_ = false;
    // Ends IsOnField and marks the anchor as ended for steps that still refer to it.
    anchor_.ended = true;
    body_.SetActive(false);
}

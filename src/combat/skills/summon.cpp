/*
 * Controls a fighter that a cast puts on the field, from its arrival until it disappears. Appear
 * resets the object and starts the warp-in, and the clip event at its end sets fighting_ and
 * starts the first search. From then on Step counts down the remaining time and lets Think walk
 * and attack, but the effect of an attack comes only when the clip reports that the blow lands.
 * Dismiss starts the warp-out, whose last event calls Remove.
 */
#include "combat/skills/summon.h"

#include "combat/combat.h"
#include "combat/directions.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "engine/base/random.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/screen_file.h"

namespace {

using Damage::Part;
using Damage::Rate;
using Kind = SummonPlan::Attack;

constexpr float SearchSeconds = 0.1f, ReloadSeconds = 0.4f;

// The rate is a change relative to Rate: half of Rate turns 10 into 15, and minus half of Rate
// turns it into 5.
float Raised(float value, int rate) {
    return value * float(Rate + rate) / Rate;
}

}  // namespace

Summon::Summon(Cast& cast, Object& parent) : cast_(cast), body_(*ScreenFile::Make("FieldSummon", &parent)) {
    for (const std::string& figure : Plan().figures) figures_.push_back(SkeletonData::Load(figure));
    figure_.Attach(body_, *body_.Child("figure")->Get<SkeletonView>(),
                   *body_.Child("shadow")->Get<SpriteView>());
    // The callback holds this, and beat_ later points to anchor_, so the object must stay at its
    // address. Its copy constructor is deleted for the same reason.
    figure_.onEvent = [this](ClipEvent event) { Hear(event); };
    figure_.attackSpeed = Plan().attackSpeed;
    motion_.Attach(body_, position_, cast.Fight().field.area);
}

const SummonPlan& Summon::Plan() const {
    return cast_.File().summons;
}

void Summon::Appear(const SkillBeat& repetition) {
    const Vec2 direction = AnyDirection(Dice());
    motion_.MoveTo(cast_.Here().ground + direction * float(Dice().IntInclusive(1, 4)));
    motion_.StepTowards(position_.XY(), 0);  // Moves it into the field.
    // Set after both moves, because the anchor copies the position. The new value also replaces
    // the gone flag, which puts the summon back on the field.
    anchor_ = {.ground = position_.XY()};
    beat_ = {&anchor_, repetition.number, repetition.count};
    target_ = nullptr;
    fighting_ = false;
    rested_ = sinceSearch_ = 0;
    shotsDue_ = 0;
    left_ = Raised(Plan().seconds, cast_.Caster().Stats().summons.time + cast_.Power().summons.time);
    Reckon();

    body_.SetActive(true);
    // A stage beyond the last figure wears the last one: with three figures, stage 5 uses index 2.
    figure_.Wear(figures_[std::min(cast_.Power().stage, figures_.size() - 1)]);
    figure_.Face(cast_.FacesRight());
    figure_.Appear(0);
    figure_.Begin(Activity::WarpIn);
    cast_.timeline.Start(Plan().steps, beat_);
}

void Summon::Reckon() {
    const SummonPlan& plan = Plan();
    const SkillPower& power = cast_.Power();
    const FighterStats& caster = cast_.Caster().Stats();
    const SummonBonus &heroBonus = caster.summons, &skillBonus = power.summons;
    sinceReckoning_ = 0;
    // Haste is subtracted, so it shortens the rest. If the two bonuses add up to Rate, the rest is
    // 0 and Attack never has to wait.
    rest_ = Raised(plan.rest, -heroBonus.haste - skillBonus.haste);
    speed_ = Raised(plan.speed, heroBonus.moveSpeed + skillBonus.moveSpeed);
    range_ = Raised(plan.range, heroBonus.range + skillBonus.range);

    const BigInt attack =
        Part(Part(caster.summonAttack, power.value), Rate + heroBonus.attack + skillBonus.attack);
    // Unlike the attack bonuses, the damage bonuses are used without adding Rate, so their sum has
    // to contain the full rate itself.
    hit_.attack = Part(Part(attack, heroBonus.damage + skillBonus.damage), Rate + cast_.Strength());
    hit_.pierce = caster.pierce + heroBonus.pierce + skillBonus.pierce;
    hit_.criticalRate = power.allCritical ? Rate
                                          : caster.criticalRate + heroBonus.criticalRate +
                                                skillBonus.criticalRate + plan.criticalRate;
    // Only the caster's critical damage above Rate is multiplied by the shares. A caster at twice
    // Rate with shares of 2 gives (2 - 1) * 2 + 1 = 3 times Rate before the other bonuses.
    hit_.criticalDamage =
        (caster.criticalDamage - Rate) * float(skillBonus.criticalShare + plan.criticalShare) +
        float(Rate + heroBonus.criticalDamage + skillBonus.criticalDamage + plan.criticalDamage);
    hit_.skill = power.skill;
}

void Summon::Step(float dt) {
    // The figure advances even when the rest of the step is skipped, so its clip goes on during a
    // pause and a warp-out can finish.
    figure_.Step(dt);
    if (cast_.Fight().field.Paused() || figure_.Doing() == Activity::WarpOut) return;
    left_ -= dt;
    if (left_ < 0) return Dismiss();
    sinceReckoning_ += dt;
    if (sinceReckoning_ >= 1) Reckon();
    // Shots still due are fired whatever the figure is doing, also while it walks. Once it warps
    // out, the timer stands still and the rest are dropped.
    if (reloading_.Step(dt)) ShootNext();
    if (figure_.Doing() == Activity::Idle || figure_.Doing() == Activity::Move) Think(dt);
    anchor_.ground = position_.XY();
}

void Summon::Think(float dt) {
    // Think runs only while the figure idles or moves, so the time of the attack clip doesn't
    // count as rest.
    rested_ += dt;
    const Activity previous = figure_.Doing();
    sinceSearch_ += dt;
    if (sinceSearch_ >= SearchSeconds) Search();
    // Search may have started an attack or switched between idling and moving. Movement then waits
    // for the next step.
    if (!target_ || figure_.Doing() != previous) return;
    if (figure_.Doing() == Activity::Move) motion_.StepTowards(goal_.XY(), speed_ * dt);
    if (Targeting::Distance(position_, goal_) <= range_ && hit_.attack.Sign() != 0) Attack();
}

// A fighter who heals stays with its own hero, as long as there are enemies.
void Summon::Search() {
    sinceSearch_ = 0;
    const Targeting& targets = cast_.Fight().targets;
    const Side side = cast_.GetSide();
    target_ = Plan().attack == Kind::Farthest ? targets.Farthest(side, position_)
                                              : targets.Nearest(side, position_);
    if (!target_ || cast_.Fight().field.Paused()) return figure_.Do(Activity::Idle);
    goal_ = Plan().attack == Kind::Heal ? cast_.Caster().Position() : target_->Position();
    figure_.FaceTowards(goal_.x - position_.x);
    if (Targeting::Distance(position_, goal_) <= range_)
        Attack();
    else
        figure_.Do(Activity::Move);
}

void Summon::Attack() {
    // A summon in range that hasn't rested enough stands still, and Think tries again on later
    // steps.
    if (rested_ < rest_) return figure_.Do(Activity::Idle);
    rested_ = 0;
    figure_.Begin(Activity::Attack);
}

void Summon::Hear(ClipEvent event) {
    if (event == ClipEvent::BlowLands) LandBlow();
    if (event == ClipEvent::AttackEnds) Search();
    if (event == ClipEvent::WarpedOut) Remove();
    if (event != ClipEvent::WarpedIn) return;
    fighting_ = true;
    figure_.Begin(Activity::Idle);
    Search();
}

void Summon::LandBlow() {
    if (Plan().attack == Kind::None || !target_ || cast_.Fight().field.Paused()) return;
    Hero& caster = cast_.Caster();
    const SummonBonus &heroBonus = caster.Stats().summons, &skillBonus = cast_.Power().summons;
    // An extraHitPercent of 20 accepts the 21 draws from 0 to 20 out of 101.
    const int hits = 1 + heroBonus.extraHits + skillBonus.extraHits +
                     (Dice().IntInclusive(0, 100) <= heroBonus.extraHitPercent ? 1 : 0);
    if (Plan().attack == Kind::Shots) {
        shotsDue_ = hits;
        ShootNext();
    } else {
        // A strike can have consequences that end this summon, so fighting_ is checked before each
        // further hit.
        for (int i = 0; i < hits && fighting_; ++i) Deal();
    }
    // This healing and the landed steps happen once for each blow, however many hits it has.
    if (skillBonus.heals) cast_.Fight().dispatch.Of(cast_.GetSide()).Heal(hit_.attack);
    cast_.timeline.Start(Plan().landed, beat_);
}

void Summon::Deal() {
    const SummonPlan& plan = Plan();
    const Dispatch& dispatch = cast_.Fight().dispatch;
    const Side side = cast_.GetSide();
    if (plan.attack == Kind::Heal) {
        cast_.Caster().HealShare(int(cast_.Power().value));
        if (cast_.Power().summons.cures) cast_.Caster().Cure();
    } else if (plan.attack == Kind::Nearest || plan.attack == Kind::Farthest) {
        dispatch.Against(side, target_).Strike(hit_, cast_.Shake());
    } else {
        // LandBlow has made sure that target_ isn't null. The box lies around the summon itself
        // for Around and around the target otherwise.
        const Vec3 middle = plan.attack == Kind::Around ? position_ : target_->Position();
        dispatch.Against(side, Battlefield::Box(middle.XY(), plan.size))
            .AtMost(plan.attack == Kind::Several ? plan.targets : Battlefield::Places)
            .Strike(hit_);
    }
}

void Summon::ShootNext() {
    // The timer is started after the last shot too and isn't reset by Appear, so it can run out
    // with nothing left to fire.
    if (shotsDue_ <= 0) return;
    --shotsDue_;
    reloading_.Start(ReloadSeconds);
    if (target_) cast_.Shoot({position_.XY(), target_, hit_, false}, beat_);
}

void Summon::Dismiss() {
    // Without this check, a second call would restart a warp-out that is already playing.
    if (!OnField() || figure_.Doing() == Activity::WarpOut) return;
    fighting_ = false;
    figure_.Begin(Activity::WarpOut);
}

void Summon::Remove() {
    fighting_ = false;
    anchor_.gone = true;
    body_.SetActive(false);
}

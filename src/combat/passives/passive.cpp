/*
 * Runs the effects of one passive skill for its hero. The constructor keeps the supported rows and
 * files them by event, so that HandleEvent visits only the rows concerned and treats each by its
 * form; Advance moves timed rows on between events. Bonuses stay in each row's progress.value
 * until CurrentBonus sums them, whereas heals, shields and strikes go straight to the hero. After
 * rows have changed, UpdateMultiplierAndGauge derives the permanent multiplier and the gauge's
 * active flag from them anew.
 */
#include "combat/passives/passive.h"

#include <algorithm>

#include "combat/fighters/hero.h"
#include "data/records/goods.h"
#include "store/derived/stat_totals.h"
#include "store/families/skills.h"

using PassiveRules::Form;
using Effect = ePassiveEffect;
using Trigger = ePassiveType;

namespace {

constexpr int LoopSeconds = 60;  // A repeating effect restarts only within this time after its first start.
// The strikes of a passive skill are delayed in turn by 0, 1, 2 … times this many seconds, so that those
// of the same attack don't come at once.
constexpr float StrikeInterval = 0.6f;

// Rows without a trigger fall to the default, so they do nothing until the Start event is handled.
PassiveEvent EventOf(Trigger trigger) {
    switch (trigger) {
        case Trigger::NormalAtkCount: return PassiveEvent::BasicAttack;
        case Trigger::UseSkillCount:
        case Trigger::UseSkillCntMore:
        case Trigger::UseSkillCntLess: return PassiveEvent::SkillCast;
        case Trigger::HitCount: return PassiveEvent::Hit;
        case Trigger::HpLess: return PassiveEvent::HealthChange;
        case Trigger::enableShield: return PassiveEvent::ShieldChange;
        case Trigger::enableSummon: return PassiveEvent::SummonChange;
        case Trigger::TimeMore: return PassiveEvent::Second;
        default: return PassiveEvent::Start;
    }
}

}  // namespace

// An id below 1 gives the empty skill with id -1. A skill that isn't owned keeps level 0 and
// doesn't get the bonus levels.
PassiveSkill PassiveSkill::OfPlayer(int id) {
    if (id < 1) return {};
    const cSkill* owned = DataHandler::GetSkillState(GoodsType::PassiveSkill, id);
    if (!owned) return {id};
    return {id, owned->level + int(StatTotals::Instance.TotalInt(eEffectType::PassiveLvInc)),
            owned->awakenLevel};
}

Passive::Passive(Hero& hero, const PassiveSkill& skill) : hero_(hero), skill_(skill) {
    const dSkillPassive* skillRow = DataHandler::GetSkillPassive(skill.id);
    // Without a table row the object has no rows, and its events and bonuses come to nothing.
    if (!skillRow) return;
    for (const PassiveEffect& rule : PassiveRules::ActiveRows(*skillRow, skill.awakening)) {
        const Form form = PassiveRules::FormOf(rule);
        if (form == Form::Unsupported) continue;
        strikeRowCount_ += form == Form::Strike;
        // The size before the push is the index that the row is about to get, so this must come
        // first. Indices stay valid when rows_ grows, unlike pointers.
        rowsByEvent_[size_t(EventOf(rule.passiveType))].push_back(rows_.size());
        rows_.push_back({rule, form, PassiveRules::StatsOf(rule.passiveEffect)});
    }
    Reset();
}

// Permanent rows also drop to 0 here and get their bonus back only with the next Start event.
void Passive::Reset() {
    for (Row& row : rows_) row.progress = {};
    multiplier_ = StartMultiplier();
    permanentMultiplier_ = 1;
    nextStrikeDelay_ = 0;
    gauge_ = {.activations = gauge_.activations};
}

// Takes the plain value without levels. If several rows qualify, the last one wins; if none does,
// the result is 1.
int Passive::StartMultiplier() const {
    int multiplier = 1;
    for (const Row& row : rows_)
        if (row.rule.passiveEffect == Effect::EffectMulti && row.rule.passiveType == Trigger::None)
            multiplier = row.rule.effectValue;
    return multiplier;
}

// The increase for each level begins at level 2, as in the skill's description.
int64_t Passive::Value(const PassiveEffect& rule, int multiplier) const {
    // With a value of 1000, an increase of 100 and level 5 this gives 1400, and a multiplier of 2
    // makes it 2800. Levels 0 and 1 both give the plain 1000.
    const int64_t value = rule.effectValue + int64_t{rule.effectValueInc} * std::max(skill_.level - 1, 0);
    return PassiveRules::IsMultipliable(rule) ? value * multiplier : value;
}

int64_t Passive::CurrentBonus(eEffectType type) const {
    int64_t sum = 0;
    for (const Row& row : rows_) {
        if (std::ranges::find(row.stats, type) == row.stats.end()) continue;
        // Permanent rows are set at Start, before a later multiplier is known, so theirs is
        // applied on reading. The other forms include any multiplier in the value when it is set.
        const bool isMultiplied =
            row.form == Form::Permanent && row.rule.duration < 0 && PassiveRules::IsMultipliable(row.rule);
        sum += isMultiplied ? row.progress.value * permanentMultiplier_ : row.progress.value;
    }
    return sum;
}

// Reads the rules and not the progress, so the result needs no events and contains no multiplier.
int64_t Passive::PermanentBonus(eEffectType type) const {
    int64_t sum = 0;
    for (const Row& row : rows_)
        if (row.form == Form::Permanent && std::ranges::find(row.stats, type) != row.stats.end())
            sum += Value(row.rule);
    return sum;
}

void Passive::HandleEvent(PassiveEvent event, const PassiveFacts& facts) {
    const std::vector<size_t>& rowIndices = rowsByEvent_[size_t(event)];
    for (const size_t rowIndex : rowIndices) {
        Row& row = rows_[rowIndex];
        switch (row.form) {
            case Form::Permanent: ActivatePermanent(row); break;
            case Form::Counted: CountTrigger(row); break;
            case Form::Conditional: CheckCondition(row, facts); break;
            case Form::Timed: CheckTimed(row, facts); break;
            case Form::Strike: CountStrike(row); break;
            case Form::Unsupported: break;
        }
    }
    if (!rowIndices.empty()) UpdateMultiplierAndGauge();
}

// Multiplier rows store their factor minus 1, so factors add up: 3 and 2 give 1 + 2 + 1 = 4.
// Counted rows don't light the gauge, because their bonus stays once it is gained.
void Passive::UpdateMultiplierAndGauge() {
    permanentMultiplier_ = 1;
    gauge_.active = false;
    for (const Row& row : rows_) {
        if (row.rule.passiveEffect == Effect::EffectMulti) permanentMultiplier_ += int(row.progress.value);
        gauge_.active |= row.form != Form::Counted && row.progress.value != 0;
    }
}

void Passive::ActivatePermanent(Row& row) {
    row.progress.value =
        row.rule.passiveEffect == Effect::EffectMulti ? row.rule.effectValue - 1 : Value(row.rule);
}

void Passive::CountTrigger(Row& row) {
    const PassiveEffect& rule = row.rule;
    const int triggersNeeded = rule.typeValue;
    int& count = row.progress.triggerCount;
    // With 10 triggers needed and a multiplier of 3 the count runs 3, 6, 9, 12: the fourth trigger
    // fires, and the surplus of 2 is dropped.
    count += multiplier_;  // A multiplier also speeds up the count.
    if (triggersNeeded == 1) {
        // The limit applies to the number that is shown, but not to the bonus, which grows with each trigger.
        gauge_.stack = count = std::min(count, rule.stackLimit);
    } else if (count < triggersNeeded) {
        gauge_.stack = count;
        return;
    } else {
        gauge_.stack = count = 0;
        ++gauge_.activations;
    }
    ++row.progress.activations;
    const int64_t value = Value(rule, multiplier_);
    // Adds to what earlier activations gave; only Reset takes it away. Effects without stats act
    // through the hero below instead.
    if (!row.stats.empty()) row.progress.value += value;
    if (rule.passiveEffect == Effect::AtkAdd) {
        const bool isRevenge = rule.passiveType == Trigger::HitCount;
        hero_.SetNextAttackExtra(int(value), isRevenge);
    }
    if (rule.passiveEffect == Effect::Heal) hero_.HealByRate(int(value));
}

void Passive::CheckCondition(Row& row, const PassiveFacts& facts) {
    const PassiveEffect& rule = row.rule;
    const bool isMet = PassiveRules::IsConditionMet(rule, facts);
    if (rule.passiveType == Trigger::UseSkillCntLess)
        gauge_.stack = isMet ? rule.typeValue - facts.skillsCast : 0;
    if (rule.passiveType == Trigger::enableSummon) gauge_.stack = facts.summons;
    if (rule.passiveEffect == Effect::EffectMulti) return CheckMultiplier(row, isMet);
    // Replaces the value, so the bonus ends as soon as the condition fails at one of the row's
    // events. A change of multiplier_ also reaches the row only then.
    row.progress.value = isMet ? Value(rule, multiplier_) : 0;
}

// Summoned fighters multiply the effects while they are there. A multiplier that begins after some time in
// the battle lasts until the battle ends, and also applies to permanent effects.
void Passive::CheckMultiplier(Row& row, bool isMet) {
    const int factor = std::max(int(Value(row.rule)), 1);
    if (row.rule.passiveType == Trigger::enableSummon) multiplier_ = isMet ? factor : 1;
    // The activation count lets a TimeMore multiplier begin just once until Reset, though its
    // condition stays met every second after.
    if (row.rule.passiveType != Trigger::TimeMore || !isMet || row.progress.activations > 0) return;
    ++row.progress.activations;
    ++gauge_.activations;
    multiplier_ = factor;
    row.progress.value = row.rule.effectValue - 1;
    hero_.effects.PlaySurge();
}

void Passive::CountStrike(Row& row) {
    ++row.progress.triggerCount;
    if (row.progress.triggerCount < row.rule.typeValue) return;
    row.progress.triggerCount = 0;
    ++gauge_.activations;
    hero_.LaunchStrike(row.rule.passiveEffect, row.rule.effectValue, skill_.awakening,
                       StrikeInterval * float(nextStrikeDelay_));
    // Three strike rows give delays of 0, 0.6 and 1.2 seconds, then 0 again. The divisor is at
    // least 1, since this row was counted in the constructor.
    nextStrikeDelay_ = (nextStrikeDelay_ + 1) % strikeRowCount_;
}

void Passive::CheckTimed(Row& row, const PassiveFacts& facts) {
    // Events start a timed row only once; any restart comes from StepPeriod.
    if (row.progress.activations > 0) return;
    const bool counts = PassiveRules::IsCounted(row.rule.passiveType);
    if (counts) ++row.progress.triggerCount;
    const bool isDue = counts ? row.progress.triggerCount >= row.rule.typeValue
                              : PassiveRules::IsConditionMet(row.rule, facts);
    if (isDue) BeginPeriod(row);
}

void Passive::BeginPeriod(Row& row) {
    const PassiveEffect& rule = row.rule;
    Progress& progress = row.progress;
    ++progress.activations;
    ++gauge_.activations;
    // With a duration of 5 and a cooldown of 20 the period lasts 20 seconds, but StepPeriod ends
    // the bonus after 5.
    progress.period.Start(float(std::max(rule.duration, rule.cooltime)));
    progress.active = true;
    progress.healCount = 0;
    // A row without a trigger uses the multiplier that needs none either, and a triggered one uses
    // none at all.
    progress.value = rule.passiveEffect == Effect::EffectMulti ? rule.effectValue - 1
                     : rule.passiveType == Trigger::None       ? Value(rule, StartMultiplier())
                                                               : Value(rule);
    gauge_.durationTimer.Start(float(rule.duration));
    if (rule.loop && rule.cooltime > 0) gauge_.cooldownTimer.Start(float(rule.cooltime));

    if (rule.passiveEffect == Effect::Shield) hero_.AddShield(float(rule.duration), int(progress.value));
    if (rule.passiveEffect == Effect::AtkSpd || rule.passiveEffect == Effect::MovSpd)
        hero_.effects.PlayHaste();
    // A step of no time brings the first heal now and not with the next Advance.
    StepPeriod(row, 0);
}

void Passive::StepPeriod(Row& row, float dt) {
    const PassiveEffect& rule = row.rule;
    Progress& progress = row.progress;
    const bool isOver = progress.period.Step(dt);
    // Heals at once, and then every second until the end.
    if (rule.passiveEffect == Effect::Heal && progress.active &&
        progress.period.Elapsed() >= float(progress.healCount)) {
        // Counts one heal per step at most. As the end is handled only afterwards, a duration of 3
        // with short steps heals at 0, 1, 2 and 3 seconds.
        ++progress.healCount;
        hero_.HealByRate(int(progress.value));
    }
    if (progress.period.Elapsed() >= float(rule.duration)) {
        progress.active = false;
        progress.value = 0;
    }
    // With a cooldown of 20, periods begin at 0, 20 and 40 seconds; after the third, 3 * 20 is no
    // longer below 60.
    if (isOver && rule.loop && progress.activations * rule.cooltime < LoopSeconds) BeginPeriod(row);
}

void Passive::Advance(float dt) {
    gauge_.durationTimer.Step(dt);
    gauge_.cooldownTimer.Step(dt);
    for (Row& row : rows_)
        if (row.progress.period.IsRunning()) StepPeriod(row, dt);
    // Needed because a period may just have ended, which takes its multiplier and the active flag
    // with it.
    UpdateMultiplierAndGauge();
}

// Only adds to what is there, so one PassiveVisuals can be passed through several skills in turn.
void Passive::AddVisuals(PassiveVisuals& visuals) const {
    for (const Row& row : rows_) {
        const Effect effect = row.rule.passiveEffect;
        visuals.cornered |= row.form == Form::Conditional && row.rule.passiveType == Trigger::HpLess &&
                            row.progress.value > 0;
        visuals.reckless |= effect == Effect::SkillDmg && row.progress.value < 0;
        if (row.form == Form::Counted && effect == Effect::NormalAtk)
            visuals.heat += row.progress.activations;
    }
}

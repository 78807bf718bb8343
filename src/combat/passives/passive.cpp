#include "combat/passives/passive.h"

#include <algorithm>

#include "combat/fighters/hero.h"
#include "data/records/goods.h"
#include "store/derived/stat_totals.h"
#include "store/families/skills.h"

using PassiveRules::Form;
using Does = ePassiveEffect;
using When = ePassiveType;

namespace {

constexpr int LoopSeconds = 60;
// Seconds between the strikes of one passive skill that begin with the same attack.
constexpr float StrikeGap = 0.6f;

PassiveTrigger TriggerOf(When type) {
    switch (type) {
        case When::NormalAtkCount: return PassiveTrigger::Blow;
        case When::UseSkillCount:
        case When::UseSkillCntMore:
        case When::UseSkillCntLess: return PassiveTrigger::Skill;
        case When::HitCount: return PassiveTrigger::Struck;
        case When::HpLess: return PassiveTrigger::Health;
        case When::enableShield: return PassiveTrigger::Shields;
        case When::enableSummon: return PassiveTrigger::Summons;
        case When::TimeMore: return PassiveTrigger::Second;
        default: return PassiveTrigger::Start;
    }
}

}  // namespace

PassiveSkill PassiveSkill::OfPlayer(int id) {
    if (id < 1) return {};
    const cSkill* owned = DataHandler::GetPlaySkill(GoodsType::PassiveSkill, id);
    if (!owned) return {id};
    return {id, owned->level + int(StatTotals::Instance.Rate(eEffectType::PassiveLvInc)), owned->awakenLevel};
}

Passive::Passive(Hero& hero, const PassiveSkill& skill) : hero_(hero), skill_(skill) {
    const dSkillPassive* table = DataHandler::GetSkillPassive(skill.id);
    if (!table) return;
    for (const PassiveEffect& rule : PassiveRules::RowsInForce(*table, skill.awakening)) {
        const Form form = PassiveRules::FormOf(rule);
        if (form == Form::Idle) continue;
        strikes_ += form == Form::Strike;
        listeners_[size_t(TriggerOf(rule.passiveType))].push_back(rows_.size());
        rows_.push_back({rule, form, PassiveRules::StatsOf(rule.passiveEffect)});
    }
    End();
}

void Passive::End() {
    for (Row& row : rows_) row.now = {};
    multiplier_ = StandingMultiplier();
    copies_ = 1;
    strikesFired_ = 0;
    gauge_ = {.firings = gauge_.firings};
}

int Passive::StandingMultiplier() const {
    int multiplier = 1;
    for (const Row& row : rows_)
        if (row.rule.passiveEffect == Does::EffectMulti && row.rule.passiveType == When::None)
            multiplier = row.rule.effectValue;
    return multiplier;
}

// At level 1 the row's own value counts, as in the skill's description.
int64_t Passive::Value(const PassiveEffect& rule, int multiplier) const {
    const int64_t value = rule.effectValue + int64_t{rule.effectValueInc} * std::max(skill_.level - 1, 0);
    return PassiveRules::Multipliable(rule) ? value * multiplier : value;
}

int64_t Passive::Stat(eEffectType type) const {
    int64_t sum = 0;
    for (const Row& row : rows_) {
        if (std::ranges::find(row.stats, type) == row.stats.end()) continue;
        const bool multipliedByCopies =
            row.form == Form::Permanent && row.rule.duration < 0 && PassiveRules::Multipliable(row.rule);
        sum += multipliedByCopies ? row.now.value * copies_ : row.now.value;
    }
    return sum;
}

int64_t Passive::Standing(eEffectType type) const {
    int64_t sum = 0;
    for (const Row& row : rows_)
        if (row.form == Form::Permanent && std::ranges::find(row.stats, type) != row.stats.end())
            sum += Value(row.rule);
    return sum;
}

void Passive::Hear(PassiveTrigger trigger, const PassiveFacts& facts) {
    const std::vector<size_t>& rowIndices = listeners_[size_t(trigger)];
    for (const size_t rowIndex : rowIndices) {
        Row& row = rows_[rowIndex];
        switch (row.form) {
            case Form::Permanent: Begin(row); break;
            case Form::Counted: Count(row); break;
            case Form::Conditional: Check(row, facts); break;
            case Form::Timed: Arm(row, facts); break;
            case Form::Strike: Strike(row); break;
            case Form::Idle: break;
        }
    }
    if (!rowIndices.empty()) Changed();
}

void Passive::Changed() {
    copies_ = 1;
    gauge_.atWork = false;
    for (const Row& row : rows_) {
        if (row.rule.passiveEffect == Does::EffectMulti) copies_ += int(row.now.value);
        gauge_.atWork |= row.form != Form::Counted && row.now.value != 0;
    }
}

void Passive::Begin(Row& row) {
    row.now.value = row.rule.passiveEffect == Does::EffectMulti ? row.rule.effectValue - 1 : Value(row.rule);
}

void Passive::Count(Row& row) {
    const PassiveEffect& rule = row.rule;
    int& count = row.now.count;
    count += multiplier_;
    if (rule.typeValue == 1) {
        // The limit only applies to the number that is shown.
        gauge_.stack = count = std::min(count, rule.stackLimit);
    } else if (count < rule.typeValue) {
        gauge_.stack = count;
        return;
    } else {
        gauge_.stack = count = 0;
        ++gauge_.firings;
    }
    ++row.now.firings;
    const int64_t value = Value(rule, multiplier_);
    if (!row.stats.empty()) row.now.value += value;
    if (rule.passiveEffect == Does::AtkAdd)
        hero_.AddToNextBlow(int(value), rule.passiveType == When::HitCount);
    if (rule.passiveEffect == Does::Heal) hero_.HealShare(int(value));
}

void Passive::Check(Row& row, const PassiveFacts& facts) {
    const PassiveEffect& rule = row.rule;
    const bool isMet = PassiveRules::Holds(rule, facts);
    if (rule.passiveType == When::UseSkillCntLess)
        gauge_.stack = isMet ? rule.typeValue - facts.skillsCast : 0;
    if (rule.passiveType == When::enableSummon) gauge_.stack = facts.summons;
    if (rule.passiveEffect == Does::EffectMulti) return CheckMultiplier(row, isMet);
    row.now.value = isMet ? Value(rule, multiplier_) : 0;
}

// Summoned fighters multiply the effects while they are there. Time multiplies them until the end of the
// battle, including permanent ones.
void Passive::CheckMultiplier(Row& row, bool isMet) {
    const int factor = std::max(int(Value(row.rule)), 1);
    if (row.rule.passiveType == When::enableSummon) multiplier_ = isMet ? factor : 1;
    if (row.rule.passiveType != When::TimeMore || !isMet || row.now.firings > 0) return;
    ++row.now.firings;
    ++gauge_.firings;
    multiplier_ = factor;
    row.now.value = row.rule.effectValue - 1;
    hero_.effects.Surge();
}

void Passive::Strike(Row& row) {
    ++row.now.count;
    if (row.now.count < row.rule.typeValue) return;
    row.now.count = 0;
    ++gauge_.firings;
    hero_.Unleash(row.rule.passiveEffect, row.rule.effectValue, skill_.awakening,
                  StrikeGap * float(strikesFired_));
    strikesFired_ = (strikesFired_ + 1) % strikes_;
}

void Passive::Arm(Row& row, const PassiveFacts& facts) {
    if (row.now.firings > 0) return;
    const bool counts = PassiveRules::Counts(row.rule.passiveType);
    if (counts) ++row.now.count;
    const bool isDue = counts ? row.now.count >= row.rule.typeValue : PassiveRules::Holds(row.rule, facts);
    if (isDue) BeginPeriod(row);
}

void Passive::BeginPeriod(Row& row) {
    const PassiveEffect& rule = row.rule;
    Progress& progress = row.now;
    ++progress.firings;
    ++gauge_.firings;
    progress.period.Start(float(std::max(rule.duration, rule.cooltime)));
    progress.lasts = true;
    progress.heals = 0;
    progress.value = rule.passiveEffect == Does::EffectMulti ? rule.effectValue - 1
                     : rule.passiveType == When::None        ? Value(rule, StandingMultiplier())
                                                             : Value(rule);
    gauge_.lasting.Start(float(rule.duration));
    if (rule.loop && rule.cooltime > 0) gauge_.cooling.Start(float(rule.cooltime));

    if (rule.passiveEffect == Does::Shield) hero_.Shield(float(rule.duration), int(progress.value));
    if (rule.passiveEffect == Does::AtkSpd || rule.passiveEffect == Does::MovSpd) hero_.effects.Haste();
    StepPeriod(row, 0);
}

void Passive::StepPeriod(Row& row, float dt) {
    const PassiveEffect& rule = row.rule;
    Progress& progress = row.now;
    const bool isOver = progress.period.Step(dt);
    // Heals at once, and then every second until the end.
    if (rule.passiveEffect == Does::Heal && progress.lasts &&
        progress.period.Past() >= float(progress.heals)) {
        ++progress.heals;
        hero_.HealShare(int(progress.value));
    }
    if (progress.period.Past() >= float(rule.duration)) {
        progress.lasts = false;
        progress.value = 0;
    }
    if (isOver && rule.loop && progress.firings * rule.cooltime < LoopSeconds) BeginPeriod(row);
}

void Passive::PassTime(float dt) {
    gauge_.lasting.Step(dt);
    gauge_.cooling.Step(dt);
    for (Row& row : rows_)
        if (row.now.period.Running()) StepPeriod(row, dt);
    Changed();
}

void Passive::AddSigns(PassiveSigns& signs) const {
    for (const Row& row : rows_) {
        const Does effect = row.rule.passiveEffect;
        signs.cornered |=
            row.form == Form::Conditional && row.rule.passiveType == When::HpLess && row.now.value > 0;
        signs.reckless |= effect == Does::SkillDmg && row.now.value < 0;
        if (row.form == Form::Counted && effect == Does::NormalAtk) signs.heat += row.now.firings;
    }
}

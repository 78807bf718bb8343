#include "combat/combat.h"

#include "combat/fighters/hero.h"
#include "engine/scene/world.h"

namespace {

// Returns true if an interval is over, and subtracts it. A long frame is caught up over the following ones,
// one interval a frame.
bool ConsumeInterval(float& elapsed, float interval) {
    if (elapsed < interval) return false;
    elapsed -= interval;
    return true;
}

}  // namespace

Combat::Combat(BattleHost& host, const CombatScene& scene)
    : host(host),
      hero(scene.hero),
      opponent(scene.opponent),
      sounds(scene.strikes),
      shade(scene.shade),
      strikes(*this, scene.strikes),
      skills(*this, *scene.strikes.AddChild("skills")) {
    hero.Join(*this, Side::Friendly);
    opponent.Join(*this, Side::Enemy);
    skills.LoadPreset();
}

void Combat::SetRules(const BattleRules& rules) {
    const BattleRules previous = std::exchange(field.rules, rules);
    field.night = {};
    hero.ClearNightBonuses();
    skills.OnRulesChanged(previous);
}

void Combat::Step(float dt) {
    for (int i = field.shown.Next(0); i >= 0; i = field.shown.Next(i + 1))
        field.fighters[size_t(i)]->Step(dt, Time::RealDelta());
    for (int i = field.shown.Next(0); i >= 0; i = field.shown.Next(i + 1))
        field.fighters[size_t(i)]->StepMotion(dt);
    for (Hero* each : {&hero, &opponent}) each->companions.Step(dt);
    skills.Step(dt);
    shade.Step(dt);
    numbers.Step(dt);
}

void Combat::AdvanceClocks(float dt) {
    secondElapsed_ += dt;
    const bool secondIsOver = ConsumeInterval(secondElapsed_, 1);
    for (Hero* each : {&hero, &opponent}) {
        if (each == &opponent && !field.rules.duel) continue;
        each->passives.Advance(dt);
        if (!secondIsOver) continue;
        each->passives.Notify(PassiveEvent::Second);
        // Nothing reports when a summoned fighter leaves, so passive skills count them every second.
        each->passives.Notify(PassiveEvent::SummonChange);
    }
    tickElapsed_ += dt;
    if (ConsumeInterval(tickElapsed_, SkillSlots::TickSeconds)) skills.Tick();
}

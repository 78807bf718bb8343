#include "combat/combat.h"

#include "combat/fighters/hero.h"
#include "engine/scene/world.h"

namespace {

// A long frame is caught up over the following ones, one step a frame.
bool Due(float& past, float length) {
    if (past < length) return false;
    past -= length;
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
    const BattleRules before = std::exchange(field.rules, rules);
    field.night = {};
    hero.ClearNightBonuses();
    skills.RulesChanged(before);
}

void Combat::Step(float dt) {
    for (int i = field.shown.Next(0); i >= 0; i = field.shown.Next(i + 1))
        field.fighters[size_t(i)]->Step(dt, Time::Unscaled());
    for (int i = field.shown.Next(0); i >= 0; i = field.shown.Next(i + 1))
        field.fighters[size_t(i)]->StepMotion(dt);
    for (Hero* one : {&hero, &opponent}) one->retinue.Step(dt);
    skills.Step(dt);
    shade.Step(dt);
    numbers.heroFeet = hero.Position().XY();
    numbers.Step(dt);
}

void Combat::PassTime(float dt) {
    const bool second = Due(second_ += dt, 1);
    for (Hero* one : {&hero, &opponent}) {
        if (one == &opponent && !field.rules.duel) continue;
        one->passives.PassTime(dt);
        if (!second) continue;
        one->passives.Trigger(PassiveTrigger::Second);
        one->passives.Trigger(PassiveTrigger::Summons);
    }
    if (Due(tenth_ += dt, SkillSlots::Tick)) skills.Tick();
}

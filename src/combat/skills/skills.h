#pragma once

#include <memory>

#include "combat/battle_rules.h"
#include "combat/rank.h"
#include "combat/skills/skill_slots.h"

struct Combat;
struct dPvpSpec;
class Fighter;
class Hero;

// The active skills of a fight: which ones each hero has at hand, when they are used, and their casting.
class Skills {
public:
    static constexpr size_t PresetSlots = 4, NightSlots = 6;

    explicit Skills(Combat& combat);

    // What the heroes have at hand.
    void LoadPreset();  // the set in use: its skills cool down first, its passive ones wait
    void LoadOpponent(const dPvpSpec& opponent);
    void Pick(int kind, int id);  // in a night's run; a kind is its goods type. Without room it is dropped
    void ReadyAll();              // the player's
    SkillSlots& Night() { return night_; }
    SkillSlots& SlotsOf(Side side);  // those in use

    // What the player does.
    bool Tap(size_t slot);  // false for an empty one
    void ToggleAutomatic();
    bool Automatic() const { return automatic_; }

    // What ends them.
    void StopAll();
    void DismissSummons();

    // For the heroes.
    float RangeOf(Side side, int id) const;
    bool Wanted(Side side, int id) const;            // by the player, or because skills are automatic
    bool Cast(Hero& hero, int id, Fighter& target);  // false: it isn't ready
    bool Summons(int id) const;
    int SummonCount(Side side) const;
    void HeroEnters(Side side);

    // For Combat.
    void Tick();
    void RulesChanged(const BattleRules& before);

private:
    void Offer(Side side);

    Combat& combat_;
    SkillSlots preset_{PresetSlots}, opponent_{PresetSlots}, night_{NightSlots};
    bool chosenAutomatic_;  // for the stages; other battles begin with it
    bool automatic_;
    int tapped_ = -1;  // last
};

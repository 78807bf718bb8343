#pragma once

#include <array>
#include <vector>

#include "combat/passives/passive_rules.h"
#include "engine/base/timer.h"

class Hero;

// The events that a hero reports to its passive skills.
enum class PassiveTrigger {
    Start,  // Passive skills begin to work, once a battle.
    Blow,   // A basic attack is about to hit.
    Skill,
    Struck,  // The hero was hit.
    Health,
    Shields,
    Summons,
    Second,  // Another second of the battle is over.
    Count
};

// A passive skill with its owner's level and awakening.
struct PassiveSkill {
    int id = -1;    // 0 or less means none.
    int level = 0;  // Includes the bonus to the levels of all passive skills.
    int awakening = 0;

    static PassiveSkill OfPlayer(int id);
    bool operator==(const PassiveSkill&) const = default;
};

// What a slot on the screen shows of its passive skill.
struct PassiveGauge {
    Timer lasting, cooling;
    int stack = 0;
    int firings = 0;  // Increases each time the skill takes effect.
    bool atWork = false;
};

// How the active effects of passive skills change a hero's looks.
struct PassiveSigns {
    bool cornered = false;  // He is stronger because he is wounded.
    bool reckless = false;  // He has lost skill damage for stronger basic attacks.
    int heat = 0;           // The number of times that his basic attacks became stronger.
};

// A passive skill in one of a hero's slots. Each of its rows has its own counters and its own current bonus.
class Passive {
public:
    Passive(Hero& hero, const PassiveSkill& skill);

    void Hear(PassiveTrigger trigger, const PassiveFacts& facts);
    void PassTime(float dt);
    void End();  // Removes all bonuses and counters.

    const PassiveSkill& Skill() const { return skill_; }
    int64_t Stat(eEffectType type) const;      // Returns the bonus in the type's own unit.
    int64_t Standing(eEffectType type) const;  // Returns what applies during a whole battle.
    const PassiveGauge& Gauge() const { return gauge_; }
    void AddSigns(PassiveSigns& signs) const;

private:
    struct Progress {
        int64_t value = 0;  // The bonus to its stats; for a multiplier, the copies that it adds.
        int count = 0;
        int firings = 0;
        Timer period;  // The effect of a timed row and the cooldown after it.
        bool lasts = false;
        int heals = 0;  // Number of heals in this period.
    };
    struct Row {
        PassiveEffect rule;
        PassiveRules::Form form;
        std::span<const eEffectType> stats;
        Progress now;
    };

    void Begin(Row& row);
    void Count(Row& row);
    void Check(Row& row, const PassiveFacts& facts);
    void CheckMultiplier(Row& row, bool isMet);
    void Strike(Row& row);
    void Arm(Row& row, const PassiveFacts& facts);
    void BeginPeriod(Row& row);
    void StepPeriod(Row& row, float dt);
    void Changed();

    int64_t Value(const PassiveEffect& rule, int multiplier = 1) const;
    int StandingMultiplier() const;

    Hero& hero_;
    PassiveSkill skill_;
    std::vector<Row> rows_;
    std::array<std::vector<size_t>, size_t(PassiveTrigger::Count)> listeners_;  // Indices of rows.
    int multiplier_ = 1;  // Multiplies counted and conditional rows.
    int copies_ = 1;      // Multiplies permanent rows.
    int strikes_ = 0, strikesFired_ = 0;
    PassiveGauge gauge_;
};

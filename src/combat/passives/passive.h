#pragma once

#include <array>
#include <vector>

#include "combat/passives/passive_rules.h"
#include "engine/base/timer.h"

class Hero;

// The events that a hero reports to its passive skills.
enum class PassiveEvent {
    Start,        // The skill begins to work, in a new battle or after it was equipped.
    BasicAttack,  // A basic attack is about to hit. Only the player's hero reports it.
    SkillCast,
    Hit,  // The hero was hit.
    HealthChange,
    ShieldChange,
    SummonChange,
    Second,  // Another second of the battle is over.
    Count
};

// A passive skill, with the level and awakening that it has for its owner.
struct PassiveSkill {
    int id = -1;    // 0 or less means none.
    int level = 0;  // Includes the bonus to the levels of all passive skills.
    int awakening = 0;

    static PassiveSkill OfPlayer(int id);
    bool operator==(const PassiveSkill&) const = default;
};

// What a slot on the screen shows of its passive skill.
struct PassiveGauge {
    Timer durationTimer, cooldownTimer;
    // The number in the slot: counted triggers, casts until the effect ends, or summoned fighters.
    int stack = 0;
    // Counts strikes, timed effects, effects that need several triggers, and multipliers that begin after
    // some time in the battle.
    int activations = 0;
    bool active = false;
};

// How the active effects of passive skills change a hero's looks.
struct PassiveVisuals {
    bool cornered = false;  // He is stronger because he is wounded.
    bool reckless = false;  // He has lost skill damage for stronger basic attacks.
    int heat = 0;           // The number of times that his basic attacks became stronger.
};

// A passive skill in one of a hero's slots. Each of its effects is a row of the table, with its own counters
// and its own current bonus.
class Passive {
public:
    Passive(Hero& hero, const PassiveSkill& skill);

    void HandleEvent(PassiveEvent event, const PassiveFacts& facts);
    void Advance(float dt);
    void Reset();  // Removes all bonuses and counters, except the gauge's activations.

    const PassiveSkill& Skill() const { return skill_; }
    int64_t CurrentBonus(eEffectType type) const;    // Returns the bonus in the type's own unit.
    int64_t PermanentBonus(eEffectType type) const;  // Returns what applies during a whole battle.
    const PassiveGauge& Gauge() const { return gauge_; }
    void AddVisuals(PassiveVisuals& visuals) const;

private:
    struct Progress {
        // The bonus to the row's stats, or the rate of a heal or shield; for a multiplier, what it adds to
        // permanentMultiplier_.
        int64_t value = 0;
        int triggerCount = 0;
        int activations = 0;
        Timer period;  // The longer of a timed row's duration and cooldown, which begin together.
        bool active = false;
        int healCount = 0;  // Number of heals in this period.
    };
    struct Row {
        PassiveEffect rule;
        PassiveRules::Form form;
        std::span<const eEffectType> stats;
        Progress progress;
    };

    void ActivatePermanent(Row& row);
    void CountTrigger(Row& row);
    void CheckCondition(Row& row, const PassiveFacts& facts);
    void CheckMultiplier(Row& row, bool isMet);
    void CountStrike(Row& row);
    void CheckTimed(Row& row, const PassiveFacts& facts);
    void BeginPeriod(Row& row);
    void StepPeriod(Row& row, float dt);
    void UpdateMultiplierAndGauge();

    int64_t Value(const PassiveEffect& rule, int multiplier = 1) const;
    int StartMultiplier() const;  // Returns the multiplier that needs no trigger.

    Hero& hero_;
    PassiveSkill skill_;
    std::vector<Row> rows_;
    std::array<std::vector<size_t>, size_t(PassiveEvent::Count)> rowsByEvent_;  // Indices of rows.
    int multiplier_ = 1;           // Multiplies counted and conditional rows.
    int permanentMultiplier_ = 1;  // Multiplies permanent rows.
    int strikeRowCount_ = 0;
    int nextStrikeDelay_ = 0;  // 0 to strikeRowCount_ - 1, in units of StrikeInterval.
    PassiveGauge gauge_;
};

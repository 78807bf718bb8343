#pragma once

#include <array>
#include <vector>

#include "combat/passives/passive_rules.h"
#include "combat/timer.h"

class Hero;

// What a hero tells its passive skills.
enum class PassiveTrigger {
    Start,    // once a battle, when they may act
    Blow,     // a normal attack is about to land
    Skill,    // an active skill was cast
    Struck,   // it has been hit
    Health,   // its health has changed
    Shields,  // … its shields may have
    Summons,  // … its summoned fighters may have
    Second,   // of the battle has passed
    Count
};

// A passive skill as somebody has it.
struct PassiveSkill {
    int id = -1;    // below 1: none
    int level = 0;  // with the bonus to all passive levels
    int awakening = 0;

    static PassiveSkill OfPlayer(int id);
    bool operator==(const PassiveSkill&) const = default;
};

// What its slot on the screen shows of a passive skill.
struct PassiveGauge {
    Timer lasting, cooling;
    int stack = 0;
    int firings = 0;  // one more each time it goes off
    bool atWork = false;
};

// What one sees of passive skills on the hero for as long as it holds.
struct PassiveSigns {
    bool cornered = false;  // stronger for its wounds
    bool reckless = false;  // has given up its skills' strength for that of its blows
    int heat = 0;           // how often its blows have grown
};

// A passive skill in one of a hero's slots: its rows, each with what it has counted and what it gives now.
class Passive {
public:
    Passive(Hero& hero, const PassiveSkill& skill);

    void Hear(PassiveTrigger trigger, const PassiveFacts& facts);
    void PassTime(float dt);
    void End();  // it takes back all that it gave, and counts from the beginning

    const PassiveSkill& Skill() const { return skill_; }
    int64_t Stat(eEffectType type) const;      // what it adds now, in the type's own unit
    int64_t Standing(eEffectType type) const;  // what it adds throughout a battle, also before that begins
    const PassiveGauge& Gauge() const { return gauge_; }
    void AddSigns(PassiveSigns& signs) const;

private:
    struct Progress {
        int64_t value = 0;  // of its stats; of a multiplier, the copies that it adds
        int count = 0;
        int firings = 0;
        Timer period;  // of a timed row, with the rest behind it
        bool lasts = false;
        int heals = 0;  // given in this period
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
    void CheckMultiplier(Row& row, bool holds);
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
    std::array<std::vector<size_t>, size_t(PassiveTrigger::Count)> listeners_;  // rows, by what they hear
    int multiplier_ = 1;  // of counted and conditional rows
    int copies_ = 1;      // of permanent ones
    int strikes_ = 0, strikesFired_ = 0;
    PassiveGauge gauge_;
};

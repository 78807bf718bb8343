#pragma once

#include <vector>

#include "engine/base/big_int.h"

class HudParts;
class Image;
class Label;
class Slider;

// What a side battle counts of its blows; its result is made of it.
struct DamageRecord {
    BigInt biBattleDmg;       // of the player's side
    BigInt biBattleDmgBest;   // the best single blow
    BigInt biBattleDmgEnemy;  // that the player's side took

    void Add(bool bfriendly, const BigInt& damage) {  // who was struck
        (bfriendly ? biBattleDmgEnemy : biBattleDmg) += damage;
        if (!bfriendly && damage > biBattleDmgBest) biBattleDmgBest = damage;
    }
};

// A boss that can't die: its health goes on from step to step of a table, and beyond it with the last one.
class SteppedHp {
public:
    void Start(std::vector<BigInt> steps);
    bool Take(BigInt damage);  // true when it has come to another step

    int iBattleStep() const { return step_; }  // completed ones
    int iRealStep() const;                     // the row in use
    const BigInt& Left() const { return left_; }
    const BigInt& Whole() const { return steps_[size_t(iRealStep())]; }
    float Filled() const;

private:
    std::vector<BigInt> steps_{1};
    int step_ = 0;
    BigInt left_;
};

// It on the screen, in a colour for each step with the next one behind it.
class StepHpBar {
public:
    explicit StepHpBar(const HudParts& parts);
    void ShowStep(const SteppedHp& hp, const char* key);  // "guild_sosstep": "Step {0}"
    void ShowLeft(const SteppedHp& hp);
    void ShowNumbers(const SteppedHp& hp);  // what is left of the step …
    void ShowTotal(const BigInt& damage);   // … or all that was dealt
    void ShowTime(int seconds);

private:
    Slider* sldStepHp;
    Image *imgStepHpBack, *imgStepHpFront;
    Label *txtStepHpTime, *txtStepHpStep, *txtStepHpHp;
};

#pragma once

#include "engine/base/big_int.h"

class Label;
class Object;

// Where the damage of each skill is written down. It knows its rows; other skills are passed over.
class SkillMeter {
public:
    virtual ~SkillMeter() = default;
    virtual void AddDamage(int skill, const BigInt& dam, int seconds) = 0;
    virtual void SetTime(int seconds) = 0;
    virtual void ResetData() = 0;
};

// The developers' figures over the battle: how fast it is drawn, how long it has run, and what the hero
// deals. Players never see it, and it costs nothing before it is switched on.
class TestOverlay {
public:
    explicit TestOverlay(Object& layer) : layer_(layer) {}

    void SSetTestFunc(bool on);
    void UpdateDpsOneSec();
    void SSetTotalDamage(const BigInt& dam, int id);
    void SSetNormalDamage(const BigInt& dam);
    void SResetSkillAnalytics();
    void Step(float realDt);

    SkillMeter* testMgr = nullptr;

private:
    bool On() const;

    Object& layer_;
    Object* shown_ = nullptr;
    Label *txtFps = nullptr, *txtTotalTime = nullptr, *txtNormalAttackDpsDam = nullptr;
    int dpsTimeSec = 0;  // of the meters
    int totalTime = 0;
    BigInt TestNormalAttackDps;  // before defence
};

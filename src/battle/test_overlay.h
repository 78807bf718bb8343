#pragma once

#include "engine/base/big_int.h"

class Label;
class Object;

// Where the damage of each skill is written down. Skills without a row are passed over.
class SkillMeter {
public:
    virtual ~SkillMeter() = default;
    virtual void AddDamage(int skill, const BigInt& dam, int seconds) = 0;
    virtual void SetTime(int seconds) = 0;
    virtual void ResetData() = 0;
};

// The developers' figures over the battle: how fast it is drawn, how long it has run, and what the hero
// deals. It counts only in test mode; no player sees it.
class TestOverlay {
public:
    explicit TestOverlay(Object& layer) : layer_(layer) {}

    void SetTestFunc(bool on);
    void UpdateDpsOneSec();
    void SetTotalDamage(const BigInt& dam, int id);
    void SetNormalDamage(const BigInt& dam);
    void ResetSkillAnalytics();
    void Step(float realDt);

    SkillMeter* testMgr = nullptr;

private:
    Label* Line(const char* name);

    Object& layer_;
    Object* lines_ = nullptr;  // made when the first one is needed
    bool on_ = false;
    int dpsTimeSec = 0;  // of the meters
    int totalTime = 0;
    BigInt TestNormalAttackDps;  // before defence
};

#pragma once

#include "combat/hit.h"
#include "data/records/fighters.h"
#include "engine/base/geometry.h"

class Fighter;
class Passive;

// One use of a skill, as its fighter asks for it.
struct SkillUse {
    bool bfriendly = false;
    int key = -1;
    Fighter* user = nullptr;
    int itarget = -1;
    BigInt biatkskill;
    const ReCalcStats* pStat = nullptr;
    int addLevel = 0;
    const AddSummonStat* smStat = nullptr;
};

// A shot of light by a passive skill.
struct LaserShot {
    Hit hit;
    bool grown = false;  // its skill has been awakened twice
    bool bfriendly = false;
    bool bfrontRight = true;
    Vec3 from;
    int itarget = -1;  // it flies there, else straight ahead
};

// What fighters ask of the skills of a battle. These answers are those of a battle without any.
class BattleSkills {
public:
    virtual ~BattleSkills() = default;

    // 1: it has begun; 0: not now, ask again; -1: it can't be used.
    virtual int UseSkill(const SkillUse&) { return -1; }
    virtual float GetSkillRange(int /*id*/) { return 0; }
    virtual bool GetSkillChanneling(int /*key*/) { return false; }
    virtual bool GetSkillPlaying(int /*key*/) { return false; }
    virtual void SetSkillPlaying(int /*key*/, bool /*playing*/) {}
    virtual void SetUsableSkill(int /*key*/, bool /*busable*/) {}
    virtual bool IsSummon(int /*key*/) { return false; }
    virtual void ShootLaser(const LaserShot&) {}
    virtual void StopAllSkill() {}
    virtual void allDisableSummons(bool /*bfriendly*/) {}
    virtual Passive* GetPassive(int /*id*/, bool /*bfriendly*/) { return nullptr; }
    virtual bool GetAuto() { return true; }     // skills are used by themselves
    virtual int GetUseSkillid() { return -1; }  // the one that the player pressed
};

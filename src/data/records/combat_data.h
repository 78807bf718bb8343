#pragma once

#include "engine/base/fields.h"

// How the combat objects behave. Designers author these values; each object reads its own from the content.

// One active skill.
struct SkillData {
    int irange = 0;         // ten-thousandths of a world unit
    float atkInterval = 0;  // seconds between the attacks of one use
    int atkCount = 0;
    float fplaytime = 0;
    float atktime = 0;  // duration of a damage area or a bomb's attack
    float fshake = 0;   // camera
    int ivibrato = 0;
    float fdelay = 0;
    float fdamageTime = 0;
    bool bchanneling = false;
    float distance = 0;  // step of a repeated damage area
    int damCnt = 0;
    float bufftime = 0;
    float battleObjtime = 0;  // lifetime of a thrown object
    FIELDS(irange, atkInterval, atkCount, fplaytime, atktime, fshake, ivibrato, fdelay, fdamageTime,
           bchanneling, distance, damCnt, bufftime, battleObjtime)
};

// What a buff raises. Kinds below 100 grant nothing.
enum class eBuff {
    None = 0,
    incAtk = 100,
    incDef = 101,
    incCrt = 102,
    incCrtDam = 103,
    incPierce = 104,
    incMove = 105,
    incSpd = 106,
    incSkillDmg = 107,
    incNAtkDmg = 108,
    setShield = 110,
    addNormalAttack = 120,
    addNormalAttackDmg = 121
};

// Up to three buffs that a skill grants; the values are computed when it is used.
struct BuffData {
    eBuff buff1 = eBuff::None;
    eBuff buff2 = eBuff::None;
    eBuff buff3 = eBuff::None;
    int calcValue1 = 0;
    int calcValue2 = 0;
    int calcValue3 = 0;
    FIELDS(buff1, buff2, buff3)

    static int DivideType(int type, int value);
    void CalcBuff(int slot, int value);
};

// One projectile.
struct BulletData {
    float fspeed = 0;
    float fcolSize = 0;
    float ftime = 0;           // lifetime, seconds
    bool isPierce = false;     // passes through
    bool isDuplicate = false;  // may hit the same target again
    FIELDS(fspeed, fcolSize, ftime, isPierce, isDuplicate)
};

// What one attack of a summon does.
enum class SummonSkillType {
    None = 0,
    AttackTarget = 10,
    AttackTargetFar = 11,
    AttackRange = 20,
    AttackRangeTarget = 21,
    AttackRangeTargetAll = 22,
    ShotBullet = 23,
    HealTarget = 30
};

// One summoned creature.
struct SummonData {
    SummonSkillType attackType = SummonSkillType::None;
    float fMoveSpeed = 0;
    float fattackInterval = 0;
    float fRange = 0;
    int iSummonTime = 0;
    bool soundRepeat = false;  // every attack restarts the sound
    float fAnimationSpeed = 0;
    int iCount = 0;  // targets of one AttackRangeTarget
    int addCrt = 0;
    float addCrtDam = 0;
    int multiCrtDam = 0;  // times the hero's critical damage above 100 %
    FIELDS(attackType, fMoveSpeed, fattackInterval, fRange, iSummonTime, soundRepeat, fAnimationSpeed, iCount,
           addCrt, addCrtDam, multiCrtDam)
};

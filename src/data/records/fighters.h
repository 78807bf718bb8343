/*
 * Holds plain values for battles, without any logic beyond setting and resetting them. The reset
 * methods assign a newly constructed object, so the initializers of the fields are also the values
 * after a reset, and a new field with an initializer is reset without further code.
 */
#pragma once

#include "engine/base/big_int.h"

// What fighters carry in a battle. None of it travels or is saved; rates are millionths.

// The status with which a fighter enters.
struct CreatureStatus {
    CreatureStatus() = default;
    // Passes everything on to ChangeStatus, so the two parameter lists must keep the same order.
    CreatureStatus(const BigInt& atk, const BigInt& hp, const BigInt& def, int decdmg, float crtdam,
                   float mov, float spd, float range, float detrange, int pierce, int crtrate, int inatk,
                   int64_t dmgfinal, int iactivelv, int ipassivelv, int64_t isummondmg) {
        ChangeStatus(atk, hp, def, decdmg, crtdam, mov, spd, range, detrange, pierce, crtrate, inatk,
                     dmgfinal, iactivelv, ipassivelv, isummondmg);
    }
    void ChangeStatus(const BigInt& atk, const BigInt& hp, const BigInt& def, int decdmg, float crtdam,
                      float mov, float spd, float range, float detrange, int pierce, int crtrate, int inatk,
                      int64_t dmgfinal, int iactivelv, int ipassivelv, int64_t isummondmg);

    BigInt biAtk;
    BigInt biHp;
    BigInt biDef;
    int iDecDmg = 0;
    int iPierce = 0;
    int iCrtRate = 0;
    int iNormalAtk = 0;
    float fCrtDam = 0;
    float fMov = 0;
    float fSpd = 0;
    float fRange = 0;
    float fDetRange = 0;
    // One in millionths, while the other int and float fields here start at 0.
    int64_t iDmgFinal = 1000000;
    int iActiveLvInc = 0;
    int iPassiveLvInc = 0;
    int64_t iSummonDmg = 0;
};

// A fighter's stats as they stand, with every buff.
struct ReCalcStats {
    // Clears the flags `bSpdLimit` and `bImmortal` along with the numbers. Whatever should outlast
    // a reset has to be set again afterwards.
    void initStats() { *this = {}; }

    BigInt biAtk;
    BigInt biHp;
    BigInt biDef;
    int iSkillDmg = 0;
    int iNAtkDmg = 0;
    int iSkillCrt = 0;
    int iPierce = 0;
    int iCrtRate = 0;
    int decDmg = 0;
    int iNAddAtk = 0;
    int iTargets = 0;
    float fCrtDam = 0;
    float fMov = 0;
    float fSpd = 0;
    float fRange = 0;
    float fNCrtDmg = 0;
    bool bSpdLimit = false;
    bool bImmortal = false;
    int iAddAtk = 0;
    int iNAddDmg = 0;
};

// What passive skills and awakened skills add to summons.
struct AddSummonStat {
    void initStats() { *this = {}; }

    int summonAtk = 0;
    int SummonCrtRate = 0;
    int SummonPierce = 0;
    int AddSummon = 0;
    int SummonAddSkill = 0;
    int SummonAddSkillRate = 0;
    int SummonRange = 0;
    int SummonDmg = 0;
    int addNormalAtk = 0;
    float summonCrtDam = 0;
    float summonCrtDamMulti = 0;
    float summonCooltime = 0;
    float summonMov = 0;
    float summonTime = 0;
    bool bCure = false;
    bool bHeal = false;
};

// A fighter's buffs.
struct AddBuffStat {
    // Filling the object with zeros wouldn't do the same, because three of the fields start at
    // 1000000.
    void initStat() { *this = {}; }

    // 1000000 is one in millionths, which changes nothing as a factor, just as 0 changes nothing
    // in a sum. The two ranges below start in the same way.
    int buffAtk = 1000000;
    int buffDef = 0;
    int buffPierce = 0;
    int buffCrtRate = 0;
    int buffSkillDmg = 0;
    int buffNAtkDmg = 0;
    int buffAddNAtk = 0;
    int buffDmgDec = 0;
    int buffAddNAtkDmg = 0;
    int buffNAtkTarget = 0;
    float buffCrtDam = 0;
    float buffMov = 0;
    float BuffSpd = 0;
    float buffAtkRange = 1000000;
    float buffDetRange = 1000000;
};

// An active skill's effect in numbers, for its description.
struct dActiveInfo {
    // The values are assigned by position, so the parameters and the fields below must have the
    // same order. The braces reject a float for an int field and the reverse, but two swapped
    // floats, such as `cool` and `size`, would compile and give a wrong description.
    void setInfo(int atk, float cool, float size, float interval, int count, float time, int debuff,
                 float debuffSeconds) {
        *this = {atk, cool, size, interval, count, time, debuff, debuffSeconds};
    }

    int atkValue = 0;
    float coolTime = 0;
    float colSize = 0;  // hit area
    float atkInterval = 0;
    int atkCount = 0;
    float atkTime = 0;
    int debuffValue = 0;
    float debufftime = 0;
};

/*
 * Overwrites all fields of a CreatureStatus at once, for its constructor and for later changes.
 * Nothing of the old status remains, not even the default of `iDmgFinal`, so callers have to pass
 * 1000000 to keep that. Many neighboring parameters share a type, so swapped arguments still
 * compile.
 */
#include "data/records/fighters.h"

void CreatureStatus::ChangeStatus(const BigInt& atk, const BigInt& hp, const BigInt& def, int decdmg,
                                  float crtdam, float mov, float spd, float range, float detrange, int pierce,
                                  int crtrate, int inatk, int64_t dmgfinal, int iactivelv, int ipassivelv,
                                  int64_t isummondmg) {
    biAtk = atk;
    biHp = hp;
    biDef = def;
    iDecDmg = decdmg;
    iPierce = pierce;
    iCrtRate = crtrate;
    iNormalAtk = inatk;
    fCrtDam = crtdam;
    fMov = mov;
    fSpd = spd;
    fRange = range;
    fDetRange = detrange;
    iDmgFinal = dmgfinal;
    iActiveLvInc = iactivelv;
    iPassiveLvInc = ipassivelv;
    iSummonDmg = isummondmg;
}

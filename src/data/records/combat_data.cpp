/*
 * Turns the value passed for a buff slot into the amount that its buff grants, which depends on
 * the kind of buff.
 */
#include "data/records/combat_data.h"

int BuffData::DivideType(int type, int value) {
    switch (static_cast<eBuff>(type)) {
        case eBuff::incAtk:
        case eBuff::incDef:
        case eBuff::incCrt:
        case eBuff::incCrtDam:
        case eBuff::incPierce:
        case eBuff::incMove:
        case eBuff::incSpd:
        case eBuff::incSkillDmg:
        case eBuff::incNAtkDmg:
        case eBuff::setShield:
        case eBuff::addNormalAttackDmg: return value;
        // Adds one attack whatever the value is: 250 gives 1, and so does 0.
        case eBuff::addNormalAttack: return 1;
        default: return 0;
    }
}

void BuffData::CalcBuff(int slot, int value) {
    auto calc = [&](eBuff buff) { return DivideType(static_cast<int>(buff), value); };
    // A slot outside 1 to 3 leaves all three results as they were.
    if (slot == 1) calcValue1 = calc(buff1);
    if (slot == 2) calcValue2 = calc(buff2);
    if (slot == 3) calcValue3 = calc(buff3);
}

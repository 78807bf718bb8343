#pragma once

#include "engine/base/big_int.h"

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

#pragma once

#include <array>
#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"

// The player's state in the arena.
struct cPvpPlay {
    int point = 0;
    int rewardTier = 0;    // highest tier whose reward was taken
    int rewardWeekly = 0;  // highest weekly mission whose reward was taken
    int ticket = 0;
    int weeklyTry = 0;
    int totalTry = 0;
    int weeklyClear = 0;
    int totalClear = 0;
    int weeklyFail = 0;
    int totalFail = 0;
    int useTotalPreset = 0;
    DateTime refreshAt;
    int availWeeklyIndex = 0;  // highest weekly mission reached, -1 for none; kept by the store
    FIELDS(point, rewardTier, rewardWeekly, ticket, weeklyTry, totalTry, weeklyClear, totalClear, weeklyFail,
           totalFail, useTotalPreset, refreshAt, availWeeklyIndex)
};

// A weekly mission of the arena.
struct dPvpRew {
    int id = 0;
    int condValue = 0;  // battles this week
    int rewardType = 0;
    int rewardId = 0;
    BigInt rewardCount;
    FIELDS(id, condValue, rewardType, rewardId, (rewardCount, "rewardCnt"))
};

// A tier of the arena.
struct dPvpTier {
    int id = 0;
    int condValue = 0;  // points
    int rewardType = 0;
    int rewardId = 0;
    BigInt rewardCount;
    BigInt addHp;       // of both fighters
    int productHp = 0;  // factor, millionths
    std::array<eEffectType, 4> abilityType{};
    std::array<int64_t, 4> abilityValue{};
    FIELDS(id, condValue, rewardType, rewardId, (rewardCount, "rewardCnt"), (addHp, "plusHp"), productHp,
           (abilityType, "abilityType#"), (abilityValue, "abilityValue#"))
};

// The arena.
struct dPvp {
    bool isOpen = false;
    int bgId = 0;
    int timeout = 0;  // seconds
    int pointClear = 0;
    int pointFail = 0;
    std::vector<dPvpRew> missions;
    std::vector<dPvpTier> tier;
    FIELDS(isOpen, bgId, timeout, pointClear, pointFail, missions, tier)

    static dPvp BuiltIn();
};

// A fighter as it stands in the arena.
struct dPvpSpec {
    int playerIcon = 0;
    int playerLv = 0;
    int weaponView = 0;
    int costumeView = 0;
    int decDmg = 0;
    int pierce = 0;
    float speed = 0;
    float move = 0;
    float criticalPower = 0;
    int criticalRate = 0;
    float skillDamage = 0;
    int normalAtkDamage = 0;
    BigInt damageFinal;
    int activeLvInc = 0;
    int passiveLvInc = 0;
    BigInt summonDamage;
    BigInt charAtk;
    BigInt charHp;
    BigInt charDef;
    int totalPreset = 0;
    int usePreset = 0;
    int usePetPreset = 0;
    int useExtraPreset = 0;
    int petMain = 0;
    std::array<int, 6> skillPreset{};  // four active skills, two passive ones; -1 is an empty slot
    std::array<int, 6> skillLv{};
    std::array<int, 6> skillAwaken{};
    std::array<float, 4> skillCool{};
    int itier = 0;
    FIELDS(playerIcon, playerLv, weaponView, costumeView, decDmg, pierce, speed, move, criticalPower,
           criticalRate, skillDamage, normalAtkDamage, (damageFinal, "dmgFinal"), activeLvInc, passiveLvInc,
           (summonDamage, "summonDmg"), (charAtk, "attack"), (charHp, "hp"), (charDef, "def"), totalPreset,
           usePreset, usePetPreset, useExtraPreset, petMain, skillPreset, skillLv, skillAwaken, skillCool,
           itier)
};

struct nPvpBattleRequest {
    int vsUserId = 0;
    int battleResult = 0;   // 1 won, 2 lost
    int damageRatio = 0;    // percent of the opponent's health that is gone
    int vsDamageRatio = 0;  // and of the player's
    BigInt battleDmg;
    BigInt vsBattleDmg;
    FIELDS(vsUserId, battleResult, damageRatio, vsDamageRatio, (battleDmg, "battleDamage"),
           (vsBattleDmg, "vsBattleDamage"))
};

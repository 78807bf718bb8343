#pragma once

#include <array>
#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"

// The player's state in the arena.
struct cPvpPlay {
    int point = 0;
    int rewardTier = 0;    // The highest tier whose reward was claimed.
    int rewardWeekly = 0;  // The id of the last weekly mission whose reward was claimed, or 0.
    int ticket = 0;
    int weeklyTry = 0;
    int totalTry = 0;
    int weeklyClear = 0;
    int totalClear = 0;
    int weeklyFail = 0;
    int totalFail = 0;
    int useTotalPreset = 0;    // The index of the chosen loadout.
    DateTime refreshAt;        // Not used.
    int availWeeklyIndex = 0;  // The index of the last mission reached this week, or -1. The store sets it.
    FIELDS(point, rewardTier, rewardWeekly, ticket, weeklyTry, totalTry, weeklyClear, totalClear, weeklyFail,
           totalFail, useTotalPreset, refreshAt, availWeeklyIndex)
};

// A weekly mission of the arena.
struct dPvpRew {
    int id = 0;
    int condValue = 0;  // The number of battles in a week.
    int rewardType = 0;
    int rewardId = 0;
    BigInt rewardCount;
    FIELDS(id, condValue, rewardType, rewardId, (rewardCount, "rewardCnt"))
};

// A tier of the arena.
struct dPvpTier {
    int id = 0;
    int condValue = 0;  // Points.
    int rewardType = 0;
    int rewardId = 0;
    BigInt rewardCount;
    BigInt addHp;  // Added to the health of both fighters.
    // Multiplies the health of both fighters, in millionths. Strong fighters get an even larger factor.
    int productHp = 0;
    std::array<eEffectType, 4> abilityType{};  // The bonuses for players in this tier.
    std::array<int64_t, 4> abilityValue{};
    FIELDS(id, condValue, rewardType, rewardId, (rewardCount, "rewardCnt"), (addHp, "plusHp"), productHp,
           (abilityType, "abilityType#"), (abilityValue, "abilityValue#"))
};

// The rules of the arena.
struct dPvp {
    bool isOpen = false;
    int bgId = 0;
    int timeout = 0;     // Seconds.
    int pointClear = 0;  // Added to the player's points after a victory.
    int pointFail = 0;   // Added after a defeat.
    std::vector<dPvpRew> missions;
    std::vector<dPvpTier> tier;
    FIELDS(isOpen, bgId, timeout, pointClear, pointFail, missions, tier)

    static dPvp BuiltIn();
};

// A fighter in the arena. Both speeds, pierce, the critical values and everything about damage are in
// millionths.
struct dPvpSpec {
    int playerIcon = 0;
    int playerLv = 0;
    int weaponView = 0;
    int costumeView = 0;
    int decDmg = 0;  // The damage reduction.
    int pierce = 0;
    float speed = 0;  // The attack speed.
    float move = 0;   // The movement speed.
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
    int totalPreset = 0;               // The loadout.
    int usePreset = 0;                 // The set of skills.
    int usePetPreset = 0;              // The set of pets.
    int useExtraPreset = 0;            // The set of awakening abilities.
    int petMain = 0;                   // The pet that follows the fighter, or -1.
    std::array<int, 6> skillPreset{};  // Four active and two passive skills. An empty slot is -1.
    std::array<int, 6> skillLv{};
    std::array<int, 6> skillAwaken{};
    std::array<float, 4> skillCool{};  // The cooldowns of the active skills, in seconds.
    int itier = 0;                     // The opponent's tier, from 1. The client sets it.
    FIELDS(playerIcon, playerLv, weaponView, costumeView, decDmg, pierce, speed, move, criticalPower,
           criticalRate, skillDamage, normalAtkDamage, (damageFinal, "dmgFinal"), activeLvInc, passiveLvInc,
           (summonDamage, "summonDmg"), (charAtk, "attack"), (charHp, "hp"), (charDef, "def"), totalPreset,
           usePreset, usePetPreset, useExtraPreset, petMain, skillPreset, skillLv, skillAwaken, skillCool,
           itier)
};

struct nPvpBattleRequest {
    int vsUserId = 0;
    int battleResult = 0;   // Won (1) or lost (2).
    int damageRatio = 0;    // The health that the opponent has lost, in percent.
    int vsDamageRatio = 0;  // The health that the player has lost, in percent.
    BigInt battleDmg;       // The damage that the player has dealt.
    BigInt vsBattleDmg;     // The damage that the opponent has dealt.
    FIELDS(vsUserId, battleResult, damageRatio, vsDamageRatio, (battleDmg, "battleDamage"),
           (vsBattleDmg, "vsBattleDamage"))
};

#pragma once

#include <vector>

#include "data/records/goods.h"
#include "engine/base/fields.h"

// The stats of the monsters in a level of a dungeon. The last three are rates there, which multiply the
// monster's own values. In the tower (dTowerMon) they replace them.
struct nMon {
    int id = 0;
    BigInt monHp;
    BigInt monAtk;
    BigInt monDef;
    int hpInc = 0;  // In the Stone Quarry, each wave adds this to the health.
    int pierce = 0;
    int atkSpeed = 0;
    int movSpeed = 0;
    int detRange = 0;
    FIELDS(id, (monHp, "hp"), (monAtk, "atk"), (monDef, "def"), hpInc, pierce, atkSpeed, movSpeed, detRange)
};

// A level of a dungeon.
struct nDiffRew : nMon {
    std::vector<nReward> rewards;
    FIELDS_AFTER(nMon, rewards)
};

// A dungeon.
struct dDungeonInfo {
    int id = 0;
    int bgId = 0;
    int wave = 0;
    int openStage = 0;
    int timeOut = 0;  // Seconds.
    std::vector<int> monsterNormal;
    std::vector<int> monsterEpic;  // The elite monsters.
    std::vector<int> monsterBoss;
    std::vector<nDiffRew> diffs;  // The index is level - 1.
    FIELDS(id, bgId, wave, openStage, timeOut, monsterNormal, monsterEpic, monsterBoss, diffs)

    static dDungeonInfo BuiltIn();
    static std::vector<dDungeonInfo> BuiltInRows() { return {BuiltIn()}; }
};

// The player's state in a dungeon.
struct cPlayerDungeonInfo {
    int sid = 0;  // Not used.
    int lv = 0;   // The highest unlocked level.
    int ticket = 0;
    int ticketUsed = 0;
    int dailyTry = 0;
    int totalTry = 0;
    int dailyClear = 0;
    int totalClear = 0;
    int dailyFail = 0;
    int totalFail = 0;
    int useTotalPreset = 0;  // The index of the chosen loadout.
    int type = 0;            // The type of the robot in the robot lab, else 0.
    FIELDS(sid, lv, ticket, ticketUsed, dailyTry, totalTry, dailyClear, totalClear, dailyFail, totalFail,
           useTotalPreset, type)

    static cPlayerDungeonInfo BuiltIn() { return {.lv = 1}; }
};

// The result of a run through a dungeon, or a request for sweeps, which win a level without a fight (isSkip).
struct nDungeonTryInfo {
    nDungeonTryInfo() = default;
    nDungeonTryInfo(int lv, bool clear, bool isSkip, int skipCnt, int loadout, float bonus)
        : lv(lv), clear(clear), isSkip(isSkip), skipCnt(skipCnt), totalPreset(loadout), bonus(bonus) {}
    nDungeonTryInfo(int lv, bool clear, int loadout, float bonus)
        : lv(lv), clear(clear), totalPreset(loadout), bonus(bonus) {}
    nDungeonTryInfo(int lv, int sid, bool clear, int loadout, float bonus)
        : lv(lv), clear(clear), totalPreset(loadout), bonus(bonus), sid(sid) {}

    int type = 0;  // The server ignores it.
    int lv = 0;
    bool clear = false;
    bool isSkip = false;
    int skipCnt = 0;  // The number of sweeps.
    int totalPreset = 0;
    float bonus = 0;  // 0.2 adds 20 % to each reward.
    int sid = 0;      // The type of the robot in the robot lab.
    FIELDS(type, lv, clear, isSkip, skipCnt, totalPreset, bonus, sid)
};

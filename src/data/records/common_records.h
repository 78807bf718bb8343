#pragma once

#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"

struct dGear;

// Small records that are used by many requests, answers and tables.

struct nIdStr {
    std::string id;  // An id, or another text such as a new name.
    FIELDS(id)
};

// Several ids. `cnt` has a count for each of them, or is empty.
struct nIdCnts {
    std::vector<int> sid;
    std::vector<int> cnt;
    FIELDS(sid, cnt)
};

struct nIdLv {
    int sid = 0;
    int lv = 0;
    FIELDS(sid, lv)

    // Each level is 1, unless the default save file has another one.
    static std::vector<nIdLv> BuiltInCharStats();     // The stats that gold buys.
    static std::vector<nIdLv> BuiltInCharLvPoints();  // The stats that level points buy.
};

// nIdLv with a longer id.
struct nIdlLv {
    int64_t sid = 0;
    int lv = 0;
    FIELDS(sid, lv)
};

struct nIdCnt {
    int sid = 0;
    int cnt = 0;
    FIELDS(sid, cnt)
};

// For this record and the next two, api.h tells what the fields mean in each request.
struct nIdBuyCnt {
    int sid = 0;
    int buyCnt = 0;
    int cnt = 0;
    int cond = 0;
    FIELDS(sid, buyCnt, cnt, cond)
};

struct nIdStatRequest {
    int id = 0;
    int status = 0;
    FIELDS(id, status)
};

struct nIdsStatRequest {
    nIdsStatRequest() = default;
    nIdsStatRequest(int status, std::vector<int> ids) : ids(std::move(ids)), status(status) {}

    std::vector<int> ids;
    int status = 0;
    FIELDS(ids, status)
};

// A request to replace extra abilities of a weapon by random ones.
struct nIdSlot {
    int sid = 0;
    int slot = 0;  // A bit for each slot to roll.
    int cnt = 0;   // The number of slots that the roll doesn't change.
    int type = 0;  // Not used.
    FIELDS(sid, slot, cnt, type)
};

// Not used.
struct nIdHave {
    int sid = 0;
    bool have = false;
    FIELDS(sid, have)
};

// A piece of armor.
struct nIdTypeLock {
    int sid = 0;
    int type = 0;
    bool isLock = false;
    FIELDS(sid, type, isLock)
};

// Not used.
struct nIdGuardianSlot {
    int guardianType = 0;
    int slot = 0;
    FIELDS(guardianType, slot)
};

// The player's state of a weapon, treasure, pet or book.
struct nIdLvInfo {
    nIdLvInfo() = default;
    explicit nIdLvInfo(int sid) : sid(sid), lv(1) {}
    nIdLvInfo(int sid, int cnt) : sid(sid), have(cnt > 0), cnt(cnt), lv(1) {}
    nIdLvInfo(int sid, bool have, int cnt)
        : sid(sid), have(have), cnt(have ? cnt : 0), lv(have ? 1 : 0), awaken(1), extras{-1, -1, -1} {}
    explicit nIdLvInfo(const dGear& gear);

    int sid = 0;
    bool have = false;
    int cnt = 0;  // Spare copies. For a book: how often its monster was killed.
    int lv = 0;
    int awaken = 0;           // 1 before the first awakening.
    std::vector<int> extras;  // Ids of extra abilities. An empty slot is -1.
    FIELDS(sid, have, cnt, lv, awaken, extras)

    static std::vector<nIdLvInfo> BuiltIn(int count);  // Each item is owned or not at random.
};

// The level-ups while the player holds a button. They are sent in one request when the button is released.
struct nIdEnhance {
    nIdEnhance() = default;
    nIdEnhance(int sid, int befLv, int befCnt = 0)
        : sid(sid), befLv(befLv), aftLv(befLv), befCnt(befCnt), aftCnt(befCnt) {}

    int sid = 0;
    int befLv = 0;
    int aftLv = 0;
    int befCnt = 0;    // A treasure's spare copies before the level-ups. 0 for anything else.
    int aftCnt = 0;    // The same after the level-ups.
    int tryCount = 0;  // The number of levels bought. For a treasure, the number of tries, which can fail.
    int useGoods = 0;  // The amount that was spent. Gold isn't counted.
    FIELDS(sid, befLv, aftLv, befCnt, aftCnt, tryCount, useGoods)
};

// The result of a battle in the guild's raid, the tower or the arcade.
struct nBattleResultRequest {
    int totalPreset = 0;   // The loadout.
    int step = 0;          // The step of the boss's health that was reached, from 1. In the tower: the area.
    int subStep = 0;       // In the tower: the floor of the area, from 1.
    int battleResult = 0;  // In the tower: won (1) or lost (2).
    BigInt bestDmg;        // The damage of the strongest hit.
    BigInt totalDmg;       // The damage of the whole battle.
    FIELDS(totalPreset, step, subStep, battleResult, (bestDmg, "bestDamage"), (totalDmg, "totalDamage"))
};

// The role of a guild's member.
enum class eAuthentication { None = -1, Normal = 0, Manager = 1, Owner = 2 };

struct nUserCode {
    std::string userCode;
    eAuthentication auth = eAuthentication::Normal;
    FIELDS(userCode, auth)
};

struct nToken {
    std::string accessToken;  // The token of the sign-in service.
    int server = 0;
    FIELDS(accessToken, server)
};

struct nCoupon {
    std::string code;
    FIELDS(code)
};

// The bonus for a sum of levels, such as that of all owned skills.
struct dTotalLvValue {
    int totalLv = 0;  // The lowest sum that gets the bonus.
    int value = 0;    // In millionths. For books, the bonus to attack and health.
    int value2 = 0;   // For books, the points that are added to defense. 0 for anything else.
    FIELDS(totalLv, value, value2)

    static std::vector<dTotalLvValue> BuiltIn();
};

// Built-in lists of numbers.
struct BuiltInNumbers {
    static std::vector<int> Ids(int count);  // Returns the ids from 1 to `count`.
    static std::vector<int> GachaGrades();   // Returns the chance of each grade in a summon, as a rate.
};

// A list that may be missing in an answer. The store then usually keeps its rows.
template <class T>
using Rows = std::optional<std::vector<T>>;

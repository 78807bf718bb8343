#pragma once

#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"

struct dGear;

// The small shapes that most requests, many answers and some tables are made of.

struct nIdStr {
    std::string id;
    FIELDS(id)
};

struct nIdCnts {  // several entries at once
    std::vector<int> sid;
    std::vector<int> cnt;
    FIELDS(sid, cnt)
};

struct nIdLv {
    int sid = 0;
    int lv = 0;
    FIELDS(sid, lv)

    // The built-in character stats, with levels from the save store's default file.
    static std::vector<nIdLv> BuiltInCharStats();
    static std::vector<nIdLv> BuiltInCharLvPoints();
};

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

struct nIdSlot {
    int sid = 0;
    int slot = 0;
    int cnt = 0;
    int type = 0;
    FIELDS(sid, slot, cnt, type)
};

struct nIdHave {
    int sid = 0;
    bool have = false;
    FIELDS(sid, have)
};

struct nIdTypeLock {  // an armor piece by id and part
    int sid = 0;
    int type = 0;
    bool isLock = false;
    FIELDS(sid, type, isLock)
};

struct nIdGuardianSlot {
    int guardianType = 0;
    int slot = 0;
    FIELDS(guardianType, slot)
};

// A held item of any kind: weapon, treasure, pet, book.
struct nIdLvInfo {
    nIdLvInfo() = default;
    explicit nIdLvInfo(int sid) : sid(sid), lv(1) {}
    nIdLvInfo(int sid, int cnt) : sid(sid), have(cnt > 0), cnt(cnt), lv(1) {}
    nIdLvInfo(int sid, bool have, int cnt)
        : sid(sid), have(have), cnt(have ? cnt : 0), lv(have ? 1 : 0), awaken(1), extras{-1, -1, -1} {}
    explicit nIdLvInfo(const dGear& gear);

    int sid = 0;
    bool have = false;
    int cnt = 0;  // copies
    int lv = 0;
    int awaken = 0;
    std::vector<int> extras;  // extra-ability ids, -1 is an empty slot
    FIELDS(sid, have, cnt, lv, awaken, extras)

    static std::vector<nIdLvInfo> BuiltIn(int count);  // owned or not, by chance
};

// One burst of a held enhancement button: begun when it goes down, sent when it is released.
struct nIdEnhance {
    nIdEnhance() = default;
    nIdEnhance(int sid, int befLv, int befCnt = 0)
        : sid(sid), befLv(befLv), aftLv(befLv), befCnt(befCnt), aftCnt(befCnt) {}

    int sid = 0;
    int befLv = 0;
    int aftLv = 0;
    int befCnt = 0;
    int aftCnt = 0;
    int tryCount = 0;
    int useGoods = 0;
    FIELDS(sid, befLv, aftLv, befCnt, aftCnt, tryCount, useGoods)
};

// How a battle of the guild raid, the tower or the arcade ended.
struct nBattleResultRequest {
    int totalPreset = 0;
    int step = 0;  // from 1
    int subStep = 0;
    int battleResult = 0;  // the tower sends 1 cleared, 2 failed
    BigInt bestDmg;
    BigInt totalDmg;
    FIELDS(totalPreset, step, subStep, battleResult, (bestDmg, "bestDamage"), (totalDmg, "totalDamage"))
};

// Rank in a guild.
enum class eAuthentication { None = -1, Normal = 0, Manager = 1, Owner = 2 };

struct nUserCode {
    std::string userCode;
    eAuthentication auth = eAuthentication::Normal;
    FIELDS(userCode, auth)
};

struct nToken {
    std::string accessToken;  // of the sign-in service
    int server = 0;
    FIELDS(accessToken, server)
};

struct nCoupon {
    std::string code;
    FIELDS(code)
};

// A bonus by the sum of all levels of a collection.
struct dTotalLvValue {
    int totalLv = 0;
    int value = 0;
    int value2 = 0;
    FIELDS(totalLv, value, value2)

    static std::vector<dTotalLvValue> BuiltIn();
};

// Built-in tables of plain numbers.
struct BuiltInNumbers {
    static std::vector<int> Ids(int n);  // 1 to n: the ids of a table of which everything is held
    static std::vector<int> GachaGrades();
};

// A list that may be missing. Then the loader keeps the old one.
template <class T>
using Rows = std::optional<std::vector<T>>;

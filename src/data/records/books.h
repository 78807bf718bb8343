#pragma once

#include <vector>

#include "data/records/shapes.h"

// How many kills a book needs for each next level.
struct dBookCount {
    int id = 0;
    std::vector<int> cnts;
    FIELDS(id, cnts)

    static std::vector<dBookCount> BuiltIn();
};

// A monster's book, with the player's progress.
struct dBook {
    int id = 0;
    int monId = 0;
    int openStage = 0;
    int cntId = 0;                // of its dBookCount
    std::vector<int> spotStages;  // where the monster is met
    int lv = 0;                   // 0: not opened
    int cnt = 0;                  // kills
    FIELDS(id, monId, openStage, cntId, spotStages, lv, cnt)

    static std::vector<dBook> BuiltIn();
};

// Books that give a bonus together, with the player's level of it.
struct dBookSet {
    int id = 0;
    eEffectType abilityType = eEffectType::None;
    int abilityValueInc = 0;  // per level
    std::vector<int> set;
    int lv = 0;
    FIELDS(id, abilityType, abilityValueInc, set, lv)

    static std::vector<dBookSet> BuiltIn();
};

struct nBookSaveRequest {
    std::vector<nIdCnt> playBook;  // kills of each opened book
    FIELDS(playBook)
};

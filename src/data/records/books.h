#pragma once

#include <vector>

#include "data/records/common_records.h"

// The total kills that a book needs for its next level. The index is the current level - 1.
struct dBookCount {
    int id = 0;
    std::vector<int> cnts;
    FIELDS(id, cnts)

    static std::vector<dBookCount> BuiltIn();
};

// A monster's entry in the Monster Book, called a book for short, with the player's progress.
struct dBook {
    int id = 0;
    int monId = 0;
    int openStage = 0;
    int cntId = 0;  // The id of the book's dBookCount.
    // Where the monster lives: the first stage of each range, or the eMoveType of a dungeon.
    std::vector<int> spotStages;
    int lv = 0;   // 0 until the player has registered the book.
    int cnt = 0;  // Kills.
    FIELDS(id, monId, openStage, cntId, spotStages, lv, cnt)

    static std::vector<dBook> BuiltIn();
};

// A set of books with a bonus, and the player's level of it.
struct dBookSet {
    int id = 0;
    eEffectType abilityType = eEffectType::None;
    int abilityValueInc = 0;  // The bonus of each level.
    std::vector<int> set;     // Ids of books.
    int lv = 0;
    FIELDS(id, abilityType, abilityValueInc, set, lv)

    static std::vector<dBookSet> BuiltIn();
};

struct nBookSaveRequest {
    std::vector<nIdCnt> playBook;  // The kills of each registered book.
    FIELDS(playBook)
};

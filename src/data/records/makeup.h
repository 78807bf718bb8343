#pragma once

#include <vector>

#include "engine/base/fields.h"

// The bonuses of a mask. The row is used up to level `lv`. Fields ending in `Inc` raise a bonus with each
// level after the row's first one. The first row begins at level 0. Bonuses to defense are plain amounts, all
// others are rates.
struct dMakeup {
    int lv = 0;
    std::string maskName;
    int atkBase = 0;
    int atkInc = 0;
    int hpBase = 0;
    int hpInc = 0;
    int defBase = 0;
    int defInc = 0;
    int skillAtkBase = 0;
    int skillAtkInc = 0;
    int normalAtkBase = 0;
    int normalAtkInc = 0;
    FIELDS(lv, maskName, atkBase, atkInc, hpBase, hpInc, defBase, defInc, skillAtkBase, skillAtkInc,
           normalAtkBase, normalAtkInc)

    static std::vector<dMakeup> BuiltIn();
};

// The prices and chances to level up the mask, whose four parts must be painted first. The row is used up to
// level `lv`. Fields ending in `Inc` raise a price with each level after the row's first one.
struct dMakeupEnhance {
    int lv = 0;
    int openPrice = 0;  // To paint a part.
    int openPriceInc = 0;
    int resetPrice = 0;  // To wipe off the paint.
    int resetPriceInc = 0;
    int price = 0;  // To try to level up.
    int priceInc = 0;
    int minRate = 0;  // The range of the chance that each painted part adds.
    int maxRate = 0;
    int failRate = 0;  // The chance that each failed try adds.
    int addRate = 0;   // The chance that a wrench adds.
    FIELDS(lv, openPrice, openPriceInc, resetPrice, resetPriceInc, price, priceInc, minRate, maxRate,
           failRate, addRate)

    static std::vector<dMakeupEnhance> BuiltIn();
};

struct cMakeup {
    int lv = 0;
    int failCnt = 0;
    std::vector<int> rates = {0, 0, 0, 0};  // The chance that each part adds; 0: not painted.
    FIELDS(lv, failCnt, rates)
};

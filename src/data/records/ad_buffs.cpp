/*
 * Makes the built-in table of boost levels and the state of a player who has just begun.
 */
#include "data/records/ad_buffs.h"

std::vector<dAdBuff> dAdBuff::BuiltIn() {
    std::vector<dAdBuff> rows;
    // Level 1 needs no experience. Level 3 (i = 2) needs (20 + 250) * 2 = 540 and gives 3,000,000
    // millionths, which is 300%, for attack and gold, and half of that for experience.
    for (int i = 0; i < 10; i++)
        rows.push_back({i + 1, (10 * i + 250) * i, 1000000 * (i + 1), 1000000 * (i + 1), 500000 * (i + 1)});
    return rows;
}

cAdBuffLevel cAdBuffLevel::BuiltIn() {
    // A timer of -1 counts as off, so no boost runs at first.
    return {.atkLv = 1, .goldLv = 1, .expLv = 1, .adTimer = {-1, -1, -1}};
}

#pragma once

#include <vector>

#include "data/records/goods.h"

// The sums of all that the server has ever granted and taken of goods that the device owns: gold, experience,
// level points, boxes and event coins. One more line counts the resets of the level points. Each copy of
// these goods is saved with a ledger of the changes that the copy includes. If the server sends a later
// ledger, only the difference is added. So each change counts once, even if its answer is lost or arrives
// twice.
struct cLedger {
    struct Line {
        int type = 0;
        int id = 0;
        BigInt granted;
        BigInt taken;
        FIELDS(type, id, granted, taken)
        bool operator==(const Line&) const = default;
    };
    std::vector<Line> lines;
    FIELDS(lines)
    bool operator==(const cLedger&) const = default;

    static constexpr const char* PrefsKey = "Ledger";
};

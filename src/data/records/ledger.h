#pragma once

#include <vector>

#include "data/records/goods.h"

// All that the server has ever granted and taken of the goods that the device owns: gold, experience, level
// points, boxes and event coins. Each copy of these goods is kept with the ledger that it includes, and
// catches up with a later one. So each change counts once, whether its answer comes once, twice or never.
struct cLedger {
    struct Line {
        int type = 0;
        int id = 0;
        BigInt granted;  // both only grow
        BigInt taken;
        FIELDS(type, id, granted, taken)
        bool operator==(const Line&) const = default;
    };
    std::vector<Line> lines;
    FIELDS(lines)
    bool operator==(const cLedger&) const = default;

    static constexpr const char* PrefsKey = "Ledger";
};

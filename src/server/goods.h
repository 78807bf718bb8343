#pragma once

#include <vector>

#include "data/records/goods.h"
#include "server/player.h"

// Everything that is spent or gained goes through here.

// Takes the goods out; false, and nothing happens, where there isn't enough. Gems that were given go before
// gems that were bought.
bool Pay(Player& player, int type, int id, const BigInt& count);

void Grant(Player& player, int type, int id, const BigInt& count);
void Grant(Player& player, const std::vector<nReward>& rewards);

// How many the player holds of goods that are a plain count.
BigInt Held(Player& player, int type, int id);

// The player's row of that id, added where it is missing.
template <class Row>
Row& RowOf(Rows<Row>& rows, int id) {
    if (!rows) rows.emplace();
    for (Row& row : *rows)
        if (row.sid == id) return row;
    Row& added = rows->emplace_back();
    added.sid = id;
    return added;
}

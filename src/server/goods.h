#pragma once

#include <vector>

#include "data/records/goods.h"
#include "server/player.h"

// Everything that is spent or gained goes through here. Goods are named by a GoodsType and an id.
//
// The first copy of a weapon, treasure, pet or skill is the thing itself, and all others are spares. Prices
// take spares alone, and a pet's spares are its spirits. Costumes, icons, titles and robots are owned or not,
// and never paid. Armor is held and paid by a piece's id, and granted by its level.
//
// What the device owns (gold, experience, level points, boxes, event coins) is also booked in the player's
// ledger, which travels with the answer. Of these the server holds what the last save told.

BigInt Held(const Player& player, int type, int id);
bool Owns(const Player& player, int type, int id);  // the thing itself

// Takes the goods out and counts them as used (`playCurrencyUsed`, `supplyUsed`, `ticketUsed`, `itemUsed`);
// false, and nothing happens, where there isn't enough. Gems that were given go before gems that were bought.
[[nodiscard]] bool Pay(Player& player, int type, int id, const BigInt& count);

// What is nothing that a player holds, such as a guild's experience, is left to the handler.
void Grant(Player& player, int type, int id, const BigInt& count);
void Grant(Player& player, const std::vector<nReward>& rewards);
void Grant(Player& player, const std::vector<nGoods>& goods);

std::vector<cArmor>& ArmorOf(Player& player, int part);  // GoodsType::ArmorCap to ArmorGlove
cArmor& GrantArmor(Player& player, cArmor piece);        // which gets an id that no other piece ever had

// The player's row of that id; null where there is none.
template <class List>
auto FindRow(List& rows, int id) -> decltype(rows->data()) {
    if (rows)
        for (auto& row : *rows)
            if (row.sid == id) return &row;
    return nullptr;
}

// The same, added where it is missing.
template <class Row>
Row& RowOf(Rows<Row>& rows, int id) {
    if (Row* row = FindRow(rows, id)) return *row;
    Row& added = (rows ? *rows : rows.emplace()).emplace_back();
    added.sid = id;
    return added;
}

#pragma once

#include <vector>

#include "data/records/goods.h"
#include "server/player.h"

// Takes and grants goods, which are named by a GoodsType and an id. The id is ignored for goods that exist
// in one kind only, such as tickets.
//
// The first copy of a weapon, treasure, pet or skill is the item itself, and all others are spare copies.
// Prices take only spare copies; those of a pet are its spirits. Outfits, weapon skins, icons, titles and
// robots are owned or not, and never a price. For armor, `id` is the id of a single piece, but Grant takes
// the level of the new pieces in its place.
//
// Goods that the device owns (gold, experience, level points, boxes, event coins) are also recorded in the
// player's ledger, which is sent with the answer. The server knows their amounts only from the last save.

BigInt HeldAmount(const Player& player, int type, int id);  // Returns how much Pay can take.
bool Owns(const Player& player, int type, int id);

// Takes goods from the player, and counts them as used if there is a field for that (`playCurrencyUsed`,
// `goldUsed`, `supplyUsed`, `ticketUsed`, `itemUsed`). Returns false and takes nothing if there isn't enough.
// Free gems are used before bought ones.
[[nodiscard]] bool Pay(Player& player, int type, int id, const BigInt& count);

// Gives goods to the player. Goods that no player owns, such as a guild's experience, must be granted by the
// request's handler itself.
void Grant(Player& player, int type, int id, const BigInt& count);
void Grant(Player& player, const std::vector<nReward>& rewards);
void Grant(Player& player, const std::vector<nGoods>& goods);

// `part` is GoodsType::ArmorCap to ArmorGlove.
std::vector<cArmor>& ArmorOf(Player& player, int part);
// Adds the piece with a new id, which none of the player's pieces has ever had.
cArmor& GrantArmor(Player& player, cArmor piece);

// Returns the player's row with this id, or null if there is none.
template <class List>
auto FindRow(List& rows, int id) -> decltype(rows->data()) {
    if (rows)
        for (auto& row : *rows)
            if (row.sid == id) return &row;
    return nullptr;
}

// Returns the player's row with this id, and adds it if it is missing.
template <class Row>
Row& FindOrAddRow(Rows<Row>& rows, int id) {
    if (Row* row = FindRow(rows, id)) return *row;
    Row& added = (rows ? *rows : rows.emplace()).emplace_back();
    added.sid = id;
    return added;
}

#pragma once

#include <array>
#include <span>
#include <string_view>

#include "data/records/move_type.h"

struct cGoodsData;

// A row of the table of goods in goods_kinds.cpp. It is used for master tables, the amounts at the top of
// screens, the list of the player's goods, and the hints that tell where to get more.
struct GoodsKind {
    enum class Holdings { None, Currencies, Tickets };  // The tab that lists it in the player's goods.

    int type = 0;
    int id = 0;                         // 0 for all ids of the type.
    std::string_view name;              // The name in tables ("Gold") and in scene files ("gold").
    int cGoodsData::* count = nullptr;  // The player's amount. Null if cGoodsData has no int for it.
    Holdings holdings = Holdings::None;
    std::array<eMoveType, 3> sources{};  // The screens where players get it.

    static std::span<const GoodsKind> All();
    static const GoodsKind* Find(int type, int id);  // Returns the row of the id or of the whole type.
    static const GoodsKind* Find(std::string_view name);
};

#pragma once

#include <array>
#include <span>
#include <string_view>

#include "data/records/move_type.h"

struct cGoodsData;

// Everything that is known of one kind of goods, in one row of the table in goods_kinds.cpp: tables, the
// amounts in a screen's head, the list of holdings and the hints where to get more all go by it.
struct GoodsKind {
    enum class Holdings { None, Currencies, Tickets };  // the tab of the holdings screen that lists it

    int type = 0;
    int id = 0;                         // 0: every id of that type
    std::string_view name;              // in tables ("Gold") and scene files ("gold")
    int cGoodsData::* count = nullptr;  // null for what isn't a plain count of that record
    Holdings holdings = Holdings::None;
    std::array<eMoveType, 3> sources{};  // the screens where players get it

    static std::span<const GoodsKind> All();
    static const GoodsKind* Find(int type, int id);  // the row of that id, or of its whole type
    static const GoodsKind* Find(std::string_view name);
};

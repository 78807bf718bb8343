#pragma once

#include <vector>

#include "data/records/move_type.h"

// The groups in which the rows below are looked up: by id, by id, and by type.
enum class eGoodsType { Currency = 0, EventCurrency = 1, Etc = 10 };

// Where a player can get goods of one kind: up to three screens to jump to.
struct GoodsData {
    int goodsType = 0;
    int goodsId = 0;
    eMoveType moveType1 = eMoveType::None;
    eMoveType moveType2 = eMoveType::None;
    eMoveType moveType3 = eMoveType::None;

    static std::vector<GoodsData> LoadAllGoodsData();
    static std::vector<GoodsData> LoadCurrencyData();  // the screen's first tab
    static std::vector<GoodsData> LoadTicketData();    // its second tab
};

#pragma once

#include <string>
#include <vector>

#include "ui/popups/game_popup.h"

class GoodsGrid;
class Particles;
struct nGoods;

// The rank that a season ended with, and what it brought.
class RankRewardPopup : public GamePopup {
public:
    // The heading tells whose rank it is.
    static void Open(std::string title, int rank, const std::vector<nGoods>& goods,
                     const char* heading = "all_ranklast");

    void Bind(Binder& bind) override;

private:
    Particles* confetti_ = nullptr;
    Label *heading_ = nullptr, *rank_ = nullptr;
    GoodsGrid* goods_ = nullptr;
};

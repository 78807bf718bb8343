#pragma once

#include <string>
#include <vector>

#include "ui/popups/game_popup.h"

class GoodsGrid;
class Particles;
struct nGoods;

// Shows the rank at the end of a season and its rewards.
class RankRewardPopup : public GamePopup {
public:
    // `heading` is the key of the text above the rank, which says whose rank it is.
    static void Open(std::string title, int rank, const std::vector<nGoods>& goods,
                     const char* heading = "all_ranklast");

    void Bind(Binder& bind) override;

private:
    Particles* confetti_ = nullptr;
    Label *heading_ = nullptr, *rank_ = nullptr;
    GoodsGrid* goods_ = nullptr;
};

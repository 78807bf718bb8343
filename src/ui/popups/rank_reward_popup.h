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
    static void Open(std::string title, int rank, const std::vector<nGoods>& goods);

    void Bind(Binder& bind) override;

private:
    Particles* confetti_ = nullptr;
    Label* rank_ = nullptr;
    GoodsGrid* goods_ = nullptr;
};

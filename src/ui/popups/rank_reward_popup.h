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
    static void Open(std::string title, int rank, const std::vector<nGoods>& goods);

    void Bind(Binder& bind) override;

private:
    Particles* confetti_ = nullptr;
    Label* rank_ = nullptr;
    GoodsGrid* goods_ = nullptr;
};

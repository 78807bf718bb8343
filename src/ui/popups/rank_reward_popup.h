#pragma once

#include <string>
#include <vector>

#include "ui/popups/game_popup.h"

class GoodsItem;
class Particles;
struct nGoods;

// The rank that a season ended with, and what it brought.
class RankRewardPopup : public GamePopup {
public:
    void Bind(Binder& bind) override;
    void OpenPopupRankRew(std::string title, int rank, const std::vector<nGoods>& goods);

private:
    Particles* ptcRankRew = nullptr;
    Label* txtRankRewRank = nullptr;
    std::vector<GoodsItem*> goodsRankRews;
};

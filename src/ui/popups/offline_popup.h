#pragma once

#include <vector>

#include "ui/popups/game_popup.h"

class GoodsItem;
struct nGoods;

// Greets a returning player with what the hero earned meanwhile.
class OfflinePopup : public GamePopup {
public:
    void Bind(Binder& bind) override;
    void OpenPopupOffline(int seconds, const std::vector<nGoods>& goods);

private:
    Label* txtTime = nullptr;
    std::vector<GoodsItem*> goods_;
};

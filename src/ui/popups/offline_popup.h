#pragma once

#include <cstdint>
#include <vector>

#include "ui/popups/game_popup.h"

class GoodsGrid;
struct nGoods;

// Shows a returning player what the hero earned meanwhile, and for how much time of the absence.
class OfflinePopup : public GamePopup {
public:
    static void Open(int64_t secondsAway, const std::vector<nGoods>& goods);

    void Bind(Binder& bind) override;
    void OnPopupsHidden() override { Close(); }

private:
    Label* time_ = nullptr;
    GoodsGrid* goods_ = nullptr;
};

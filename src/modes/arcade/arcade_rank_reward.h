#pragma once

#include "engine/scene/component.h"

class GoodsGrid;
class Image;
class Label;
struct dRankRew;

// A line with the rewards for a range of ranks.
class ArcadeRankReward : public Component {
public:
    // `hasPlayer` is true if the player's rank is in this range.
    void Show(const dRankRew& row, bool hasPlayer);

    void Bind(Binder& bind) override;

private:
    Image* background_ = nullptr;
    Label* ranks_ = nullptr;
    GoodsGrid* rewards_ = nullptr;
};

#pragma once

#include "engine/scene/component.h"

class GoodsItem;
class Image;
class Label;
struct dRankRew;

// The reward for a range of ranks.
class ArcadeRankReward : public Component {
public:
    // `hasPlayer` is true if the player's rank is in this range.
    void Show(const dRankRew& row, bool hasPlayer);

    void Bind(Binder& bind) override;

private:
    Image* background_ = nullptr;
    Label* ranks_ = nullptr;
    GoodsItem* reward_ = nullptr;
};

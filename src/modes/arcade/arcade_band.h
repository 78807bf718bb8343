/*
 * A cell for one band, filled by Show, which uses the parts that Bind has found before.
 */
#pragma once

#include "engine/scene/component.h"

class GoodsItem;
class Image;
class Label;
struct dRankRew;

// What a band of ranks earns.
class ArcadeBand : public Component {
public:
    void Show(const dRankRew& band, bool own);

    void Bind(Binder& bind) override;

private:
    Image* back_ = nullptr;
    Label* ranks_ = nullptr;
    GoodsItem* reward_ = nullptr;
};

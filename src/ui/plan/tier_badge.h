#pragma once

#include "engine/scene/component.h"

class Image;

// The emblem of an arena tier, with its numeral I to III. Tiers count from 1.
class TierBadge : public Component {
public:
    void Show(int tier);  // 0 hides it.

    void Bind(Binder& bind) override;

private:
    Image *emblem_ = nullptr, *numeral_ = nullptr;
};

#pragma once

#include "engine/scene/component.h"

class Image;

// The emblem of an arena tier. Each emblem stands for three tiers, which a numeral from I to III tells apart.
// Tiers count from 1.
class TierBadge : public Component {
public:
    void Show(int tier);  // 0 hides it.

    void Bind(Binder& bind) override;

private:
    Image *emblem_ = nullptr, *numeral_ = nullptr;
};

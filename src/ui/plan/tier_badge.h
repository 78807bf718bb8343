#pragma once

#include "engine/scene/component.h"

class Image;

// The emblem of an arena tier, from 1 on, with its numeral I to III. What lies in it follows its size.
class TierBadge : public Component {
public:
    void Show(int tier);  // 0: none

    void Bind(Binder& bind) override;

private:
    Image *emblem_ = nullptr, *numeral_ = nullptr;
};

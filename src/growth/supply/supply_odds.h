#pragma once

#include "engine/scene/component.h"

// The odds of each rarity at the supply's level and at the next. A tap opens those of all levels, with the
// grades.
class SupplyOdds : public Component {
public:
    void Draw();

    void Bind(Binder& bind) override;

private:
    Object *rows_ = nullptr, *levels_ = nullptr;
};

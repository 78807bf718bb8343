#pragma once

#include "engine/scene/component.h"

// Shows the odds of each rarity of armor at the current supply level and at the next one. A tap opens a popup
// with these odds at every level, and with the odds of the armor's grades, which are shown as stars.
class SupplyOdds : public Component {
public:
    void Draw();

    void Bind(Binder& bind) override;

private:
    Object *rarityRows_ = nullptr, *levelRow_ = nullptr;
};

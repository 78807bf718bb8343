#pragma once

#include "engine/scene/component.h"
#include "store/changes.h"

class Label;

// Shows the player's gold and gems on the main layer.
class GoodsBar : public Component {
public:
    void Bind(Binder& bind) override;
    void Created() override;

private:
    void Refresh();

    Label *gold_ = nullptr, *gems_ = nullptr;
    ListenerGuard currencyListener_;
};

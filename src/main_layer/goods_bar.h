#pragma once

#include "engine/base/big_int.h"
#include "engine/scene/component.h"
#include "store/changes.h"

class Label;

// Shows the player's gold and gems on the main layer. A gain is animated.
class GoodsBar : public Component {
public:
    void Bind(Binder& bind) override;
    void Created() override;

private:
    struct Amount {
        std::string (*format)(const BigInt&) = nullptr;
        Label* label = nullptr;
        Object* icon = nullptr;
        BigInt value;
        void Set(const BigInt& amount, bool animated);
    };
    void Refresh(bool animated);

    Amount gold_, gems_;
    ListenerGuard currencyListener_;
};

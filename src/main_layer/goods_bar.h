#pragma once

#include "engine/base/big_int.h"
#include "engine/scene/component.h"
#include "store/changes.h"

class Label;

// Gold and gems on the main layer. They follow the store, and a gain is seen to arrive.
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
        void Set(const BigInt& to, bool rolls);
    };
    void Refresh(bool rolls);

    Amount gold_, gems_;
    ListenerGuard currencies_;
};

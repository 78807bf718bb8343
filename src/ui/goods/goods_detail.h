#pragma once

#include <array>

#include "engine/scene/object.h"

class GoodsItem;
class Label;
enum class eMoveType;

// What a kind of goods is, how much the player holds, and up to three ways to the screens where it is got.
class GoodsDetail : public Component {
public:
    void Bind(Binder& bind) override;
    void Show(int type, int id);

private:
    struct Way {
        Object *row = nullptr, *button = nullptr;
        Label* place = nullptr;
        eMoveType jump{};
    };
    void Go(int way);

    GoodsItem* tile_ = nullptr;
    Label *name_ = nullptr, *description_ = nullptr;
    std::array<Way, 3> ways_;
};

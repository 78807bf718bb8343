#pragma once

#include <array>

#include "data/records/goods.h"
#include "engine/scene/object.h"

class GoodsItem;
class Label;
enum class eMoveType;

// Describes a kind of goods: its name, the amount that the player has, and up to three screens where he gets
// more.
class GoodsDetail : public Component {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;  // Updates the amount, which changes while the hero fights.
    void Show(int type, int id);

private:
    struct Source {
        Object* row = nullptr;
        Label* screenName = nullptr;
        eMoveType jump{};
    };
    void OpenSource(int index);

    nGoods goods_;  // As they are shown.
    GoodsItem* tile_ = nullptr;
    Label *name_ = nullptr, *description_ = nullptr;
    std::array<Source, 3> sources_;
};

#pragma once

#include <array>
#include <functional>

#include "engine/scene/object.h"

class GoodsItem;
class Label;
enum class eMoveType;
struct GoodsData;

// What a kind of goods is, how much the player holds, and up to three ways to the screens where it is got.
class GoodsDetail : public Component {
public:
    void Show(const GoodsData& goods);
    std::function<void(eMoveType)> onMove;  // a way was taken

    void Bind(Binder& bind) override;

private:
    void Move(int n);

    GoodsItem* goods_ = nullptr;
    Label *txtName = nullptr, *txtDesc = nullptr;
    std::array<Object*, 3> MoveContent{};
    std::array<eMoveType, 3> targets_{};
};

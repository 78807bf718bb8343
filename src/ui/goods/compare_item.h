#pragma once

#include <array>

#include "engine/scene/object.h"

class GoodsItem;
class Image;
class Label;
struct cArmor;

// One piece of armour with all its values.
class CompareItem : public Component {
public:
    void SetData(const cArmor& armor);
    void SetLock(bool shown);
    void Bind(Binder& bind) override;

private:
    Image* imgTitle = nullptr;
    GoodsItem* goodsItem = nullptr;
    Object* lock_ = nullptr;
    Label *txtName = nullptr, *txtLv = nullptr;
    std::array<Label*, 3> values_{};  // attack, life, defence
    std::array<Label*, 4> txtExtraTs{}, txtExtras{};
};

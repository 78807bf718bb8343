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
    void Show(const cArmor& armor, bool locked);
    void Bind(Binder& bind) override;

private:
    Image* plate_ = nullptr;
    GoodsItem* tile_ = nullptr;
    Object* lock_ = nullptr;
    Label* name_ = nullptr;
    std::array<Label*, 3> values_{};  // attack, life, defence
    std::array<Label*, 4> extraNames_{}, extraValues_{};
};

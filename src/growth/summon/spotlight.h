#pragma once

#include "engine/scene/component.h"

class GoodsItem;
class Image;
class Label;
class Particles;
struct SummonedItem;

// Shows a single rare or new item of a summon, large and with its name.
class Spotlight : public Component {
public:
    float Show(const SummonedItem& item);  // Returns for how many seconds it should stay.
    void Hide();

    void Bind(Binder& bind) override;

private:
    GoodsItem* picture_ = nullptr;
    Image *rays_ = nullptr, *glow_ = nullptr;
    Label* name_ = nullptr;
    Object* newMark_ = nullptr;
    Particles* confetti_ = nullptr;
};

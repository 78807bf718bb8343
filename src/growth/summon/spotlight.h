#pragma once

#include "engine/scene/component.h"

class GoodsItem;
class Image;
class Label;
class Particles;
struct Find;

// The stage on which a great find stands alone, with its name.
class Spotlight : public Component {
public:
    float Present(const Find& find);  // answers the seconds that it deserves
    void Hide();

    void Bind(Binder& bind) override;

private:
    GoodsItem* picture_ = nullptr;
    Image *rays_ = nullptr, *glow_ = nullptr;
    Label* name_ = nullptr;
    Object* new_ = nullptr;
    Particles* confetti_ = nullptr;
};

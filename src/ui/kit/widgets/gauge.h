#pragma once

#include <string>

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Image;
class Label;
class Slider;

// A bar with a text. It turns green and shows an arrow when what it counts is enough to do something with.
class Gauge : public Component {
public:
    void Set(float share, std::string text, bool ready = false);
    void SetCount(int have, int need);  // "2 / 5", ready once it is full
    void SetCount(int have, int need, bool ready);
    void SetMax();

    void Bind(Binder& bind) override;

private:
    float BehindSlash(float share) const;

    Slider* bar_ = nullptr;
    Image* fill_ = nullptr;
    Label* text_ = nullptr;
    Object* arrow_ = nullptr;
    SpriteRef plain_, ready_;
};

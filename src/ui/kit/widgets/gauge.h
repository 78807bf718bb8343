#pragma once

#include <string>

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Image;
class Label;
class Slider;

// A progress bar with a text. When the count is high enough for an action, the bar turns green and shows
// an arrow.
class Gauge : public Component {
public:
    void Set(float fraction, std::string text, bool ready = false);
    void SetCount(int owned, int needed);  // "2 / 5". It is ready when it is full.
    void SetCount(int owned, int needed, bool ready);
    void SetMax();  // Shows a full bar with the text "Max".

    void Bind(Binder& bind) override;

private:
    Slider* bar_ = nullptr;
    Image* fill_ = nullptr;
    Label* text_ = nullptr;
    Object* arrow_ = nullptr;
    SpriteRef normalSprite_, readySprite_;
};

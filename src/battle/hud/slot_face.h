#pragma once

#include <string>

class HudParts;
class Image;
class Object;

// A skill's place on the bar: empty, or with the picture and the frame of what is in it.
class SlotFace {
public:
    SlotFace(const HudParts& parts, const std::string& path);
    explicit SlotFace(Object& place);  // on a screen, with the same parts
    void Show(int kind, int id);       // a kind is its goods type; an id below 1: none
    Object* Icon() const;

private:
    Object* empty_;
    Image *frame_, *icon_;
    int id_ = -2;
};

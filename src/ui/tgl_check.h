#pragma once

#include "engine/geometry.h"
#include "engine/scene/component.h"

class Graphic;

// Colours a toggle's picture and text by its state.
class tglCheck : public Component {
public:
    void ColorChange(bool on);
    void Bind(Binder& bind) override;
    void Created() override;

private:
    Graphic *image = nullptr, *text = nullptr;
    Color on_ = Color::White(), off_ = Color::Bytes(166, 166, 166, 178);
};

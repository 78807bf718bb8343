#pragma once

#include "engine/scene/component.h"

class Graphic;

// Colours a toggle's picture and text by its state.
class CheckToggle : public Component {
public:
    virtual void ColorChange(bool on);
    void Bind(Binder& bind) override;
    void Created() override;

protected:
    Graphic *image = nullptr, *text = nullptr;
};

// One whose picture is black, on or off.
class CheckToggleImage : public CheckToggle {
public:
    void ColorChange(bool on) override;
    void Bind(Binder& bind) override;
};

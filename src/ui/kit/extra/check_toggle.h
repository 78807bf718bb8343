#pragma once

#include "engine/scene/component.h"

class Graphic;

// Colors a toggle's picture by its state, and its text black. Not used by the game today.
class CheckToggle : public Component {
public:
    virtual void Paint(bool on);
    void Bind(Binder& bind) override;
    void Created() override;

protected:
    Graphic *image_ = nullptr, *text_ = nullptr;
};

// Colors a toggle's picture black in both states. The toggle needs no text.
class CheckToggleImage : public CheckToggle {
public:
    void Paint(bool on) override;
    void Bind(Binder& bind) override;
};

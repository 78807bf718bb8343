#pragma once

#include "ui/kit/touch_stick.h"

// Steers the hero on the field. Arena and night survival are fought without it.
class VirtualPad : public TouchStick {
public:
    VirtualPad() { current = this; }
    ~VirtualPad() override {
        if (current == this) current = nullptr;
    }
    static bool isTouchScreen() { return current && current->istouch; }  // a finger is down on it

private:
    bool Allowed() const override;
    static inline VirtualPad* current = nullptr;
};

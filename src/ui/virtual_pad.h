#pragma once

#include "ui/touch_stick.h"

// Steers the hero on the field. Arena and night survival are fought without it.
class VirtualPad : public TouchStick {
public:
    VirtualPad() { curMgr = this; }
    ~VirtualPad() override {
        if (curMgr == this) curMgr = nullptr;
    }
    static bool isTouchScreen() { return curMgr && curMgr->istouch; }  // a finger is down on it

private:
    bool Allowed() const override;
    static inline VirtualPad* curMgr = nullptr;
};

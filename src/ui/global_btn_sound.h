#pragma once

#include "engine/scene/component.h"

// The sound of a pressed button, for buttons that have no code: click="GlobalBtnSound.SFXBtnPress; …".
class GlobalBtnSound : public Component {
public:
    void Bind(Binder& bind) override;
    static void SFXBtnPress();
};

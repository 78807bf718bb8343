#pragma once

#include "engine/scene/component.h"

// The sound of a pressed button, for buttons that have no code: click="ButtonSound.Play; …".
class ButtonSound : public Component {
public:
    void Bind(Binder& bind) override;
    static void Play();
};

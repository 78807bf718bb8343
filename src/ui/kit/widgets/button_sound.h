#pragma once

#include "engine/scene/component.h"

// Plays the sound of a pressed button. A screen file can call it, too: click="ButtonSound.Play; …".
class ButtonSound : public Component {
public:
    void Bind(Binder& bind) override;
    static void Play();
};

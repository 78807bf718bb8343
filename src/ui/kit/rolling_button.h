#pragma once

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

// Shows whether the battle uses skills by itself.
class RollingButton : public Component {
public:
    void Bind(Binder& bind) override;
    void Frame() override;

private:
    SpriteRef autoSprite, nonAutoSprite;
};

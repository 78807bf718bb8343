#pragma once

#include "engine/scene/object.h"

enum class eMonsterType;

// Keeps an element of the interface over something in the battle's world.
class TraceTarget : public Component {
public:
    void SetTarget(Object* target, float offsetY);  // in world units above it
    void ReSetoffsetY(eMonsterType kind);           // as high as that kind is

    void Shown() override { SetPosition(); }
    void LateFrame() override { SetPosition(); }

private:
    void SetPosition();
    Ref<Object> trfTarget;
    float fOffsetY = 0;
};

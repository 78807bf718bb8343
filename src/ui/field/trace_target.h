#pragma once

#include "engine/scene/object.h"

enum class eMonsterType;

// Keeps an element of the interface over something in the battle's world.
class TraceTarget : public Component {
public:
    void SetTarget(Object* target, float height);  // in world units above it
    void SetHeightOf(eMonsterType kind);           // as high as that kind is

    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    Ref<Object> target_;
    float height_ = 0;
};

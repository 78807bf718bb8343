#pragma once

#include "engine/scene/object.h"

// Keeps an element of the interface over another one beside it.
class TraceUi : public Component {
public:
    void SetTarget(Object* target, float offsetY);

    void Shown() override { SetPosition(); }
    void LateFrame() override { SetPosition(); }

private:
    void SetPosition();
    Ref<Object> trfTarget;
    float fOffsetY = 0;
};

#pragma once

#include "engine/scene/component.h"

class Lines;

// Where attack, health and defence come from, and all other stats: four lists side by side.
class StatDetailsPanel : public Component {
public:
    void Draw();

    void Bind(Binder& bind) override;

private:
    Lines *attack_ = nullptr, *health_ = nullptr, *defense_ = nullptr, *other_ = nullptr;
};

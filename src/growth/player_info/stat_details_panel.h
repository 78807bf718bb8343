#pragma once

#include "engine/scene/component.h"

class InfoLines;

// Lists where attack, health and defense come from, and other stats, in four columns.
class StatDetailsPanel : public Component {
public:
    void Draw();

    void Bind(Binder& bind) override;

private:
    InfoLines *attack_ = nullptr, *health_ = nullptr, *defense_ = nullptr, *other_ = nullptr;
};

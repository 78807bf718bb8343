#pragma once

#include <string>

#include "engine/scene/component.h"

class Gauge;
class GoodsItem;
class Label;
class InfoLines;

// The pane that describes the selected item: picture, name, level, gauge and lines of text. Screen files put
// buttons into its child "buttons".
class DetailPane : public Component {
public:
    GoodsItem* picture = nullptr;
    Gauge* gauge = nullptr;
    InfoLines* lines = nullptr;

    InfoLines& Show(std::string name, std::string level = {});  // Clears the lines and returns them.

    void Bind(Binder& bind) override;

private:
    Label *name_ = nullptr, *level_ = nullptr;
};

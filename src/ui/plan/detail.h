#pragma once

#include <string>

#include "engine/scene/component.h"

class Gauge;
class GoodsItem;
class Label;
class Lines;

// The pane of the chosen one: its picture, name, level and bar, then lines. Its buttons go into "buttons".
class Detail : public Component {
public:
    GoodsItem* picture = nullptr;
    Gauge* gauge = nullptr;
    Lines* lines = nullptr;

    Lines& Show(std::string name, std::string level = {});  // the lines, cleared

    void Bind(Binder& bind) override;

private:
    Label *name_ = nullptr, *level_ = nullptr;
};

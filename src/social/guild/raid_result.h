#pragma once

#include <vector>

#include "engine/scene/object.h"

class GoodsGrid;
class Label;
class Particles;
struct nGoods;

// The result of a raid with its rewards, shown over the guild's screen. The boss's health is divided into
// steps, and `step` is the number of the one that the hero has reached.
class RaidResult : public Component {
public:
    void Show(int step, int points, const std::vector<nGoods>& goods);
    void Close();
    bool IsOpen() const { return object->IsActiveSelf(); }

    void Bind(Binder& bind) override;

private:
    Label *step_ = nullptr, *points_ = nullptr;
    GoodsGrid* goods_ = nullptr;
    Particles* confetti_ = nullptr;
};

#pragma once

#include <vector>

#include "engine/scene/object.h"

class GoodsGrid;
class Label;
class Particles;
struct nGoods;

// The result of a raid with its rewards, shown over the guild's screen. `step` is the step of the boss's
// health that the hero has reached, from 1.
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

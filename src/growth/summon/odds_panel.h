#pragma once

#include <vector>

#include "engine/scene/component.h"

class Button;
class GoodsItem;
class Label;
struct SummonKind;

// What a summon may bring: the odds and the reward of one level, through which the arrows leaf; of treasures,
// which have no levels, the chance of each.
class OddsPanel : public Component {
public:
    void Show(const SummonKind& kind);  // at the player's own level
    void Draw();

    void Bind(Binder& bind) override;

private:
    void Leaf(int by);
    void DrawLevel();
    void DrawRarities();
    void DrawTreasures();

    const SummonKind* kind_ = nullptr;
    int level_ = 1;
    Button *previous_ = nullptr, *next_ = nullptr;
    Label *title_ = nullptr, *message_ = nullptr, *outlook_ = nullptr;
    GoodsItem* reward_ = nullptr;
    Object *levels_ = nullptr, *rarities_ = nullptr, *grades_ = nullptr, *treasures_ = nullptr,
           *idol_ = nullptr;
};

#pragma once

#include "engine/scene/component.h"

class Button;
class GoodsGrid;
class GoodsItem;
class Label;
struct SummonKind;

// The odds of a summon. It shows the odds and the reward of one summon level, and arrows to the other levels.
// Treasures have no levels and are equally likely, which the panel says instead.
class SummonOddsPanel : public Component {
public:
    void Show(const SummonKind& kind);  // Selects the player's summon level, which the next Draw shows.
    void Draw();

    void Bind(Binder& bind) override;

private:
    void ChangeLevel(int step);
    void DrawLevel();
    void DrawRarities();
    void DrawTreasures();

    const SummonKind* kind_ = nullptr;
    int shownLevel_ = 1;
    Button *previous_ = nullptr, *next_ = nullptr;
    Label* title_ = nullptr;
    GoodsItem* reward_ = nullptr;
    GoodsGrid* treasurePictures_ = nullptr;
    Object *levels_ = nullptr, *rarities_ = nullptr, *grades_ = nullptr, *treasures_ = nullptr;
};

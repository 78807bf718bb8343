#pragma once

#include <vector>

#include "growth/kit/stats.h"
#include "ui/plan/plan_screen.h"

class GoodsItem;
class Image;
class Label;
struct PlayerFacts;

// What one's own page and another player's share (template "PlayerPage"): a card over the hero, what he
// carries, and a table beside it.
class PlayerPage : public PlanScreen {
public:
    void Bind(Binder& bind) override;

protected:
    void DrawPlayer(const PlayerFacts& facts);
    void DrawTable(const std::vector<StatLine>& table);

private:
    void DrawEquipment(const PlayerFacts& facts);

    Image* icon_ = nullptr;
    Label *name_ = nullptr, *title_ = nullptr, *guild_ = nullptr;
    std::vector<GoodsItem*> gear_, skills_, pets_;  // gear: the weapon, then the armour
    Lines* table_ = nullptr;
};

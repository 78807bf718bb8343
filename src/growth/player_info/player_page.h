#pragma once

#include <vector>

#include "growth/kit/stat_line.h"
#include "ui/plan/plan_screen.h"

class GoodsItem;
class Image;
class Label;
struct PlayerPageData;

// The base of the player's own page and of another player's (template "PlayerPage"): a card above the hero,
// his equipment, and a table beside it.
class PlayerPage : public PlanScreen {
public:
    void Bind(Binder& bind) override;

protected:
    void DrawPlayer(const PlayerPageData& data);
    void DrawTable(const std::vector<StatLine>& table);

private:
    void DrawEquipment(const PlayerPageData& data);

    Image* icon_ = nullptr;
    Label *name_ = nullptr, *title_ = nullptr, *guild_ = nullptr;
    std::vector<GoodsItem*> gear_, skills_, pets_;  // Gear is the weapon, then the armor.
    InfoLines* table_ = nullptr;
};

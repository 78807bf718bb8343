#pragma once

#include <vector>

#include "growth/kit/held_level_up.h"
#include "store/families/char_stats.h"
#include "ui/plan/tab_panel.h"

class BuyRow;
class RecyclingView;
class Tabs;

// A row for each stat that costs gold, or level points, with a button that buys levels; and tabs for how many
// levels it buys at once.
class StatLinesPanel : public TabPanel {
public:
    StatLinesPanel(PlanScreen& screen, DataHandler::PaidWith paidWith)
        : TabPanel(screen), paidWith_(paidWith) {}

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override { following_.Stop(); }
    bool Badge() const override;  // Returns whether a row's button can buy something.

private:
    bool ForGold() const { return paidWith_ == DataHandler::PaidWith::Gold; }
    const OrderedMap<int, dCharStat>& Lines() const;
    bool IsOpen(const dCharStat& line) const;
    BigInt Held() const;
    bool BuysMost() const;
    int Stride(const dCharStat& line) const;
    BigInt Price(const dCharStat& line, int levels) const;
    std::string Condition(const dCharStat& line) const;
    Routine FollowEarnings();
    void DrawRow(BuyRow& row, const dCharStat& line);
    void Raise(BuyRow& row, int id);

    DataHandler::PaidWith paidWith_;
    HeldLevelUp levelUp_{screen_};
    RecyclingView* list_ = nullptr;
    Tabs* multiplier_ = nullptr;
    BigInt drawnWith_;
    std::vector<int> order_;  // Stays the same, so that no row moves while the player holds its button.
    Routine following_;
};

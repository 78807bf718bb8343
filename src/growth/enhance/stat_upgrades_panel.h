#pragma once

#include <vector>

#include "growth/kit/level_up_batcher.h"
#include "store/families/char_stats.h"
#include "ui/plan/tab_panel.h"

class BuyRow;
class RecyclingView;
class Tabs;

// The tab for stats that are trained with gold, or the one for those that cost level points. Each stat has a
// row with a button that buys levels. Tabs below the hero choose how many levels it buys at once.
class StatUpgradesPanel : public TabPanel {
public:
    StatUpgradesPanel(PlanScreen& screen, DataHandler::PaidWith paidWith)
        : TabPanel(screen), paidWith_(paidWith) {}

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    bool HasBadge() const override;

private:
    bool IsForGold() const { return paidWith_ == DataHandler::PaidWith::Gold; }
    const OrderedMap<int, dCharStat>& StatRows() const;
    bool IsUnlocked(const dCharStat& stat) const;
    int LevelsPerStep(const dCharStat& stat) const;
    BigInt Price(const dCharStat& stat, int levels) const;
    std::string UnlockCondition(const dCharStat& stat) const;
    void DrawRow(BuyRow& row, const dCharStat& stat);
    void BuyStep(BuyRow& row, int id);

    DataHandler::PaidWith paidWith_;
    LevelUpBatcher levelUpBatcher_{screen_};
    RecyclingView* list_ = nullptr;
    Tabs* multiplierTabs_ = nullptr;
    std::vector<int> orderedIds_;  // Stays the same, so that no row moves while the player holds its button.
};

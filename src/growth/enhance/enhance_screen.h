#pragma once

#include <array>

#include "data/store/changes.h"
#include "growth/kit/held_level_up.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Label;
class StatLinesPanel;
class StatListPanel;
class TreasurePanel;

// Where the hero is trained: stats for gold, stats for level points, and treasures.
class EnhanceScreen : public PlanScreen {
public:
    enum { Gold, Points, Treasures };

    void Bind(Binder& bind) override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    bool TabBadge(int tab) const override;
    std::string TabLock(int tab) const override;
    int InnerView() const override;
    void CloseInnerView() override;

    void AskReset();
    Routine Reset();

    HeldLevelUp levelUp_{*this};
    std::array<StatLinesPanel*, 2> lines_{};  // by tab
    TreasurePanel* treasures_ = nullptr;
    StatListPanel* stats_ = nullptr;
    Label* points_ = nullptr;
    CostButton* reset_ = nullptr;
    Listening levelGained_;
};

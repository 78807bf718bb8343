#pragma once

#include "growth/enhance/points_panel.h"
#include "growth/enhance/treasure_panel.h"
#include "store/changes.h"
#include "ui/plan/tab_panel_screen.h"

class Image;
class StatTotalsPanel;

// Trains the hero, with a tab each for stats that cost gold, stats that cost level points, and treasures.
class EnhanceScreen : public TabPanelScreen {
public:
    void Bind(Binder& bind) override;

private:
    enum { Gold, Points, Treasures };

    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    std::string TabLockReason(int tab) const override;
    int InnerViewCode() const override;
    void CloseInnerView() override;

    StatUpgradesPanel gold_{*this, DataHandler::PaidWith::Gold};
    PointsPanel points_{*this};
    TreasurePanel treasures_{*this};
    StatTotalsPanel* statTotals_ = nullptr;
    Image* playerIcon_ = nullptr;
    ListenerGuard levelListener_;
};

#pragma once

#include "growth/enhance/points_panel.h"
#include "growth/enhance/treasure_panel.h"
#include "store/changes.h"
#include "ui/plan/panel_screen.h"

class Image;
class StatListPanel;

// Trains the hero, with a tab each for stats that cost gold, stats that cost level points, and treasures.
class EnhanceScreen : public PanelScreen {
public:
    void Bind(Binder& bind) override;

private:
    enum { Gold, Points, Treasures };

    void Opened(const Opening& opening) override;
    void Closed() override;
    std::string TabLock(int tab) const override;
    int InnerView() const override;
    void CloseInnerView() override;

    StatLinesPanel gold_{*this, DataHandler::PaidWith::Gold};
    PointsPanel points_{*this};
    TreasurePanel treasures_{*this};
    StatListPanel* stats_ = nullptr;
    Image* icon_ = nullptr;
    ListenerGuard levelGained_;
};

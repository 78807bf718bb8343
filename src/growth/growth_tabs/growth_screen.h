#pragma once

#include "growth/growth_tabs/awakening_panel.h"
#include "growth/growth_tabs/mask_panel.h"
#include "growth/growth_tabs/robots_panel.h"
#include "store/changes.h"
#include "ui/plan/tab_panel_screen.h"

// Growth, with a tab each for awakening, masks and robots. It is unlocked together with the Trial of
// Awakening. A jump selects the tab.
class GrowthScreen : public TabPanelScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments& arguments) const override;
    void EverySecond() override;

private:
    enum { Awakening, Masks, Robots };

    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    std::string TabLockReason(int tab) const override;
    int InnerViewCode() const override { return awakening_.IsAutoRerollOpen() ? Code() + 1 : 0; }
    void CloseInnerView() override { awakening_.CloseAutoReroll(); }

    AwakeningPanel awakening_{*this};
    MaskPanel masks_{*this};
    RobotsPanel robots_{*this};
    ListenerGuard dungeonListener_, strengthListener_;
};

#pragma once

#include "growth/hub/awakening_panel.h"
#include "growth/hub/mask_panel.h"
#include "growth/hub/robots_panel.h"
#include "store/changes.h"
#include "ui/plan/panel_screen.h"

// Growth, with a tab each for awakening, masks and robots. It is unlocked together with the awakening's
// trial. A jump selects the tab.
class HubScreen : public PanelScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockedText(const Opening& opening) const override;
    void EverySecond() override;

private:
    enum { Awakening, Masks, Robots };

    void Opened(const Opening& opening) override;
    void Closed() override;
    std::string TabLock(int tab) const override;
    int InnerView() const override { return awakening_.Automatic() ? Code() + 1 : 0; }
    void CloseInnerView() override { awakening_.Leave(); }

    AwakeningPanel awakening_{*this};
    MaskPanel masks_{*this};
    RobotsPanel robots_{*this};
    ListenerGuard trials_;
    eBattleType battle_{};  // The type of battle a second ago.
};

#pragma once

#include "store/changes.h"
#include "ui/screens/game_screen.h"

class CostButton;
class Label;
class RecyclingView;
class Tabs;

// The mailbox: letters that wait, and those that were claimed. The store keeps both lists for five minutes.
class MailScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    bool Badge() const override;
    void Refresh() override;
    void EveryMinute() override { Refresh(); }
    void LanguageChanged() override { Refresh(); }

private:
    enum Tab { New, Claimed };

    void Opened(const Opening&) override;
    void ShowTab();
    Routine Fetch();
    void ClaimOne(int index);
    void ClaimAll();

    Tabs* tabs_ = nullptr;
    RecyclingView* list_ = nullptr;
    Label *empty_ = nullptr, *hint_ = nullptr;
    CostButton* claimAll_ = nullptr;
    ListenerGuard count_;
};

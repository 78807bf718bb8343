#pragma once

#include "ui/screens/game_screen.h"

class CostButton;
class Label;
class RecyclingView;
class Tabs;

// The mailbox, with a tab for unclaimed letters and one for claimed ones. A list that is older than five
// minutes is loaded again when the player opens it.
class MailScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    bool HasBadge() const override;
    void Refresh() override;
    void EveryMinute() override { Refresh(); }
    void LanguageChanged() override { Refresh(); }

private:
    enum Tab { Unclaimed, Claimed };

    void Opened(const ScreenArguments&) override;
    void ShowTab();
    Routine Fetch();
    void ClaimOne(int index);
    void ClaimAll();

    Tabs* tabs_ = nullptr;
    RecyclingView* list_ = nullptr;
    Label *empty_ = nullptr, *hint_ = nullptr;
    CostButton* claimAll_ = nullptr;
};

#pragma once

#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Countdown;
class Label;
class PassLevel;
class RecyclingView;
struct dPass;

// The passes: a tab for this month's and four for permanent ones. Long passes have pages, and a claim is for
// one page.
class PassScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void EverySecond() override;
    void NewDay() override { PassesChanged(); }

private:
    void Opened(const Opening& opening) override;
    void TabEntered() override;
    void Draw() override;
    bool TabBadge(int tab) const override;

    const dPass* Pass() const;  // Returns null if there is no pass for this month.
    int Page() const { return pages_->Chosen(); }
    int FirstOpenPage() const;
    void ShowPage();
    void DrawPages();
    void PassesChanged();
    void LeaveEmptyTab();
    void Claim();

    RecyclingView* levels_ = nullptr;
    PassLevel* last_ = nullptr;
    Tabs* pages_ = nullptr;
    Countdown* ends_ = nullptr;
    CostButton* claim_ = nullptr;
    Object* name_ = nullptr;
    Label *nameText_ = nullptr, *endsCaption_ = nullptr, *progressName_ = nullptr, *progress_ = nullptr,
          *description_ = nullptr, *reached_ = nullptr;
    int64_t progressShown_ = 0;
    ListenerGuard month_;
};

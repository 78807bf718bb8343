#pragma once

#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Countdown;
class Label;
class PassLevel;
class RecyclingView;
struct dPass;

// The passes: a tab for this month's and four for permanent ones. The levels of a long pass are on
// several pages, and a claim is for one page.
class PassScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void EverySecond() override;
    void NewDay() override { OnPassesChanged(); }

private:
    bool ConfirmOpen(const ScreenArguments& arguments) override;
    void Opened(const ScreenArguments& arguments) override;
    void TabEntered() override;
    void Draw() override;
    bool TabHasBadge(int tab) const override;

    const dPass* CurrentPass() const;  // Returns the tab's pass, or null if there is none.
    int CurrentPage() const { return firstPage_ + pages_->Selected(); }
    int FirstPageWithUnclaimedLevels() const;
    void SelectPage(int page);
    void ShowPage();
    void DrawPages();
    void OnPassesChanged();
    void LeaveEmptyTab();
    void Claim();

    RecyclingView* levels_ = nullptr;
    PassLevel* lastLevel_ = nullptr;
    Tabs* pages_ = nullptr;
    Countdown* endCountdown_ = nullptr;
    CostButton* claim_ = nullptr;
    Object* nameBanner_ = nullptr;
    Label *nameText_ = nullptr, *endsCaption_ = nullptr, *progressName_ = nullptr, *progress_ = nullptr,
          *description_ = nullptr;
    int shownPass_ = 0;  // Its id.
    int firstPage_ = 0;  // The page of the first button.
    int64_t shownProgress_ = 0;
    ListenerGuard eventsListener_;
};

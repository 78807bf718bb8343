#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/tween.h"
#include "ui/plan/tabs.h"
#include "ui/screens/game_screen.h"

class Amounts;
class Avatar;
class TabPanel;

// The base of full screens. They share one layout, the plan (template "PlanScreen"): a head with title and
// amounts, a rail of tabs, the stage with the hero or another subject, and the sheet with lists and buttons.
// This class handles the tabs with their red dots, locks, codes and jumps, the help and the animations; a
// derived screen draws its sheet. Screen files can use click="Jump(204)", with the number of an eMoveType.
// With set.live="true" a screen is redrawn every second, for contents that the fight behind it changes.
class PlanScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;  // An override calls this one first.
    bool HasBadge() const override;    // Returns true if any unlocked tab has a red dot.
    void LanguageChanged() override { Refresh(); }
    void EverySecond() override;

    void Refresh() override;                        // Updates red dots and locks, then calls Draw.
    void PlayHop();                                 // The figure glows and hops, as after a level-up.
    void PlayPose();                                // The figure shows off new equipment.
    void ShowBackdrop(const std::string& picture);  // Replaces the one that the screen file names.
    // Plays the button's sound, calls the action and redraws the screen.
    void RunTapAction(const std::function<void()>& action);

protected:
    // Called when the screen opens and when the tab changes. Fill lists and select items here.
    virtual void TabEntered() {}
    virtual void Draw() {}  // Called after TabEntered, and whenever the shown data may have changed.
    // Called at each refresh and once a second, also while the screen is closed, for the red dot of the
    // button that opens it.
    virtual bool TabHasBadge(int /*tab*/) const { return false; }
    virtual std::string TabLockReason(int /*tab*/) const { return {}; }  // Empty if it is unlocked.

    // Adds a button handler that calls RunTapAction, but does nothing while the screen is busy.
    void BindTap(Binder& bind, std::string_view name, std::function<void()> action);
    int CurrentTab() const { return rail->Selected(); }

    // An override of Opened, SetPresent or Destroyed must call the one of this class, too.
    void Opened(const ScreenArguments& arguments) override;
    void SetPresent(bool present) override;
    void Destroyed() override;
    int Code() const override;

    Tabs* rail = nullptr;
    Amounts* amounts = nullptr;
    Avatar* avatar = nullptr;

private:
    friend class TabPanel;
    const TabButton::Settings& CurrentTabSettings() const {
        return rail->Count() > 0 ? rail->At(CurrentTab()).settings : screenSettings_;
    }
    const std::string& HelpKey() const {
        return CurrentTabSettings().help.empty() ? screenSettings_.help : CurrentTabSettings().help;
    }
    void Jump(eMoveType jump);
    void EnterTab();
    void UpdateRail();
    Routine KeepRailUpdated();
    void SetPartsActive(bool active);
    void SetSlideProgress(float progress);  // At 0 the parts are almost invisible, at 1 in place.
    void PlayPageTurn();

    TabButton::Settings screenSettings_;
    Object *dimmer_ = nullptr, *frame_ = nullptr, *sheet_ = nullptr, *stage_ = nullptr,
           *railBackground_ = nullptr, *head_ = nullptr, *helpButton_ = nullptr, *backdrop_ = nullptr;
    std::string shownBackdrop_;
    Vec2 frameRestPosition_, sheetRestPosition_, railRestPosition_, dimmerRestPosition_, dimmerRestSize_;
    float slideProgress_ = 0;
    bool redrawsEverySecond_ = false;
    bool isSelectingFirstTab_ = false;
    Tween slideTween_, pageTurnTween_;
    Routine railUpdates_;
    std::vector<TabPanel*> tabPanels_;  // Each panel adds itself.
};

#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/tween.h"
#include "ui/plan/tabs.h"
#include "ui/screens/game_screen.h"

class Amounts;
class Avatar;
class PowerPlate;

// A screen on the plan that all share (template "PlanScreen"): a head with title and amounts, a rail of tabs,
// the stage (the hero, or what the screen is about) and the sheet. Tabs, their dots, locks, codes and jumps,
// help and motion happen here; a screen draws what lies on its sheet. Its file may say click="Jump(204)", and
// set.live="true" to redraw the screen every second, because the fight behind it goes on counting.
class PlanScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;  // an override calls this one first
    bool Badge() const override;       // true if any unlocked tab has a red dot
    void LanguageChanged() override { Refresh(); }
    void EverySecond() override;

    void Refresh() override;                        // updates red dots and locks, then calls Draw
    void Cheer();                                   // the figure glows and hops, after something has grown
    void Pose();                                    // the figure shows off what it has put on
    void ShowBackdrop(const std::string& picture);  // in place of the one that its file names
    // Plays the button's sound, calls the action and redraws the screen.
    void Tapped(const std::function<void()>& action);

protected:
    virtual void TabEntered() {}  // called at each opening and tab change: fill lists and select here
    virtual void Draw() {}        // called after that, and whenever the shown data may have changed
    virtual bool TabBadge(int /*tab*/) const { return false; }     // also called once a second
    virtual std::string TabLock(int /*tab*/) const { return {}; }  // what unlocks it; empty if it is open

    // Adds a button handler that does nothing while the screen is busy, see Tapped.
    void OnTap(Binder& bind, std::string_view name, std::function<void()> action);
    int Tab() const { return rail->Chosen(); }

    // Overrides must call these methods too.
    void Opened(const Opening& opening) override;
    void Present(bool present) override;
    int Code() const override;

    Tabs* rail = nullptr;
    Amounts* amounts = nullptr;
    Avatar* avatar = nullptr;
    PowerPlate* power = nullptr;  // null if the file has another plate

private:
    const TabButton::View& TabView() const { return rail->Count() > 0 ? rail->At(Tab()).view : view_; }
    const std::string& HelpKey() const { return TabView().help.empty() ? view_.help : TabView().help; }
    void Jump(eMoveType jump);
    void EnterTab();
    void DrawRail();
    Routine WatchRail();
    void SwitchParts(bool on);
    void Slide(float way);  // 0 is off the screen, 1 in place
    void TurnPage();

    TabButton::View view_;
    Object *dimmer_ = nullptr, *frame_ = nullptr, *sheet_ = nullptr, *stage_ = nullptr, *railBack_ = nullptr,
           *head_ = nullptr, *help_ = nullptr, *backdrop_ = nullptr;
    std::string backdropShown_;
    Vec2 frameHome_, sheetHome_, railHome_, dimmerHome_, dimmerSize_;
    float way_ = 0;
    bool live_ = false;
    bool entering_ = false;  // true while Opened chooses the tab
    Tween motion_, turning_;
    Routine watching_;
};

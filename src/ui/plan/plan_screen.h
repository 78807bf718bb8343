#pragma once

#include <string>

#include "engine/scene/tween.h"
#include "ui/plan/tabs.h"
#include "ui/screens/game_screen.h"

class Amounts;
class Avatar;
class PowerPlate;

// A screen on the plan that all share (template "PlanScreen"): a head with title and amounts, a rail of tabs,
// the stage with the one it is about, and the sheet. Tabs, their dots, locks, codes and jumps, help and
// motion happen here; a screen draws what lies on its sheet. Its file may say click="Jump(204)".
class PlanScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;  // an override calls this one first
    bool Badge() const override;       // of any tab that is open to the player
    void LanguageChanged() override { Refresh(); }

    void Refresh() override;  // badges, locks and Draw
    void Cheer();             // something has grown: the figure glows and hops
    void Pose();              // it wears something new

protected:
    virtual void TabEntered() {}  // at each opening and each change of tab: fill the shelf, choose on it
    virtual void Draw() {}        // after that, and whenever what it shows may have changed
    virtual bool TabBadge(int /*tab*/) const { return false; }     // asked once a second too
    virtual std::string TabLock(int /*tab*/) const { return {}; }  // what opens it; empty once it is open

    int Tab() const { return rail->Chosen(); }

    // An override of one of these calls it too.
    void Opened(const Opening& opening) override;
    void Present(bool present) override;
    int Code() const override;

    Tabs* rail = nullptr;
    Amounts* amounts = nullptr;
    Avatar* avatar = nullptr;
    PowerPlate* power = nullptr;  // null where the file has another plate

private:
    const TabButton::View& TabView() const { return rail->Count() > 0 ? rail->At(Tab()).view : view_; }
    const std::string& HelpKey() const { return TabView().help.empty() ? view_.help : TabView().help; }
    void ShowBackdrop(const std::string& picture);
    void Jump(eMoveType jump);
    void EnterTab();
    void DrawRail();
    Routine WatchRail();
    void SwitchParts(bool on);
    void Slide(float way);  // 0: gone, 1: in its place
    void TurnPage();

    TabButton::View view_;
    Object *dimmer_ = nullptr, *frame_ = nullptr, *sheet_ = nullptr, *stage_ = nullptr, *railBack_ = nullptr,
           *head_ = nullptr, *help_ = nullptr, *backdrop_ = nullptr;
    std::string backdropShown_;
    Vec2 frameHome_, sheetHome_, railHome_, dimmerHome_, dimmerSize_;
    float way_ = 0;
    bool entering_ = false;  // the tab is being chosen for an opening
    Tween motion_, turning_;
    Routine watching_;
};

#pragma once

#include <limits>

#include "store/changes.h"
#include "ui/kit/game_listener.h"
#include "ui/popups/game_popup.h"

class GameScreen;
class Group;

// Announces maintenance as long as the server does, below the bars of the fight. On a full screen it would
// cover buttons, so it disappears there after some seconds. Windows and the menu hide it.
class NoticeToast : public GamePopup, public GameListener {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;
    void LanguageChanged() override;

private:
    static constexpr double Never = std::numeric_limits<double>::infinity();

    void ShowNotice();
    void UpdatePosition();

    ListenerGuard noticeListener_;
    Group* group_ = nullptr;
    const GameScreen* coveringScreen_ = nullptr;  // The screen that covers the fight, or null.
    double hideTime_ = Never;                     // The Time::RealSeconds at which it disappears.
    unsigned viewChangeCount_ = 0;                // ViewChanges::Count at the last UpdatePosition.
};

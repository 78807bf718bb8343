#pragma once

#include <limits>

#include "store/changes.h"
#include "ui/kit/play_listener.h"
#include "ui/popups/game_popup.h"

class GameScreen;
class Group;

// Announces maintenance as long as the server does, below the bars of the fight. On a full screen it would
// cover buttons, so it disappears there after some seconds. Windows and the menu hide it.
class NoticeToast : public GamePopup, public PlayListener {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;
    void LanguageChanged() override;

private:
    static constexpr double Never = std::numeric_limits<double>::infinity();

    void Tell();
    void Place();

    ListenerGuard notices_;
    Group* group_ = nullptr;
    const GameScreen* below_ = nullptr;  // The screen that covers the fight, or null.
    double hiddenAt_ = Never;            // Real time.
    unsigned views_ = 0;                 // ViewChanges::Count at the last UpdatePosition.
};

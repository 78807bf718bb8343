#pragma once

#include <limits>

#include "store/changes.h"
#include "ui/kit/play_listener.h"
#include "ui/popups/game_popup.h"

class GameScreen;
class Group;

// Shows a coming maintenance for as long as the server announces it, below the fight's bars. In the head of a
// full screen it covers buttons, so it stays there for some seconds only. Windows and the menu hide it.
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
    const GameScreen* below_ = nullptr;  // the screen that covers the fight
    double hiddenAt_ = Never;            // in real time
    unsigned views_ = 0;                 // as they were when it found its place
};

#pragma once

#include "store/changes.h"
#include "ui/kit/play_listener.h"
#include "ui/popups/game_popup.h"

// Shows a coming maintenance for as long as the server announces it: below the fight's bars, or in the head
// of the full screen that is open.
class NoticeToast : public GamePopup, public PlayListener {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;
    void LanguageChanged() override;

private:
    void Tell();
    void Place();

    Listening notices_;
    unsigned views_ = 0;  // as they were when it found its place
};

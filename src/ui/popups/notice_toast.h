#pragma once

#include "store/changes.h"
#include "ui/kit/game_listener.h"
#include "ui/popups/game_popup.h"

// Announces maintenance as long as the server does, below the bars of the fight or in the head of a screen.
class NoticeToast : public GamePopup, public GameListener {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;
    void LanguageChanged() override;

private:
    void ShowNotice();
    void UpdatePosition();

    ListenerGuard noticeListener_;
    unsigned viewChangeCount_ = 0;  // ViewChanges::Count at the last UpdatePosition.
};

#pragma once

#include "store/changes.h"
#include "ui/popups/game_popup.h"

// Shows a coming maintenance for as long as the server announces it.
class NoticeToast : public GamePopup {
public:
    void Bind(Binder& bind) override;

private:
    Listening notices_;
};

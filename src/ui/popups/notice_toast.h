#pragma once

#include "ui/popups/game_popup.h"

// A notice of the server that stays until it is withdrawn.
class NoticeToast : public GamePopup {
public:
    void Bind(Binder& bind) override;
    void ServerNoticeOpen(std::string message);
    void ServerNoticeClose() { Close(); }
};

#pragma once

#include "ui/qz_popup.h"

// A notice of the server that stays until it is withdrawn.
class QZPpNoticeToast : public QZPopup {
public:
    void Bind(Binder& bind) override;
    void ServerNoticeOpen(std::string message);
    void ServerNoticeClose() { Close(); }
};

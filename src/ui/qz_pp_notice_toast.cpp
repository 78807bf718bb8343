/*
 * Fills a masked label with the message and opens it; no button or timer is set up here.
 */
#include "ui/qz_pp_notice_toast.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(QZPpNoticeToast)

void QZPpNoticeToast::Bind(Binder& bind) {
    bind.Part("imgMask/txtMsg", txtMsg);
}

void QZPpNoticeToast::ServerNoticeOpen(std::string message) {
    Say(txtMsg, std::move(message), nullptr);
    Open();
}

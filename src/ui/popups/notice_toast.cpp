#include "ui/popups/notice_toast.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(NoticeToast)

void NoticeToast::Bind(Binder& bind) {
    bind.Part("imgMask/txtMsg", txtMsg);
}

void NoticeToast::ServerNoticeOpen(std::string message) {
    Say(txtMsg, std::move(message), nullptr);
    Open();
}

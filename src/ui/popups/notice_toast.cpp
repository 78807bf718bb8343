#include "ui/popups/notice_toast.h"

#include "engine/ui/screen_file.h"
#include "store/families/notices.h"

REGISTER_COMPONENT(NoticeToast)

void NoticeToast::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    notices_ = Changes::Listen(Change::UpdateNotice, [this](int announced) {
        if (announced)
            Show({.message = DataHandler::UpdateNoticeText()}, {});
        else
            Close();
    });
}

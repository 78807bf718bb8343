#include "ui/popups/notice_toast.h"

#include <algorithm>

#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/notices.h"
#include "ui/kit/view_changes.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(NoticeToast)

namespace {

constexpr Vec2 BelowBars{0, -100}, InHead{-190, -20};  // from the middle of the screen's upper edge
constexpr float BesideText = 80;                       // for its sign and its edges

}  // namespace

void NoticeToast::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    notices_ = Changes::Listen(Change::UpdateNotice, [this](int announced) {
        if (announced)
            Tell();
        else
            Close();
    });
}

void NoticeToast::LateFrame() {
    if (views_ != ViewChanges::Count()) Place();
}

void NoticeToast::LanguageChanged() {
    if (IsOpen()) Tell();
}

void NoticeToast::Tell() {
    Show({.message = DataHandler::UpdateNoticeText()}, {});
    Place();
}

void NoticeToast::Place() {
    views_ = ViewChanges::Count();
    const bool covered = std::ranges::any_of(Screens::All(), [](const GameScreen* screen) {
        return screen->IsOpen() && screen->Row().kind == ScreenKind::Full;
    });
    object->SetAnchored(covered ? InHead : BelowBars);
    object->SetSize({message_->TextSize().x + BesideText, object->Rectangle().size.y});
}

#include "ui/popups/notice_toast.h"

#include <algorithm>

#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/notices.h"
#include "ui/kit/view_changes.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(NoticeToast)

namespace {

// Positions relative to the middle of the screen's upper edge.
constexpr Vec2 PositionBelowBars{0, -100}, PositionInHead{-115, -20};
constexpr float HorizontalPadding = 80;  // The space for the icon and the edges.

// Returns whether a screen covers the fight. Overlays don't count, except for the menu.
bool IsFightCovered() {
    return std::ranges::any_of(Screens::All(), [](const GameScreen* screen) {
        return screen->IsOpen() &&
               (screen->Row().kind != ScreenKind::Overlay || screen->Row().name == "Menu");
    });
}

}  // namespace

void NoticeToast::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    noticeListener_ = Changes::Listen(Change::UpdateNotice, [this](int announced) {
        if (announced)
            ShowNotice();
        else
            Close();
    });
}

void NoticeToast::LateFrame() {
    if (viewChangeCount_ != ViewChanges::Count()) UpdatePosition();
}

void NoticeToast::LanguageChanged() {
    if (IsOpen()) ShowNotice();
}

void NoticeToast::ShowNotice() {
    Show({.message = DataHandler::GetUpdateNoticeText()}, {});
    UpdatePosition();
}

void NoticeToast::UpdatePosition() {
    viewChangeCount_ = ViewChanges::Count();
    object->SetAnchoredPosition(IsFightCovered() ? PositionInHead : PositionBelowBars);
    object->SetSize({message_->TextSize().x + HorizontalPadding, object->GetPlacement().size.y});
}

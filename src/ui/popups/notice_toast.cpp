#include "ui/popups/notice_toast.h"

#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/notices.h"
#include "ui/kit/view_changes.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(NoticeToast)

namespace {

// Positions relative to the middle of the screen's upper edge.
constexpr Vec2 PositionBelowBars{0, -100}, PositionInHead{-190, -20};
constexpr float HorizontalPadding = 80;  // The space for the icon and the edges.

// Returns the topmost screen over the fight, or null. Overlays don't count, except for the menu.
const GameScreen* FindCoveringScreen() {
    for (const GameScreen* screen : Screens::All())
        if (screen->IsOpen() && (screen->Row().kind != ScreenKind::Overlay || screen->Row().name == "Menu"))
            return screen;
    return nullptr;
}

// Returns the real time at which a screen that has opened over the fight hides the notice. 0 hides it
// at once.
double HideTimeUnder(const GameScreen& screen) {
    constexpr double secondsInHead = 5;
    return screen.Row().kind == ScreenKind::Full ? Time::RealSeconds() + secondsInHead : 0;
}

}  // namespace

void NoticeToast::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    group_ = object->Get<Group>();
    noticeListener_ = Changes::Listen(Change::UpdateNotice, [this](int announced) {
        if (announced)
            ShowNotice();
        else
            Close();
    });
}

void NoticeToast::LateFrame() {
    if (viewChangeCount_ != ViewChanges::Count()) UpdatePosition();
    group_->alpha = Time::RealSeconds() < hideTime_ ? 1 : 0;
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
    const GameScreen* screen = FindCoveringScreen();
    if (coveringScreen_ != screen) {
        coveringScreen_ = screen;
        hideTime_ = screen ? HideTimeUnder(*screen) : Never;
    }
    object->SetAnchoredPosition(screen ? PositionInHead : PositionBelowBars);
    object->SetSize({message_->TextSize().x + HorizontalPadding, object->EditPlacement().size.y});
}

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

constexpr Vec2 BelowBars{0, -100}, InHead{-190, -20};  // From the middle of the screen's upper edge.
constexpr float BesideText = 80;                       // For the icon and the edges.

// Returns the topmost screen over the fight, or null.
const GameScreen* Covering() {
    for (const GameScreen* screen : Screens::All())
        if (screen->IsOpen() && (screen->Row().kind != ScreenKind::Overlay || screen->Row().name == "Menu"))
            return screen;
    return nullptr;
}

// Returns the real time at which a screen that has opened over the fight hides the notice.
double EndBelow(const GameScreen& screen) {
    constexpr double secondsInHead = 5;
    return screen.Row().kind == ScreenKind::Full ? Time::Real() + secondsInHead : 0;
}

}  // namespace

void NoticeToast::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    group_ = object->Get<Group>();
    notices_ = Changes::Listen(Change::UpdateNotice, [this](int announced) {
        if (announced)
            Tell();
        else
            Close();
    });
}

void NoticeToast::LateFrame() {
    if (views_ != ViewChanges::Count()) Place();
    group_->alpha = Time::Real() < hiddenAt_ ? 1 : 0;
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
    const GameScreen* screen = Covering();
    if (below_ != screen) {
        below_ = screen;
        hiddenAt_ = screen ? EndBelow(*screen) : Never;
    }
    object->SetAnchored(screen ? InHead : BelowBars);
    object->SetSize({message_->TextSize().x + BesideText, object->Rectangle().size.y});
}

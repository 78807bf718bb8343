/*
 * Runs one routine that changes the label's text between two fades, and ends it before starting
 * another, so that two routines never drive the label at once.
 */
#include "social/chat/chat_notices.h"

#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/language.h"
#include "store/families/notices.h"

REGISTER_COMPONENT(ChatNotices)

namespace {

constexpr float FadeSeconds = 0.5f, ReadingSeconds = 4;

}  // namespace

void ChatNotices::Bind(Binder& bind) {
    bind.Part("text", text_);
}

void ChatNotices::Restart() {
    rotation_.Stop();
    rotation_ = Rotate();
}

Routine ChatNotices::Rotate() {
    const std::vector<dChatNotice> notices = DataHandler::GetChatNotices();
    const auto showNotice = [&] {
        // The index only grows, and the remainder picks the notice: with 3 notices, index 7 shows
        // the second.
        text_->SetText(notices.empty() ? ""
                                       : notices[noticeIndex_ % notices.size()].GetMsg(Language::Saved()));
    };
    showNotice();
    // A routine that was stopped during a fade may have left the text transparent.
    text_->color.a = 1;
    while (notices.size() > 1) {
        co_await Seconds(ReadingSeconds);
        Tween::Fade(text_->object, 0, FadeSeconds);
        co_await Seconds(FadeSeconds);
        ++noticeIndex_;
        showNotice();
        Tween::Fade(text_->object, 1, FadeSeconds);
        co_await Seconds(FadeSeconds);
    }
}

/*
 * Redraws its line only when WorldChat's revision has changed, and shortens the newest message
 * until it fits the label.
 */
#include "social/chat/chat_preview.h"

#include "core/format_string.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "social/chat/world_chat.h"
#include "store/derived/texts.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(ChatPreview)

void ChatPreview::Bind(Binder& bind) {
    bind.Part("line", line_);
    bind.Part("line/text", text_);
}

void ChatPreview::LateFrame() {
    const WorldChat* chat = WorldChat::Current();
    // The drawn revision starts at -1, below any real one, so the first frame with a chat draws
    // the line or hides it.
    if (!chat || drawnRevision_ == chat->Revision()) return;
    drawnRevision_ = chat->Revision();
    line_->SetActive(!chat->Messages().empty());
    if (chat->Messages().empty()) return;
    const nChatMessage& newest = chat->Messages().back();
    const std::string text = FormatString::GetChatMessageSmall(newest.playerTitle, newest.AuthorName(),
                                                               newest.msg, newest.IsFromGame());
    text_->SetText(text);
    // Tries the whole length first and then one character less each time, so the longest text that
    // fits remains.
    for (int length = Text::Length(text); text_->IsOverflowing() && length > 0; --length)
        text_->SetText(FormatString::CutEllipsis(text, length));
    text_->color = newest.IsFromGame() ? TextColors::Value : TextColors::Plain;
}

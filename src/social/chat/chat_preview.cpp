#include "social/chat/chat_preview.h"

#include "core/format_string.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "social/chat/chat_texts.h"
#include "social/chat/world_chat.h"
#include "store/derived/texts.h"
#include "ui/kit/ink.h"

REGISTER_COMPONENT(ChatPreview)

namespace {

constexpr double ServiceSeconds = 8;

}  // namespace

void ChatPreview::Bind(Binder& bind) {
    bind.Part("line", line_);
    bind.Part("line/text", text_);
}

void ChatPreview::LateFrame() {
    const WorldChat* chat = WorldChat::Current();
    if (!chat || drawn_ == chat->Revision()) return;
    drawn_ = chat->Revision();
    CancelDelay(hiding_);
    line_->SetActive(!chat->Messages().empty());
    if (chat->Messages().empty()) return;
    const nChatMessage& newest = chat->Messages().back();
    const std::string text =
        FormatString::GetChatMessageSmall(newest.userCode, newest.playerTitle, ChatTexts::Author(newest),
                                          ChatTexts::Message(newest), newest.IsService());
    text_->SetText(text);
    for (int length = Text::Length(text); text_->Cut() && length > 0; --length)
        text_->SetText(FormatString::CutEllipsis(text, length));
    text_->color = newest.IsService() ? Ink::Value : Ink::Plain;
    if (newest.IsService()) hiding_ = Delay(ServiceSeconds, [this] { line_->SetActive(false); });
}

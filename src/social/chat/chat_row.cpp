#include "social/chat/chat_row.h"

#include "assets/assets.h"
#include "data/records/chat.h"
#include "data/store/player.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "social/chat/chat_texts.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(ChatRow)

void ChatRow::Bind(Binder& bind) {
    bind.Part("back", back_);
    bind.Part("face", face_);
    bind.Part("author", author_);
    bind.Part("message", message_);
    bind.Part("select", select_);
    bind.Part("actions", actions_);
    bind.Value("own", own_);
    if (back_) plain_ = back_->GetSprite();
    if (message_) width_ = message_->object->LocalRect().width;
    const auto pass = [&bind](std::string_view name, std::function<void()>& action) {
        bind.On(name, [&action](const HandlerValue&) {
            ButtonSound::Play();
            if (const auto call = action) call();  // a copy: drawing anew may replace it
        });
    };
    pass("Choose", onChoose);
    pass("Block", onBlock);
    pass("Report", onReport);
}

void ChatRow::Show(const nChatMessage& message, bool chosen) {
    const bool own = message.userCode == DataHandler::PlayData->userCode;
    back_->SetSprite(own ? own_ : plain_);
    if (message.IsService())
        face_->SetSprite("ui/notice");
    else
        face_->SetSprite(Assets::GetPlayerIcon(message.playerIcon));
    author_->SetText(
        FormatString::GetChatName(0, message.playerTitle, ChatTexts::Author(message), message.IsService()));
    message_->SetText(ChatTexts::Message(message));
    select_->SetActive(chosen);
    actions_->SetActive(chosen);
    const float taken = chosen ? actions_->LocalRect().width : 0;
    message_->object->SetSize({width_ - taken, message_->object->LocalRect().height});
}

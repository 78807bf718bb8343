#include "social/chat/chat_row.h"

#include "assets/assets.h"
#include "data/records/chat.h"
#include "data/records/goods.h"
#include "engine/base/text.h"
#include "engine/input/input.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "ui/kit/developer_log.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(ChatRow)

// Returns the link under the finger, or an empty text. It is only exact for messages of one line.
std::string ChatRow::LinkUnderFinger() const {
    const Vec2 finger = message_->object->WorldMatrix().Inverse() * Input::TouchPosition();
    const size_t caret = message_->NearestCaret(finger.x);
    size_t end = 0;
    for (const std::string& word : Text::Split(message_->Text(), ' ')) {
        end += Text::Characters(word).size() + 1;
        if (caret < end) return word.starts_with("http://") || word.starts_with("https://") ? word : "";
    }
    return {};
}

void ChatRow::Bind(Binder& bind) {
    bind.Part("back", background_);
    bind.Part("face", face_);
    bind.Part("author", author_);
    bind.Part("message", message_);
    bind.Part("select", selectionFrame_);
    bind.Part("actions", actions_);
    bind.Value("own", ownBackground_);
    if (background_) othersBackground_ = background_->GetSprite();
    if (message_) messageWidth_ = message_->object->LocalRect().width;
    const auto connect = [&bind](std::string_view name, std::function<void()>& action) {
        bind.On(name, [&action](const HandlerValue&) {
            ButtonSound::Play();
            // Calls a copy, because the row may be redrawn and replace the action.
            if (const auto call = action) call();
        });
    };
    connect("Choose", onSelect);
    // Writes a tapped link to the log. The game never opens links that players have written.
    bind.On("NoteLink", [this](const HandlerValue&) {
        if (const std::string link = LinkUnderFinger(); !link.empty()) DeveloperLog::Print("Click " + link);
    });
    connect("Block", onBlock);
    connect("Report", onReport);
}

void ChatRow::Show(const nChatMessage& message, bool selected) {
    const bool byPlayer = message.userCode == DataHandler::PlayData->userCode;
    background_->SetSprite(byPlayer ? ownBackground_ : othersBackground_);
    if (message.IsFromGame())
        face_->SetSprite("ui/notice");
    else
        face_->SetSprite(Assets::GetPlayerIcon(message.playerIcon));
    // The player's own name has the same color as the makers'.
    const bool highlighted = byPlayer || message.IsFromGame();
    // GetChatName adds no title to a highlighted name, so the player's own title is added here.
    const std::string title =
        byPlayer ? FormatString::GetGoodsName(GoodsType::Title, message.playerTitle) : "";
    author_->SetText(FormatString::GetChatName(message.playerTitle, message.AuthorName(), highlighted) +
                     title);
    message_->SetText(message.msg);
    selectionFrame_->SetActive(selected);
    actions_->SetActive(selected);
    const float buttonsWidth = selected ? actions_->LocalRect().width : 0;
    message_->object->SetSize({messageWidth_ - buttonsWidth, message_->object->LocalRect().height});
}

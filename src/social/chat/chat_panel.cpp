#include "social/chat/chat_panel.h"

#include <algorithm>

#include "core/banned_words.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "data/rules/chat_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "session/language.h"
#include "session/net/request.h"
#include "social/chat/chat_row.h"
#include "social/chat/report_form.h"
#include "social/chat/world_chat.h"
#include "store/families/conditions.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using LocalizationText::GetText;

void ChatPanel::Bind(Binder& bind) {
    bind.Part("sheet/messages", page_);
    bind.Part("sheet/messages/notice", notice_);
    bind.Part("sheet/messages/list", list_);
    bind.Part("sheet/messages/empty", empty_);
    bind.Part("sheet/messages/field", field_);
    bind.Part("sheet/messages/field/length", length_);
    OnTap(bind, "Send", [this] { Send(); });
    listSize_ = list_->object->Rectangle().size;
    field_->limit = ChatRules::LongestMessage;
    field_->onChange = [this](const std::string& text) { Typed(text); };
    field_->onSubmit = [this](const std::string& text) {
        if (text.empty()) return;
        field_->Focus(true);  // The player may write another message.
        Send();
    };
    field_->onKeyboard = [this](float covered) { MakeRoom(covered); };
}

void ChatPanel::Enter(eMoveType) {
    chosen_ = None;
    list_->Show(0, {});
    Typed(field_->Text());
}

void ChatPanel::ScreenClosed() {
    field_->SetText({});
}

// Removes invalid characters while the player types.
void ChatPanel::Typed(const std::string& text) {
    const std::string allowed = ChatRules::Stripped(text);
    if (allowed != text) return field_->SetText(allowed);
    length_->SetText(Text::Format("{0} / {1}", Text::Length(text), ChatRules::LongestMessage));
}

// Moves the field and the newest messages above a phone's keyboard, and hides the notice meanwhile.
void ChatPanel::MakeRoom(float keyboardHeight) {
    constexpr float sheetMargin = 14, gap = 8;
    page_->SetSize({0, std::min(0.f, sheetMargin - gap - keyboardHeight)});
    notice_->SetActive(keyboardHeight == 0);
    const float noticeHeight = notice_->LocalRect().height + gap;
    list_->object->SetSize(listSize_ + Vec2{0, keyboardHeight > 0 ? noticeHeight : 0});
    chosen_ = None;
    list_->Redraw();
    list_->SetPosition(list_->Range());
}

void ChatPanel::Draw() {
    // The list scrolls to new messages only if it shows the last one and no message is selected.
    const bool scrollsToEnd = chosen_ == None && list_->Position() >= list_->Range() - 1;
    int top = 0;
    while (top < list_->Count() && !list_->Cell(top)) ++top;
    const Object* cell = list_->Cell(top);
    const float position = list_->Position(), height = cell ? cell->LocalRect().height : 0;
    const int topMessageId = cell ? messages_[top].id : 0;

    messages_ = WorldChat::Current()->Messages();
    if (std::ranges::count(messages_, chosen_, &nChatMessage::id) == 0) chosen_ = None;
    const int count = int(messages_.size());
    DrawEmpty();
    if (list_->Count() > 0)
        list_->SetCount(count);
    else
        list_->Show<ChatRow>(count, [this](ChatRow& row, int index) { DrawRow(row, messages_[index]); });

    const auto newTop = std::ranges::lower_bound(messages_, topMessageId, {}, &nChatMessage::id);
    const auto removed = float(top - (newTop - messages_.begin()));
    list_->SetPosition(scrollsToEnd ? list_->Range() : position - removed * height);
}

void ChatPanel::DrawEmpty() {
    const WorldChat& chat = *WorldChat::Current();
    empty_->object->SetActive(messages_.empty());
    if (chat.HidesAll())
        empty_->SetText(
            Text::Format(GetText("chat_hidden"), GetText("set_text_lang"), GetText("chat_blocklist")));
    else
        empty_->SetKey(chat.Known() ? "msg_shelf_empty" : "chat_reconnecting");
}

void ChatPanel::DrawRow(ChatRow& row, const nChatMessage& message) {
    row.Show(message, message.id == chosen_);
    const bool byAnother = !message.IsService() && message.userCode != DataHandler::PlayData->userCode;
    row.onChoose = [this, byAnother, id = message.id] {
        chosen_ = byAnother && id != chosen_ ? id : None;
        list_->Redraw();
    };
    row.onBlock = [this, message] { AskToBlock(message); };
    row.onReport = [this, message] { report_.Open(message); };
}

void ChatPanel::AskToBlock(const nChatMessage& message) {
    const auto block = [this, message] {
        WorldChat& chat = *WorldChat::Current();
        if (!chat.filter.Block({message.userCode, message.playerName}))
            return MessagePopup::Open(
                {.message = Text::Format(GetText("chat_blocklimit"), ChatFilter::MostBlocked)});
        chosen_ = None;
        chat.Sift();
        screen_.Refresh();
        Toast::Say("chat_blocked");
    };
    QuestionPopup::Open({.message = GetText("chat_block_confirm"),
                         .yes = block,
                         .title = Text::Plain(message.playerName),
                         .yesText = GetText("chat_block"),
                         .noText = GetText("all_close"),
                         .destroys = true});
}

Routine ChatPanel::Send() {
    const std::string text = field_->Text();
    if (sending_ || Text::Trim(text).empty()) co_return;
    if (!WorldChat::Current()->Connected()) {
        WorldChat::Current()->AskSoon();
        Toast::Say("chat_reconnecting");
        co_return;
    }
    sending_ = true;
    Request request(WorldChat::Quietly);
    const nChatSay message{WorldChat::Current()->Newest(), Language::Saved(), BannedWords::Masked(text)};
    auto news = co_await request.Send(Api::Say, message);
    sending_ = false;
    if (!news) {
        const bool tooFast = request.Error().code == eErrorCode::CHAT_TOO_OFTEN;
        Toast::Say(tooFast ? "chat_toofast" : "chat_reconnecting");
        co_return;
    }
    if (field_->Text() == text) field_->SetText({});
    if (DataHandler::guild.membership->guildId > 0) DataHandler::AddRecord(eCondition::GuildChat, 1);
    chosen_ = None;
    list_->SetPosition(list_->Range());  // Shows the player's own message.
    WorldChat::Current()->Take(std::move(*news));
}

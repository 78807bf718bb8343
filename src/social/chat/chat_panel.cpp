/*
 * Draws a copy of the messages that WorldChat's filter lets through, and keeps the selection and
 * the scroll position while that list changes. Taps on a row select it, ask whether to block its
 * author or open the report form. Blocking applies the filter again, and sending passes the
 * server's answer to WorldChat::AddNews. Both can raise the revision that ChatScreen watches, so
 * new messages reach Draw through a refresh of the screen and not directly from here.
 */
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
    bind.Part("sheet/messages/list", list_);
    bind.Part("sheet/messages/empty", emptyText_);
    bind.Part("sheet/messages/field", field_);
    bind.Part("sheet/messages/field/length", lengthText_);
    BindTap(bind, "Send", [this] { Send(); });
    field_->maxLength = ChatRules::MaxMessageLength;
    field_->onChange = [this](const std::string& text) { OnTyped(text); };
    field_->onSubmit = [this](const std::string& text) {
        // An empty text returns before the field takes the focus back.
        if (text.empty()) return;
        field_->SetFocused(true);  // The player may write another message.
        Send();
    };
}

void ChatPanel::Enter(eMoveType) {
    selectedId_ = None;
    // Nothing has been typed yet, so the counter is set from the text that the field already
    // holds.
    OnTyped(field_->Text());
}

void ChatPanel::ScreenClosed() {
    field_->SetText({});
}

// Removes invalid characters while the player types.
void ChatPanel::OnTyped(const std::string& text) {
    const std::string allowed = ChatRules::RemoveInvalidCharacters(text);
    // The second call must find nothing more to remove, or the calls would never end.
    if (allowed != text) return field_->SetText(allowed);  // Calls this function again.
    lengthText_->SetText(Text::Format("{0} / {1}", Text::Length(text), ChatRules::MaxMessageLength));
}

void ChatPanel::Draw() {
    // The list scrolls to new messages only if it shows the last one and no message is selected.
    const bool scrollsToEnd = selectedId_ == None && list_->Offset() >= list_->MaxOffset() - 1;
    // The first visible row and its message are noted before messages_ is replaced, because the
    // indices may mean other messages afterwards.
    int firstVisible = 0;
    while (firstVisible < list_->Count() && !list_->Cell(firstVisible)) ++firstVisible;
    // Without a cell the row height is 0, so the correction at the end leaves the old offset as it
    // is.
    const Object* cell = list_->Cell(firstVisible);
    const float oldOffset = list_->Offset(), rowHeight = cell ? cell->LocalRect().height : 0;
    const int firstVisibleId = cell ? messages_[firstVisible].id : 0;

    messages_ = WorldChat::Current()->Messages();
    // The selected message may have been filtered out or dropped as too old. Its id must not
    // linger, because a selection keeps the list from scrolling to new messages.
    if (std::ranges::count(messages_, selectedId_, &nChatMessage::id) == 0) selectedId_ = None;
    const int count = int(messages_.size());
    DrawEmptyText();
    // The callback reads messages_ by index whenever a row is drawn, so the list gets its new
    // count only after messages_ has been replaced.
    if (list_->Count() > 0)
        list_->SetCount(count);
    else
        list_->Show<ChatRow>(count, [this](ChatRow& row, int index) { DrawRow(row, messages_[index]); });

    // If the list doesn't scroll to its end, the same messages stay in view, although older ones may have
    // been removed above them.
    const auto sameMessage = std::ranges::lower_bound(messages_, firstVisibleId, {}, &nChatMessage::id);
    // The search relies on ids that ascend, as WorldChat::AddNews keeps them. If the message moved
    // from row 7 to row 5, two rows were removed above it and the offset shrinks by two row
    // heights. If the message itself is gone, the next newer one takes its place.
    const auto removedRows = float(firstVisible - (sameMessage - messages_.begin()));
    list_->SetOffset(scrollsToEnd ? list_->MaxOffset() : oldOffset - removedRows * rowHeight);
}

// Tells three cases apart: messages exist but the filter hides them all, the server has answered
// without any, or it hasn't answered yet.
void ChatPanel::DrawEmptyText() {
    const WorldChat& chat = *WorldChat::Current();
    emptyText_->object->SetActive(messages_.empty());
    if (chat.AreAllHidden())
        emptyText_->SetText(
            Text::Format(GetText("chat_hidden"), GetText("set_text_lang"), GetText("chat_blocklist")));
    else
        emptyText_->SetKey(chat.IsLoaded() ? "msg_shelf_empty" : "chat_reconnecting");
}

void ChatPanel::DrawRow(ChatRow& row, const nChatMessage& message) {
    row.Show(message, message.id == selectedId_);
    const bool byAnother = !message.IsFromGame() && message.userCode != DataHandler::PlayData->userCode;
    row.onSelect = [this, byAnother, id = message.id] {
        // A second tap on the selected message clears the selection, and so does a tap on the
        // player's own message or one from the game.
        selectedId_ = byAnother && id != selectedId_ ? id : None;
        list_->Redraw();
    };
    // The actions hold their own copy of the message, because Draw may replace messages_ before
    // the player taps.
    row.onBlock = [this, message] { ConfirmBlock(message); };
    row.onReport = [this, message] { reportForm_.Open(message); };
}

void ChatPanel::ConfirmBlock(const nChatMessage& message) {
    const auto block = [this, message] {
        WorldChat& chat = *WorldChat::Current();
        // If the list of blocked players is full, the selection and the shown messages stay as
        // they are.
        if (!chat.filter.Block({message.userCode, message.playerName}))
            return MessagePopup::Open(
                {.message = Text::Format(GetText("chat_blocklimit"), ChatFilter::MaxBlocked)});
        selectedId_ = None;
        chat.ApplyFilter();
        screen_.Refresh();
        Toast::OpenByKey("chat_blocked");
    };
    QuestionPopup::Open({.message = GetText("chat_block_confirm"),
                         .yes = block,
                         .title = Text::EscapeMarkup(message.playerName),
                         .yesText = GetText("chat_block"),
                         .noText = GetText("all_close"),
                         .isDestructive = true});
}

Routine ChatPanel::Send() {
    // This copy is compared with the field after the answer, when the player may already have
    // typed something else.
    const std::string text = field_->Text();
    if (sending_ || Text::Trim(text).empty()) co_return;
    // Without a connection nothing is sent and the text stays in the field. FetchSoon shortens the
    // wait until WorldChat tries again.
    if (!WorldChat::Current()->IsConnected()) {
        WorldChat::Current()->FetchSoon();
        Toast::OpenByKey("chat_reconnecting");
        co_return;
    }
    sending_ = true;
    Request request(WorldChat::BackgroundRequest);
    // The newest known id goes along with the text, and the answer is handled like any other news.
    // Only the sent text is masked, not the one in the field.
    const nChatMessageRequest message{WorldChat::Current()->NewestId(), Language::Saved(),
                                      BannedWords::MaskWords(text)};
    auto news = co_await request.Send(Api::SendChatMessage, message);
    sending_ = false;
    if (!news) {
        const bool tooFast = request.Error().code == eErrorCode::CHAT_TOO_OFTEN;
        Toast::OpenByKey(tooFast ? "chat_toofast" : "chat_reconnecting");
        co_return;
    }
    // Clears the field only if it still holds the sent text, so that a message begun during the
    // request isn't lost.
    if (field_->Text() == text) field_->SetText({});
    // One of the guild's quests counts the messages that its members write here.
    if (DataHandler::guild.membership->guildId > 0) DataHandler::AddRecord(eCondition::GuildChat, 1);
    // Both conditions for scrolling to the end must hold before AddNews raises the revision: no
    // selection, and an offset at the end.
    selectedId_ = None;
    list_->SetOffset(list_->MaxOffset());  // Lets Draw scroll on to the player's own message.
    WorldChat::Current()->AddNews(std::move(*news));
}

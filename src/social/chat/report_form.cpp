/*
 * Fills a popup for one message and sends the chosen reason and the note to the server. Open
 * stores the message's id, which Send puts into the report and compares again after the answer.
 * Closing the popup doesn't stop a request, so its result is still shown as a toast.
 */
#include "social/chat/report_form.h"

#include <algorithm>

#include "data/records/api.h"
#include "data/rules/chat_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "session/net/request.h"
#include "social/chat/world_chat.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/toast.h"

void ReportForm::Bind(Binder& bind) {
    bind.Part("report", popup_);
    bind.Part("report/author", author_);
    bind.Parts("report/reasons", reasons_);
    bind.Part("report/note", note_);
    bind.On("CloseReport", [this](const HandlerValue&) {
        ButtonSound::Play();
        Close();
    });
    bind.On("SendReport", [this](const HandlerValue&) {
        ButtonSound::Play();
        Send();
    });
    for (Toggle* reason : reasons_)
        reason->onChange = [](bool on) {
            // A switch that goes off stays silent, so that a change of reason doesn't click twice.
            if (on) ButtonSound::Play();
        };
    note_->maxLength = ChatRules::MaxReportNoteLength;
}

void ReportForm::Open(const nChatMessage& message) {
    messageId_ = message.id;
    author_->SetText(message.playerName);
    // Send needs a reason that is switched on, so the form starts with the first one.
    reasons_.front()->Set(true, false);
    note_->SetText({});
    popup_->SetActive(true);
    ViewChanges::Add();
}

void ReportForm::Close() {
    popup_->SetActive(false);
    ViewChanges::Add();
}

bool ReportForm::IsOpen() const {
    return popup_->IsActiveSelf();
}

// If sending fails, the form stays open with its texts, unless the message has been deleted.
Routine ReportForm::Send() {
    // A second tap during a request sends nothing, even if the form now shows another message.
    if (std::exchange(sending_, true)) co_return;
    // The switches must be in the order of ReportReasons: if the third is on, the index is 2 and
    // picks the third reason.
    const auto reason = size_t(std::ranges::find_if(reasons_, &Toggle::IsOn) - reasons_.begin());
    const nChatReport report{messageId_, std::string(ChatRules::ReportReasons.at(reason)), note_->Text()};
    Request request(WorldChat::BackgroundRequest);
    const auto answer = co_await request.Send(Api::ReportMessage, report);
    sending_ = false;
    const eErrorCode error = request.Error().code;
    const bool tooMany = error == eErrorCode::CHAT_TOO_OFTEN, deleted = error == eErrorCode::EMPTY_DATA;
    Toast::OpenByKey(answer    ? "chat_report_success"
                     : tooMany ? "chat_report_limit"
                     : deleted ? "chat_report_gone"
                               : "chat_reconnecting");
    // The player may have opened the form for another message meanwhile.
    if ((answer || deleted) && report.id == messageId_) Close();
}

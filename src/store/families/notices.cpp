/*
 * Holds the notice board, the chat notices and the maintenance announcement. Setting the
 * announcement does not report it: ReportUpdateNotice has to be called afterwards.
 */
#include "store/families/notices.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "store/changes.h"

namespace DataHandler {

void LoadNoticeTable(std::vector<dNotice> rows) {
    notices.board = std::move(rows);
}

void LoadChatNoticeTable(std::vector<dChatNotice> rows) {
    notices.chat = std::move(rows);
}

const std::vector<dNotice>& GetNotices() {
    // The function returns a reference, so the empty list for the time before loading has to
    // outlive the call.
    static const std::vector<dNotice> none;
    return notices.board ? *notices.board : none;
}

const std::vector<dChatNotice>& GetChatNotices() {
    static const std::vector<dChatNotice> none;
    return notices.chat ? *notices.chat : none;
}

void SetUpdateNoticeInfo(bool isAnnounced, DateTime start, std::string textKey) {
    notices.maintenanceAnnounced = isAnnounced;
    notices.maintenanceStart = start;
    notices.maintenanceText = std::move(textKey);
}

void ReportUpdateNotice() {
    Changes::Report(Change::UpdateNotice, notices.maintenanceAnnounced);
}

std::string GetUpdateNoticeText() {
    // Only the key is stored, so the text is looked up at each call and the start time is put into
    // it.
    return Text::Format(LocalizationText::GetText(notices.maintenanceText),
                        FormatString::TextTimeOfDay(notices.maintenanceStart));
}

}  // namespace DataHandler

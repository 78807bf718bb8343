/*
 * Holds the notices, the chat notices and the announcement of an update, and hands them to the
 * screens. Lists that weren't loaded read as empty.
 */
#include "data/store/notices.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/store/changes.h"
#include "data/store/rows.h"

namespace DataHandler {

void LoadNotice(std::vector<dNotice> rows) {
    notices.noticeDatas = std::move(rows);
}

void LoadChatNotice(std::vector<dChatNotice> rows) {
    notices.chatNoticeDatas = std::move(rows);
}

const std::vector<dNotice>& GetNotices() {
    // Lives as long as the program, so the returned reference stays valid even when nothing was
    // loaded.
    static const std::vector<dNotice> none;
    return notices.noticeDatas ? *notices.noticeDatas : none;
}

const dNotice* GetNotice(int index) {
    return RowAt(GetNotices(), index);
}

const std::vector<dChatNotice>& GetChatNotices() {
    static const std::vector<dChatNotice> none;
    return notices.chatNoticeDatas ? *notices.chatNoticeDatas : none;
}

// Only stores the announcement; listeners hear of it through ReportUpdateNotice. The text is kept
// as a key, and UpdateNoticeText looks it up and puts the start time in at each call.
void SetUpdateNoticeInfo(bool announced, DateTime start, std::string textKey) {
    notices.isNotice = announced;
    notices.startSvCheck = start;
    notices.updateMsg = std::move(textKey);
}

void ReportUpdateNotice() {
    Changes::Report(Change::UpdateNotice, notices.isNotice);
}

std::string UpdateNoticeText() {
    return FormatString::StringFormat(LocalizationText::GetText(notices.updateMsg),
                                      FormatString::TextDateTimeShowClock1(notices.startSvCheck));
}

}  // namespace DataHandler

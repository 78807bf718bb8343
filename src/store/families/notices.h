#pragma once

#include <string>
#include <vector>

#include "data/records/notices.h"

// The notice board, the rules of the chat, and the announcement of a coming maintenance, which the functions
// call "update notice".
namespace DataHandler {

struct NoticeState {
    Rows<dNotice> board;
    Rows<dChatNotice> chat;
    bool maintenanceAnnounced = false;
    DateTime maintenanceStart;
    std::string maintenanceText;  // The key of a text.
};
extern NoticeState notices;

void LoadNoticeTable(std::vector<dNotice> rows);
void LoadChatNoticeTable(std::vector<dChatNotice> rows);
const std::vector<dNotice>& GetNotices();
const std::vector<dChatNotice>& GetChatNotices();

void SetUpdateNoticeInfo(bool isAnnounced, DateTime start, std::string textKey);
void ReportUpdateNotice();  // Reports Change::UpdateNotice.
std::string GetUpdateNoticeText();

}  // namespace DataHandler

#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/language.h"

// An entry of the notice board. If it has no text in the player's language, one in another language is shown.
struct dNotice {
    int id = 0;
    int noticeType = 0;  // Not used.
    std::string titleEN;
    std::string titleKR;
    std::string titleJP;
    std::string titleTW;
    std::string contentEN;
    std::string contentKR;
    std::string contentJP;
    std::string contentTW;
    DateTime startAt;
    DateTime endAt;
    FIELDS(id, noticeType, titleEN, titleKR, titleJP, titleTW, contentEN, contentKR, contentJP, contentTW,
           startAt, endAt)

    const std::string& GetTitle(eLanguage language) const;
    const std::string& GetMsg(eLanguage language) const;
};

struct dNoticeDatas {
    Rows<dNotice> sysNotice;
    FIELDS(sysNotice)
};

// A rule of the chat.
struct dChatNotice {
    std::string contentEN;
    std::string contentKR;
    std::string contentJP;
    std::string contentTW;
    FIELDS(contentEN, contentKR, contentJP, contentTW)

    const std::string& GetMsg(eLanguage language) const;
    static std::vector<dChatNotice> BuiltIn();
};

struct dChatNoticeDatas {
    Rows<dChatNotice> sysNoticeChat;
    FIELDS(sysNoticeChat)
};

#pragma once

#include <string>
#include <vector>

#include "data/records/common_records.h"
#include "data/records/language.h"

// A player whose messages are hidden in the chat.
struct BlockUser {
    std::string UserId;
    std::string PlayerName;
    FIELDS(UserId, PlayerName)
};

struct BlockUsers {
    std::vector<BlockUser> items;
    FIELDS(items)
};

// A chat message, with its author's name, icon and title at that time. If userCode is empty, it comes from
// the game's makers.
struct nChatMessage {
    int id = 0;  // Later messages have higher ids.
    std::string userCode;
    std::string playerName;
    int playerIcon = 0;
    int playerTitle = -1;
    eLanguage lang = eLanguage::English;  // The author's language.
    std::string msg;
    FIELDS(id, userCode, playerName, playerIcon, playerTitle, lang, msg)

    bool IsFromGame() const { return userCode.empty(); }
    std::string AuthorName() const { return IsFromGame() ? "GM" : playerName; }
};

// The new messages, from the oldest to the newest.
struct nChatNews {
    Rows<nChatMessage> messages;
    FIELDS(messages)
};

struct nChatMessageRequest {
    int id = 0;  // The last message that the client has.
    eLanguage lang = eLanguage::English;
    std::string msg;
    FIELDS(id, lang, msg)
};

struct nChatReport {
    int id = 0;  // The reported message.
    std::string reason;
    std::string msg;  // A note by the player who reports it.
    FIELDS(id, reason, msg)
};

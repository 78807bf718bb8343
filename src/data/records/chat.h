#pragma once

#include <string>
#include <vector>

#include "data/records/language.h"
#include "data/records/shapes.h"

// Chat users whose messages the player doesn't want to see.
struct BlockUser {
    std::string UserId;
    std::string PlayerName;
    FIELDS(UserId, PlayerName)
};

struct BlockUsers {
    std::vector<BlockUser> items;
    FIELDS(items)
};

// A message of the world's chat, with its author as he looked then. One without an author is the game's own,
// and its text the key of a text.
struct nChatMessage {
    int id = 0;  // they count up
    std::string userCode;
    std::string playerName;
    int playerIcon = 0;
    int playerTitle = -1;
    eLanguage lang = eLanguage::English;  // in which the author plays
    std::string msg;
    FIELDS(id, userCode, playerName, playerIcon, playerTitle, lang, msg)

    bool IsService() const { return userCode.empty(); }
};

// What is new, in its order.
struct nChatNews {
    Rows<nChatMessage> messages;
    bool alone = false;  // no other player is on this server
    FIELDS(messages, alone)
};

struct nChatSay {
    int id = 0;  // of the last message that the client knows
    eLanguage lang = eLanguage::English;
    std::string msg;
    FIELDS(id, lang, msg)
};

struct nChatReport {
    int id = 0;
    std::string reason;
    std::string msg;
    FIELDS(id, reason, msg)
};

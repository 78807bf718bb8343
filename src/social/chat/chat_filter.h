#pragma once

#include <vector>

#include "data/records/chat.h"

// Hides messages in languages that the player has switched off, and those of players whom he has blocked.
// Both are kept with his hero's files.
class ChatFilter {
public:
    static constexpr int MostBlocked = 50;

    void Load();
    bool Shows(const nChatMessage& message) const;

    const std::vector<BlockUser>& Blocked() const { return blocked_.items; }
    bool Block(BlockUser author);  // false if the list is full
    void Unblock(int place);

    static bool IsOwn(eLanguage language);  // it can't be hidden
    static bool ShowsLanguage(eLanguage language);
    static void ShowLanguage(eLanguage language, bool shown);

private:
    bool Blocks(const std::string& userCode) const;
    void Save() const;

    BlockUsers blocked_;
};

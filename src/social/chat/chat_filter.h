#pragma once

#include <vector>

#include "data/records/chat.h"

// Hides messages of blocked players, and messages in languages that the player has switched off. Both
// settings are saved for each server.
class ChatFilter {
public:
    static constexpr int MostBlocked = 50;

    void Load();
    bool Shows(const nChatMessage& message) const;

    const std::vector<BlockUser>& Blocked() const { return blocked_.items; }
    bool Block(BlockUser author);  // Returns false if the list is full.
    void Unblock(int index);

    static bool IsOwn(eLanguage language);  // The player's own language can't be hidden.
    static bool ShowsLanguage(eLanguage language);
    static void ShowLanguage(eLanguage language, bool shown);

private:
    bool Blocks(const std::string& userCode) const;
    void Save() const;

    BlockUsers blocked_;
};

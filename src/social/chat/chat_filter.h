#pragma once

#include <vector>

#include "data/records/chat.h"

// Hides messages of blocked players, and messages in languages that the player has switched off. Both
// settings are saved for each server.
class ChatFilter {
public:
    static constexpr int MaxBlocked = 50;

    void Load();
    bool ShouldShow(const nChatMessage& message) const;

    const std::vector<BlockUser>& BlockedPlayers() const { return blocked_.items; }
    bool Block(BlockUser author);  // Returns false if the list is full.
    void Unblock(int index);

    static bool IsPlayersLanguage(eLanguage language);  // The player's own language can't be hidden.
    static bool IsLanguageShown(eLanguage language);
    static void SetLanguageShown(eLanguage language, bool shown);

private:
    bool IsBlocked(const std::string& userCode) const;
    void Save() const;

    BlockUsers blocked_;
};

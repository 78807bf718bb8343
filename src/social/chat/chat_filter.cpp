/*
 * Decides which chat messages are shown, by author and language. The blocked list is held in
 * memory and saved at each change, while the language choices are read from the store each time.
 * Both belong to the server's save file.
 */
#include "social/chat/chat_filter.h"

#include <algorithm>

#include "core/global.h"
#include "engine/base/json.h"
#include "engine/base/save_store.h"
#include "session/language.h"
#include "store/families/player.h"

namespace {

std::string KeyOf(eLanguage language) {
    return std::to_string(int(language));
}

}  // namespace

void ChatFilter::Load() {
    const std::string saved = Saves().Load(Global::ChatBlockKey, "", Global::ServerFile);
    // A missing or unreadable save gives an empty list.
    blocked_ = Json::Read<BlockUsers>(saved).value_or(BlockUsers());
}

void ChatFilter::Save() const {
    Saves().Save(Global::ChatBlockKey, Json::Write(blocked_), Global::ServerFile);
}

bool ChatFilter::ShouldShow(const nChatMessage& message) const {
    // Game messages and the player's own pass before either filter is asked.
    if (message.IsFromGame() || message.userCode == DataHandler::PlayData->userCode) return true;
    return IsLanguageShown(message.lang) && !IsBlocked(message.userCode);
}

bool ChatFilter::IsBlocked(const std::string& userCode) const {
    return std::ranges::count(blocked_.items, userCode, &BlockUser::UserId) > 0;
}

// Returns false if the list is full. Below the limit, a player who is already blocked isn't added
// twice, but the result is still true.
bool ChatFilter::Block(BlockUser author) {
    if (std::ssize(blocked_.items) >= MaxBlocked) return false;
    if (!IsBlocked(author.UserId)) blocked_.items.push_back(std::move(author));
    Save();
    return true;
}

void ChatFilter::Unblock(int index) {
    if (index < 0 || index >= std::ssize(blocked_.items)) return;
    blocked_.items.erase(blocked_.items.begin() + index);
    Save();
}

bool ChatFilter::IsPlayersLanguage(eLanguage language) {
    return language == Language::Saved();
}

bool ChatFilter::IsLanguageShown(eLanguage language) {
    // Other languages are shown until switched off. The player's own is shown whatever was saved
    // for it.
    return IsPlayersLanguage(language) || Saves().Load(KeyOf(language), true, Global::ServerFile);
}

void ChatFilter::SetLanguageShown(eLanguage language, bool shown) {
    Saves().Save(KeyOf(language), shown, Global::ServerFile);
}

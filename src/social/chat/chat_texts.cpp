/*
 * Chooses by IsFromGame between a fixed author with a looked-up text and the message's own name
 * and text.
 */
#include "social/chat/chat_texts.h"

#include "core/localization_text.h"
#include "data/records/chat.h"

std::string ChatTexts::AuthorName(const nChatMessage& message) {
    return message.IsFromGame() ? "GM" : message.playerName;
}

std::string ChatTexts::MessageText(const nChatMessage& message) {
    return message.IsFromGame() ? LocalizationText::GetText(message.msg) : message.msg;
}

#include "social/chat/chat_texts.h"

#include "core/localization_text.h"
#include "data/records/chat.h"

std::string ChatTexts::Author(const nChatMessage& message) {
    return message.IsService() ? "GM" : message.playerName;
}

std::string ChatTexts::Message(const nChatMessage& message) {
    return message.IsService() ? LocalizationText::GetText(message.msg) : message.msg;
}

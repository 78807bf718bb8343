#pragma once

#include <string>

struct nChatMessage;

// Returns the author and the text of a message as the player reads them.
namespace ChatTexts {

std::string Author(const nChatMessage& message);
std::string Message(const nChatMessage& message);

}  // namespace ChatTexts

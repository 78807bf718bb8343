#pragma once

#include <string>

struct nChatMessage;

// Returns the author and the text of a message as the player reads them. A message from the game itself only
// has the key of its text.
namespace ChatTexts {

std::string AuthorName(const nChatMessage& message);
std::string MessageText(const nChatMessage& message);

}  // namespace ChatTexts

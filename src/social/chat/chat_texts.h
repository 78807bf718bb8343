#pragma once

#include <string>

struct nChatMessage;

// Returns author and text of a message as players read them.
namespace ChatTexts {

std::string Author(const nChatMessage& message);
std::string Message(const nChatMessage& message);

}  // namespace ChatTexts

#pragma once

#include <string>

struct nChatMessage;

// What players read of a message, whoever has sent it.
namespace ChatTexts {

std::string Author(const nChatMessage& message);
std::string Message(const nChatMessage& message);

}  // namespace ChatTexts

#pragma once

#include <array>
#include <string>
#include <string_view>

// The rules for chat messages. The client removes invalid characters while the player types, and the server
// removes them again when the message arrives.
namespace ChatRules {

// Limits for texts, in characters. The note explains why a player reports a message.
inline constexpr int MaxMessageLength = 50, MaxReportNoteLength = 100;

// The reasons for reporting a message, as the client sends them and in the order on the screen.
inline constexpr std::array<std::string_view, 5> ReportReasons = {"INAPPROPRIATE", "SPAM", "CONFLICT",
                                                                  "NICKNAME", "ETC"};

// Keeps the letters, digits and punctuation of the game's languages. Removes characters without a width and
// those that change the direction of writing.
std::string RemoveInvalidCharacters(std::string_view text);

}  // namespace ChatRules

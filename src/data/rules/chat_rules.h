#pragma once

#include <array>
#include <string>
#include <string_view>

// What a message of the chat may hold. The client drops the rest as it is typed, and the server once more.
namespace ChatRules {

inline constexpr int LongestMessage = 50, LongestNote = 100;  // the latter with a report

// Why a message is reported, as it travels and in the order in which players see them.
inline constexpr std::array<std::string_view, 5> Reasons = {"INAPPROPRIATE", "SPAM", "CONFLICT", "NICKNAME",
                                                            "ETC"};

// Letters and punctuation of the game's languages, and nothing that can't be seen or moves other characters.
std::string Stripped(std::string_view text);

}  // namespace ChatRules

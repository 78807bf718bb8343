#pragma once

#include <string>
#include <string_view>

// The rules for names and coupons that the player types, and the price of a new name.
namespace AccountRules {

std::string RemoveInvalidCharacters(std::string_view typed);  // Removes blanks, emoji and the like.

int RenamePrice();                                 // Gems. The first changes are free.
const char* RenameProblem(std::string_view name);  // A text key; null if the name can be used.
std::string ProblemText(const char* textKey);      // The text with the allowed lengths of a name.

}  // namespace AccountRules

#pragma once

#include <string>
#include <string_view>

// The rules for names and coupons that the player types, and the price of a new name.
namespace AccountRules {

std::string RemoveInvalidCharacters(std::string_view typed);  // Removes blanks, emoji and the like.

int RenamePrice();                                 // The price in gems; 0 while renaming is still free.
const char* RenameProblem(std::string_view name);  // Returns a text key, or null if the name can be used.
std::string ProblemText(const char* textKey);      // Fills in the allowed lengths of a name.

}  // namespace AccountRules

#pragma once

#include <string>
#include <string_view>

// What the player may type into the account's fields, and what a new name costs.
namespace AccountRules {

std::string Cleaned(std::string_view typed);  // without blanks and signs that no language of the game has

int RenamePrice();                                  // gems; the first changes are free
const char* RenameObstacle(std::string_view name);  // the key of its text; null where there is none
std::string Explained(const char* obstacle);        // that text, with the lengths that a name may have

}  // namespace AccountRules

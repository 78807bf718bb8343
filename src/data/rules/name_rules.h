#pragma once

#include <string>
#include <string_view>

// The characters that players can use in names and other texts. The client checks them before it sends a
// request, and the server checks them again.
namespace NameRules {

bool IsLetter(char32_t character);        // A visible letter or digit of the game's languages.
bool IsValidName(std::string_view name);  // Contains only letters; the length isn't checked.
std::string FilterSpecialCharacters(std::string_view text);  // Removes characters that no text can contain.

}  // namespace NameRules

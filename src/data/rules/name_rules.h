#pragma once

#include <string>
#include <string_view>

// The characters that players can use in names and other texts. The client checks them before it sends a
// request, and the server checks them again.
namespace NameRules {

bool IsLetter(char32_t character);        // A letter or digit that names can contain.
bool IsValidName(std::string_view name);  // Contains only letters; the length isn't checked.
// Keeps the letters of names, printable ASCII characters, single Korean letters and 々.
std::string FilterSpecialCharacters(std::string_view text);

}  // namespace NameRules

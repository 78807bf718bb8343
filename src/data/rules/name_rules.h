#pragma once

#include <string>
#include <string_view>

// What players may write, in names above all. The client asks before it sends, and the server asks again.
namespace NameRules {

bool IsLetter(char32_t character);        // a letter or digit of the game's languages, which can be seen
bool IsValidName(std::string_view name);  // has only such letters; doesn't check the length
std::string FilterSpecialCharacters(std::string_view text);  // without what no name and no message has

}  // namespace NameRules

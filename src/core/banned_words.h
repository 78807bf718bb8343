#pragma once

#include <string>
#include <string_view>

// What names and messages must not hold.
namespace BannedWords {

bool Load(std::string_view xml);            // adds to the words of before; false where it is no such list
bool FoundIn(std::string_view text);        // anywhere in it, in any case
std::string Masked(std::string_view text);  // with stars in their place

}  // namespace BannedWords

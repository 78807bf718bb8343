#pragma once

#include <string>
#include <string_view>

// The words that names and messages must not contain.
namespace BannedWords {

// Adds the words of an XML file to the list. Returns false if it can't be parsed.
bool Load(std::string_view xml);
bool HasWordIn(std::string_view text);         // Ignores case, and finds words within others.
std::string MaskWords(std::string_view text);  // Returns the text with stars instead of banned words.

}  // namespace BannedWords

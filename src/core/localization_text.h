#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

// Returns texts in the current language by their keys. The game's own copy of "Localization.xml" is used
// until the downloaded one arrives.
namespace LocalizationText {

// Returns the key itself if the file has no entry for it in this language.
std::string GetText(std::string_view key);
// Returns the text of the game's own copy, whatever a server has sent in its place.
std::string GetPackagedText(std::string_view key);

// Takes "EN", "KO", "JA" or "TW", and reads the texts of that language from the file in use.
void SetLanguage(std::string_view code);
const std::string& GetLanguage();
std::string_view LanguageCode(int number);  // Takes the number of an eLanguage. Unknown ones mean English.

// Replaces all texts by those of a file's content. Returns false and changes nothing if it can't be read.
bool CreateContent(std::string_view xml);
bool CreateContent();  // Reads the game's own copy.
// Returns all texts by their keys. Reads the game's own copy if no file was read yet.
const std::unordered_map<std::string, std::string>& GetContent();

// Sets the path of the game's own copy.
void SetPackagedFile(std::string path);

}  // namespace LocalizationText

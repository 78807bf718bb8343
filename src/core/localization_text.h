#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

// Returns texts in the current language by their keys. A packaged copy of "Localization.xml" is used until
// the downloaded one arrives.
namespace LocalizationText {

// The text of a key, or the key itself where there is none.
std::string GetText(std::string_view key);

// "EN", "KO", "JA" or "TW". Another language than the current one fills the table anew from the same file.
void SetLanguage(std::string_view code);
const std::string& GetLanguage();
std::string_view CodeOf(int systemLanguage);  // of a saved eLanguage; unknown ones are English

// Fills the table from a text in that file's format. Anything else changes nothing and returns false.
bool CreateContent(std::string_view xml);
bool CreateContent();  // from the packaged copy
const std::unordered_map<std::string, std::string>& GetContent();

// Sets the path of the packaged copy. Main and the tests call it.
void SetPackagedFile(std::string path);

}  // namespace LocalizationText

#include "data/rules/chat_rules.h"

#include <algorithm>
#include <utility>

#include "data/rules/name_rules.h"
#include "engine/base/text.h"

namespace {

// The characters that messages can contain beside those of names. Full-width letters and digits are missing,
// because they would only serve to disguise banned words.
constexpr std::pair<char32_t, char32_t> OtherAllowedRanges[] = {
    {0x0020, 0x007E}, {0x00A1, 0x00AC}, {0x00AE, 0x017F},  // Latin letters and signs
    {0x2010, 0x2027}, {0x2030, 0x203B},                    // dashes, quotes, dots
    {0x3000, 0x301F}, {0x3131, 0x3163},                    // Asian punctuation, and single Korean letters
    {0xFF01, 0xFF0F}, {0xFF1A, 0xFF20}, {0xFF3B, 0xFF40}, {0xFF5B, 0xFF60},  // full-width signs
    {0xFF61, 0xFF9F},  // half-width punctuation and kana
};

bool IsAllowed(char32_t character) {
    return NameRules::IsLetter(character) ||
           std::ranges::any_of(OtherAllowedRanges, [character](auto& range) {
               return character >= range.first && character <= range.second;
           });
}

}  // namespace

std::string ChatRules::RemoveInvalidCharacters(std::string_view text) {
    std::string result;
    for (const char32_t character : Text::Characters(text))
        if (IsAllowed(character)) Text::Append(result, character);
    return result;
}

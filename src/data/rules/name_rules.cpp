#include "data/rules/name_rules.h"

#include <algorithm>
#include <utility>

#include "engine/base/text.h"

// The list leaves out codes without a character, and the marks that combine with the kana before them. A name
// with such a mark would look like another player's name.
bool NameRules::IsLetter(char32_t character) {
    static constexpr std::pair<char32_t, char32_t> allowed[] = {
        {'0', '9'},       {'A', 'Z'},       {'a', 'z'},       {0x00C0, 0x00FF},  // Latin letters with marks
        {0x0410, 0x044F},                                                        // Cyrillic
        {0x3041, 0x3096}, {0x309B, 0x30FF}, {0x31F0, 0x31FF},                    // kana
        {0x3400, 0x4DBF}, {0x4E00, 0x9FBF},                                      // ideographs
        {0xAC00, 0xD7A3},                                                        // Hangul
        {0xF900, 0xFA6D}, {0xFA70, 0xFAD9},                                      // compatibility ideographs
    };
    return std::ranges::any_of(
        allowed, [character](auto& range) { return character >= range.first && character <= range.second; });
}

bool NameRules::IsValidName(std::string_view name) {
    return std::ranges::all_of(Text::Characters(name), IsLetter);
}

std::string NameRules::FilterSpecialCharacters(std::string_view text) {
    std::string result;
    for (const char32_t c : Text::Characters(text)) {
        const bool jamo = c >= 0x3131 && c <= 0x3163, repetition = c == 0x3005;
        if ((c >= 0x20 && c <= 0x7E) || jamo || repetition || IsLetter(c)) Text::Append(result, c);
    }
    return result;
}

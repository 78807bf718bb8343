#pragma once

#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

// One character of a text, with the style that its tags set.
struct StyledCharacter {
    char32_t character = 0;
    float size = 0;  // 0 means the size of the whole text.
    Color color;
    bool hasColor = false, italic = false, bold = false;
};

// Splits a text into characters. If `markup` is true, it applies the text's tags: <color=#RRGGBB>,
// <color=#RRGGBBAA>, <color=yellow>, <i>, <b> and <size=N>, closed by </color> and so on. Unknown tags, and
// closing tags without an opening one, stay text. Damaged UTF-8 becomes U+FFFD, and decomposed Korean
// syllables are joined. The result replaces the contents of `out`.
void ReadMarkup(std::string_view text, bool markup, std::vector<StyledCharacter>& out);

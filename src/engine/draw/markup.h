#pragma once

#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

// One character of a text with what the tags around it say.
struct MarkedCharacter {
    char32_t character = 0;
    float size = 0;  // 0: the text's own
    Color color;
    bool colored = false, italic = false, bold = false;
};

// Takes a text apart: <color=#RRGGBB>, <color=#RRGGBBAA>, <color=yellow>, <i>, <b>, <size=N>, closed by
// </color> and so on. A tag that isn't known, or closes nothing, stays text. Damaged UTF-8 becomes U+FFFD,
// and Korean letters that came in pieces are joined. `out` keeps its memory.
void ReadMarkup(std::string_view text, bool markup, std::vector<MarkedCharacter>& out);

/*
 * Walks once through the text and takes either a whole tag or one character from its front in each
 * round. Tags keeps a stack in which each entry holds the complete style inside that tag, so a
 * character just copies the top entry. A tag that ApplyTag rejects leaves the stack as it was, and
 * its characters are read as text. The stack's memory is shared by all calls, so they must not
 * overlap.
 */
#include "engine/draw/markup.h"

#include <algorithm>
#include <charconv>
#include <cstddef>
#include <utility>

#include "engine/base/text.h"

namespace {

constexpr std::pair<std::string_view, uint32_t> ColorNames[] = {
    {"aqua", 0x00ffff},   {"black", 0x000000},   {"blue", 0x0000ff},   {"brown", 0xa52a2a},
    {"cyan", 0x00ffff},   {"gray", 0x808080},    {"green", 0x008000},  {"grey", 0x808080},
    {"lime", 0x00ff00},   {"magenta", 0xff00ff}, {"navy", 0x000080},   {"olive", 0x808000},
    {"orange", 0xffa500}, {"purple", 0x800080},  {"red", 0xff0000},    {"silver", 0xc0c0c0},
    {"teal", 0x008080},   {"white", 0xffffff},   {"yellow", 0xffff00},
};

bool ReadColor(std::string_view text, Color& out) {
    // The length check keeps a single quotation mark from counting as both the opening and the
    // closing one.
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
    if (text.starts_with('#')) return Color::Parse(text, out);
    // The comparison is exact, so "Red" is not found and its tag stays text.
    const auto* found = std::find_if(std::begin(ColorNames), std::end(ColorNames),
                                     [&](const auto& name) { return name.first == text; });
    if (found == std::end(ColorNames)) return false;
    out = Color::Hex(found->second);
    return true;
}

// Joins a consonant and a vowel, or a syllable and a closing consonant, to one character. Returns 0 if they
// don't join.
char32_t JoinKorean(char32_t before, char32_t next) {
    // Unicode orders syllables by first consonant, then by 21 vowels, then by 28 endings, of which
    // the first is none. U+1112 and U+1161 give 0xAC00 + (18 * 21 + 0) * 28 = U+D558.
    if (before >= 0x1100 && before < 0x1113 && next >= 0x1161 && next < 0x1176)
        return 0xAC00 + ((before - 0x1100) * 21 + (next - 0x1161)) * 28;
    // A remainder of 0 means that the syllable has no closing consonant yet. U+D558 and U+11AB
    // give U+D558 + 4 = U+D55C.
    if (before >= 0xAC00 && before < 0xD7A4 && (before - 0xAC00) % 28 == 0 && next > 0x11A7 && next < 0x11C3)
        return before + (next - 0x11A7);
    return 0;
}

// The open tags with the style that each of them sets, the innermost last.
class Tags {
public:
    explicit Tags(std::vector<std::pair<char, StyledCharacter>>& open) : openTags_(open) {
        openTags_.clear();
    }

    StyledCharacter CurrentStyle() const {
        return openTags_.empty() ? StyledCharacter{} : openTags_.back().second;
    }

    bool ApplyTag(std::string_view tag) {
        if (tag.starts_with('/')) return CloseTag(tag.substr(1));
        StyledCharacter style = CurrentStyle();
        if (tag == "i") {
            style.italic = true;
        } else if (tag == "b") {
            style.bold = true;
        } else if (tag.starts_with("color=")) {
            if (!ReadColor(tag.substr(6), style.color)) return false;
            style.hasColor = true;
        } else if (tag.starts_with("size=")) {
            const auto end = tag.data() + tag.size();
            // The number must reach the tag's end, so "size=20px" is refused. The range is tested
            // in this negated form so that NaN fails too.
            if (std::from_chars(tag.data() + 5, end, style.size).ptr != end ||
                !(style.size > 0 && style.size < 500))
                return false;
        } else {
            return false;
        }
        // The first letter is enough to tell the four tags apart.
        openTags_.emplace_back(tag.front(), style);
        return true;
    }

private:
    // Tags may be closed in any order. The other open tags stay in effect.
    bool CloseTag(std::string_view name) {
        if (name != "i" && name != "b" && name != "color" && name != "size") return false;
        // Ends with one more than the index of the innermost tag of this name, or with 0 if none
        // is open.
        size_t depth = openTags_.size();
        while (depth > 0 && openTags_[depth - 1].first != name.front()) --depth;
        if (depth == 0) return false;
        const StyledCharacter outer = depth > 1 ? openTags_[depth - 2].second : StyledCharacter{};
        // The tags inside the closed one copied its setting, so they get back the value from
        // outside it. In "<b><i></b>x" the x is italic but not bold. None of them has the same
        // name, because the search stopped at the innermost, so no setting of their own is lost.
        for (size_t i = depth; i < openTags_.size(); ++i) {
            StyledCharacter& style = openTags_[i].second;
            switch (name.front()) {
                case 'i': style.italic = outer.italic; break;
                case 'b': style.bold = outer.bold; break;
                case 's': style.size = outer.size; break;
                default: style.color = outer.color, style.hasColor = outer.hasColor;
            }
        }
        openTags_.erase(openTags_.begin() + ptrdiff_t(depth) - 1);
        return true;
    }

    std::vector<std::pair<char, StyledCharacter>>& openTags_;
};

}  // namespace

void ReadMarkup(std::string_view text, bool markup, std::vector<StyledCharacter>& out) {
    static std::vector<std::pair<char, StyledCharacter>> open;  // Keeps its memory for the next text.
    out.clear();
    Tags tags(open);
    while (!text.empty()) {
        if (markup && text.front() == '<') {
            const size_t end = text.find('>');
            if (end != std::string_view::npos && tags.ApplyTag(text.substr(1, end - 1))) {
                text.remove_prefix(end + 1);
                continue;
            }
        }
        const char32_t character = Text::ReadCharacter(text);
        // A line break written as "\r\n" thus becomes a single '\n'.
        if (character == '\r') continue;
        if (!out.empty()) {
            // A tag between the two parts doesn't keep them from joining. The syllable keeps the
            // style of its first part.
            if (const char32_t joined = JoinKorean(out.back().character, character)) {
                out.back().character = joined;
                continue;
            }
        }
        out.push_back(tags.CurrentStyle());
        out.back().character = character;
    }
}

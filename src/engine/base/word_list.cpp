/*
 * Finds listed words at each position of a text, also inside longer words, by comparing lower-case
 * characters. Load adds to a set and tracks the longest word's length, which limits the search in
 * MatchLength. HasWordIn and Masked call MatchLength from position to position.
 */
#include "engine/base/word_list.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/text.h"

bool WordList::Load(std::string_view xml) {
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size())) return false;
    for (const pugi::xml_node& node : document.document_element()) {
        std::u32string word = Text::Characters(Text::ToLower(node.child_value()));
        if (word.empty()) continue;
        maxLength_ = std::max(maxLength_, word.size());
        words_.insert(std::move(word));
    }
    return true;
}

// Returns the length of the longest listed word with which the text begins, or 0.
size_t WordList::MatchLength(std::u32string_view lowerCaseText) const {
    // Tries the longest possible beginning first, so the longest word wins. With maxLength_ 5 and
    // 3 characters left, it tries 3, 2 and 1.
    size_t length = std::min(maxLength_, lowerCaseText.size());
    while (length > 0 && !words_.contains(lowerCaseText.substr(0, length))) --length;
    return length;
}

bool WordList::HasWordIn(std::string_view text) const {
    const std::u32string lower = Text::Characters(Text::ToLower(text));
    for (size_t start = 0; start < lower.size(); ++start)
        if (MatchLength(std::u32string_view(lower).substr(start)) > 0) return true;
    return false;
}

std::string WordList::Masked(std::string_view text) const {
    const std::u32string characters = Text::Characters(text), lower = Text::Characters(Text::ToLower(text));
    std::string masked;
    for (size_t start = 0; start < characters.size();) {
        // A match is skipped as a whole. If "ab" and "bc" are listed, "abc" becomes "**c".
        const size_t length = MatchLength(std::u32string_view(lower).substr(start));
        if (length == 0)
            Text::Append(masked, characters[start++]);
        else
            masked.append(length, '*');
        start += length;
    }
    return masked;
}

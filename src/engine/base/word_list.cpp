#include "engine/base/word_list.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/text.h"

bool WordList::Load(std::string_view xml) {
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size())) return false;
    for (const pugi::xml_node& node : document.document_element()) {
        Characters word = Text::Characters(Text::ToLower(node.child_value()));
        if (!word.empty() && std::ranges::count(words_, word) == 0) words_.push_back(std::move(word));
    }
    return true;
}

// Returns the length of the longest listed word with which the text begins, or 0.
size_t WordList::MatchLength(std::span<const char32_t> lowerCaseText) const {
    size_t longest = 0;
    for (const Characters& word : words_)
        if (word.size() > longest && word.size() <= lowerCaseText.size() &&
            std::ranges::equal(word, lowerCaseText.first(word.size())))
            longest = word.size();
    return longest;
}

bool WordList::HasWordIn(std::string_view text) const {
    const Characters lower = Text::Characters(Text::ToLower(text));
    for (size_t start = 0; start < lower.size(); ++start)
        if (MatchLength(std::span(lower).subspan(start)) > 0) return true;
    return false;
}

std::string WordList::Masked(std::string_view text) const {
    const Characters characters = Text::Characters(text), lower = Text::Characters(Text::ToLower(text));
    std::string masked;
    for (size_t start = 0; start < characters.size();) {
        const size_t length = MatchLength(std::span(lower).subspan(start));
        if (length == 0)
            Text::Append(masked, characters[start++]);
        else
            masked.append(length, '*');
        start += length;
    }
    return masked;
}

#include "engine/base/word_list.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/text.h"

bool WordList::Load(std::string_view xml) {
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size())) return false;
    words_.clear();
    for (const pugi::xml_node& word : document.document_element())
        if (*word.child_value()) words_.push_back(Text::Lower(word.child_value()));
    return true;
}

bool WordList::FoundIn(std::string_view text) const {
    const std::string lower = Text::Lower(text);
    return std::ranges::any_of(words_,
                               [&lower](const std::string& word) { return lower.find(word) != lower.npos; });
}

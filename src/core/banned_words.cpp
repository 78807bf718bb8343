#include "core/banned_words.h"

#include <algorithm>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "engine/base/text.h"

namespace {

std::vector<std::string> words;  // in lower case

}  // namespace

bool BannedWords::Load(std::string_view xml) {
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size())) return false;
    words.clear();
    for (const pugi::xml_node& word : document.document_element())
        if (*word.child_value()) words.push_back(Text::Lower(word.child_value()));
    return true;
}

bool BannedWords::FoundIn(std::string_view text) {
    const std::string lower = Text::Lower(text);
    return std::ranges::any_of(words,
                               [&lower](const std::string& word) { return lower.find(word) != lower.npos; });
}

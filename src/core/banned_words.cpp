#include "core/banned_words.h"

#include "engine/base/word_list.h"

namespace {

WordList words;

}  // namespace

bool BannedWords::Load(std::string_view xml) {
    return words.Load(xml);
}

bool BannedWords::FoundIn(std::string_view text) {
    return words.FoundIn(text);
}

std::string BannedWords::Masked(std::string_view text) {
    return words.Masked(text);
}

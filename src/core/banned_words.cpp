/*
 * Passes loading, searching and masking on to a single file-local word list, so all callers share
 * the loaded words.
 */
#include "core/banned_words.h"

#include "engine/base/word_list.h"

namespace {

WordList bannedWords;

}  // namespace

bool BannedWords::Load(std::string_view xml) {
    return bannedWords.Load(xml);
}

bool BannedWords::HasWordIn(std::string_view text) {
    return bannedWords.HasWordIn(text);
}

std::string BannedWords::MaskWords(std::string_view text) {
    return bannedWords.Masked(text);
}

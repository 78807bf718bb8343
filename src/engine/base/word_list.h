#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>

// A list of words, such as swear words, to find or mask in texts. Upper and lower case count as equal.
class WordList {
public:
    // Adds the words of an XML file, which are the children of its root. Returns false if it can't be parsed.
    bool Load(std::string_view xml);
    bool HasWordIn(std::string_view text) const;
    // Returns the text with a "*" in place of each character of a listed word. If several words begin at the
    // same character, it masks the longest.
    std::string Masked(std::string_view text) const;

private:
    size_t MatchLength(std::u32string_view lowerCaseText) const;

    std::set<std::u32string, std::less<>> words_;
    size_t maxLength_ = 0;  // Of a word.
};

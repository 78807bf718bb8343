#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

// Words to look for in texts: the children of an XML file's root.
class WordList {
public:
    bool Load(std::string_view xml);            // adds to the words of before; false where it is no such list
    bool FoundIn(std::string_view text) const;  // anywhere in it, in any case
    // The text with a star for each character of such a word. Of words that begin at the same place the
    // longest counts.
    std::string Masked(std::string_view text) const;

private:
    using Characters = std::vector<char32_t>;
    size_t LengthAtStart(std::span<const char32_t> lower) const;

    std::vector<Characters> words_;  // in lower case
};

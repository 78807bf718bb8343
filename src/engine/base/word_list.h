#pragma once

#include <string>
#include <string_view>
#include <vector>

// Words to look for in texts: the children of an XML file's root.
class WordList {
public:
    bool Load(std::string_view xml);  // false, and the words of before stay, where it is no such list
    bool FoundIn(std::string_view text) const;  // anywhere in it, in any case

private:
    std::vector<std::string> words_;  // in lower case
};

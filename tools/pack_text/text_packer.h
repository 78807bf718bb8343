#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

// Packs the text files that designers edit into the one "Localization.xml" that the client downloads. Reports
// texts that a player would see as wrong or missing.
class TextPacker {
public:
    static constexpr std::array<const char*, 4> Languages{"EN", "KO", "JA", "TW"};

    // Adds every entry of a file. Its errors begin with the file's name.
    void Add(const std::string& fileName, const std::string& xml);

    // Returns the packed file: a declaration, the root, and one container with an entry for each key, sorted.
    std::string Pack() const;

    // One line for each error: "file:line: what is wrong". Nothing may be packed while there is one.
    const std::vector<std::string>& Errors() const { return errors_; }
    size_t Count() const { return entries_.size(); }

private:
    using Texts = std::array<std::string, Languages.size()>;
    struct Entry {
        std::string location;
        Texts texts;
    };

    void AddEntry(const std::string& location, const std::string& key, const Texts& texts);

    std::map<std::string, Entry> entries_;
    std::vector<std::string> errors_;
};

// Returns what is wrong with a list of banned words, or an empty text. The list has a declaration, a root and
// one element with text for each word.
std::string BannedWordsError(const std::string& xml);

#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

// Gathers the texts that designers edit file by file into the one "Localization.xml" that the client
// downloads, and refuses what a player would see as a wrong or missing text.
class TextPacker {
public:
    static constexpr std::array<const char*, 4> Languages{"EN", "KO", "JA", "TW"};

    // Adds every entry of a file. The name stands in front of the complaints about it.
    void Add(const std::string& fileName, const std::string& xml);

    // The packed file: a declaration, the root, one container and in it an entry a key, in order of keys.
    std::string Pack() const;

    // One line a fault, as "file:line: what is wrong". Nothing may be packed while there is one.
    const std::vector<std::string>& Errors() const { return errors_; }
    size_t Count() const { return entries_.size(); }

private:
    using Texts = std::array<std::string, Languages.size()>;
    struct Entry {
        std::string place;
        Texts texts;
    };

    void AddEntry(const std::string& place, const std::string& key, const Texts& texts);

    std::map<std::string, Entry> entries_;
    std::vector<std::string> errors_;
};

// Tells what is wrong with a list of banned words: a declaration, a root and one filled element a word.
// Returns an empty text if nothing is wrong.
std::string BannedWordsError(const std::string& xml);

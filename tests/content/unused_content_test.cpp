// Finds texts and constants that nothing uses. Translating and balancing them would be wasted time.

#include <cctype>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>

#include <gtest/gtest.h>
#include <pugixml.hpp>

#include "engine/base/text.h"

namespace {

namespace fs = std::filesystem;

const fs::path Project = SOURCE_FOLDER;

std::string Read(const fs::path& path) {
    std::ifstream in(path);
    return {std::istreambuf_iterator<char>(in), {}};
}

bool IsWordLetter(char letter) {
    return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_';
}

// Adds the words within quotes. A placeholder for a number splits a word: "item{}_desc" adds "item" and
// "_desc".
void AddQuotedWords(const std::string& text, std::set<std::string>& words) {
    for (const std::string& line : Text::Split(text, '\n')) {
        const std::vector<std::string> parts = Text::Split(line, '"');
        for (size_t quoted = 1; quoted < parts.size(); quoted += 2) {
            std::string word;
            for (const char letter : parts[quoted] + ' ') {
                if (IsWordLetter(letter))
                    word += letter;
                else if (!word.empty())
                    words.insert(std::exchange(word, {}));
            }
        }
    }
}

// Returns all words that the game's code and its scenes, templates, tables, skills and pages have in quotes.
std::set<std::string> QuotedWords() {
    std::set<std::string> words;
    for (const char* folder :
         {"src", "content/scenes", "content/templates", "content/tables", "content/skills", "content/pages"})
        for (const auto& file : fs::recursive_directory_iterator(Project / folder))
            if (file.is_regular_file()) AddQuotedWords(Read(file.path()), words);
    return words;
}

// Returns whether the words contain the key or, if it has numbers in it, all its other parts. For
// "item700_desc" these are "item" and "_desc".
bool IsUsed(const std::string& key, const std::set<std::string>& words) {
    if (words.contains(key)) return true;
    std::string part;
    bool numbered = false;
    for (const char letter : key + '0') {  // The added digit ends the last part.
        if (!std::isdigit(static_cast<unsigned char>(letter))) {
            part += letter;
            continue;
        }
        if (!part.empty() && !words.contains(part)) return false;
        numbered |= part.size() < key.size();
        part.clear();
    }
    return numbered;
}

}  // namespace

TEST(Content, HasNoUnusedText) {
    const std::set<std::string> words = QuotedWords();
    for (const auto& file : fs::directory_iterator(Project / "content/text")) {
        if (file.path().extension() != ".xml" || file.path().filename() == "BanWord.xml") continue;
        pugi::xml_document document;
        ASSERT_TRUE(document.load_file(file.path().c_str()));
        for (const pugi::xml_node text : document.document_element().children()) {
            const std::string key = text.attribute("name").value();
            // Some of these are only there for mails that the owner of a server adds to
            // content/tables/server.xml.
            if (key.starts_with("mail_")) continue;
            // A key with {} stands for several, with the numbers `from` to `to`.
            const size_t placeholder = key.find("{}");
            bool used = placeholder == std::string::npos && IsUsed(key, words);
            for (int n = text.attribute("from").as_int();
                 placeholder != std::string::npos && n <= text.attribute("to").as_int(); ++n)
                used |= IsUsed(std::string(key).replace(placeholder, 2, std::to_string(n)), words);
            EXPECT_TRUE(used) << key << " in " << file.path().filename();
        }
    }
}

TEST(Content, HasNoUnusedConstant) {
    std::string code;
    for (const auto& file : fs::recursive_directory_iterator(Project / "src"))
        if (file.is_regular_file() && file.path().filename() != "constants.h") code += Read(file.path());
    pugi::xml_document document;
    ASSERT_TRUE(document.load_file((Project / "content/tables/constants.xml").c_str()));
    for (const auto& constant : document.document_element().child("constData").attributes()) {
        const std::string name = constant.name();
        bool read = false;
        for (const char* before : {".", "->", "::"}) {
            const std::string use = before + name;
            for (size_t at = code.find(use); at != std::string::npos; at = code.find(use, at + 1))
                read |= !IsWordLetter(code[at + use.size()]);
        }
        EXPECT_TRUE(read) << name;
    }
}

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <regex>

#include <gtest/gtest.h>
#include <pugixml.hpp>

namespace {

using Words = std::map<std::string, int>;

const std::filesystem::path Project = SOURCE_FOLDER;

// Spellings that older tables use, and the right ones.
const std::map<std::string, std::string> RespeltWords = {{"EleteMonDmg", "EliteMonDmg"},
                                                         {"DgAwakneStoneBonus", "DgAwakenStoneBonus"},
                                                         {"EffectMuilt", "EffectMulti"},
                                                         {"OpenTraning", "OpenTraining"}};

// Reads the enumerations from the headers of the records.
std::map<std::string, Words> Enumerations() {
    std::map<std::string, Words> found;
    const std::regex enumeration(R"(enum class (\w+) \{([^}]*)\})"), word(R"((\w+) = (-?\d+))");
    for (const auto& file : std::filesystem::directory_iterator(Project / "src/data/records")) {
        if (file.path().extension() != ".h") continue;
        std::ifstream in(file.path());
        const std::string text{std::istreambuf_iterator<char>(in), {}};
        for (std::sregex_iterator one(text.begin(), text.end(), enumeration), end; one != end; ++one) {
            const std::string body = (*one)[2];
            for (std::sregex_iterator entry(body.begin(), body.end(), word); entry != end; ++entry)
                found[(*one)[1]][(*entry)[1]] = std::stoi((*entry)[2]);
        }
    }
    return found;
}

// Each row of names.xml belongs to the enumeration that has most of its words.
TEST(Names, HaveTheNumbersOfTheirEnumerations) {
    const auto enumerations = Enumerations();
    pugi::xml_document document;
    ASSERT_TRUE(document.load_file((Project / "content/tables/names.xml").c_str()));
    std::map<std::string, Words> known;  // by enumeration
    for (const auto& names : document.document_element().children("Names")) {
        Words words;
        for (const auto& name : names.attributes()) {
            const auto respelt = RespeltWords.find(name.name());
            if (std::string(name.name()) != "for")
                words[respelt == RespeltWords.end() ? name.name() : respelt->second] = name.as_int();
        }
        const auto common = [&](const auto& enumeration) {
            return std::ranges::count_if(
                words, [&](const auto& word) { return enumeration.second.contains(word.first); });
        };
        const auto own = std::ranges::max_element(enumerations, {}, common);
        for (const auto& [word, number] : words) {
            const auto entry = own->second.find(word);
            EXPECT_TRUE(entry != own->second.end() && entry->second == number)
                << word << " is " << number << " in names.xml, and not in " << own->first;
        }
        known[own->first].merge(words);
    }
    EXPECT_GE(known.size(), 13u);
    for (const char* whole : {"eSelection", "eCondition", "eSelectionKinds"})
        for (const auto& [word, number] : enumerations.at(whole))
            EXPECT_TRUE(number < 0 || known[whole].contains(word))
                << "names.xml lacks " << whole << "::" << word;
}

}  // namespace

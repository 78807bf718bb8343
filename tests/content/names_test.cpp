#include <algorithm>
#include <cctype>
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

// content/tables/names.xml lists the words that tables can have in place of numbers. This maps its
// misspelled words to the spelling of the enumerations.
const std::map<std::string, std::string> RespelledWords = {{"EleteMonDmg", "EliteMonDmg"},
                                                           {"DgAwakneStoneBonus", "DgAwakenStoneBonus"},
                                                           {"EffectMuilt", "EffectMulti"},
                                                           {"OpenTraning", "OpenTraining"},
                                                           {"Cyro", "Cryo"}};

// Reads the enumerations from the headers of the records.
std::map<std::string, Words> Enumerations() {
    std::map<std::string, Words> found;
    const std::regex enumeration(R"(enum class (\w+) \{([^}]*)\})"), word(R"((\w+) = (-?\d+))");
    for (const auto& file : std::filesystem::directory_iterator(Project / "src/data/records")) {
        if (file.path().extension() != ".h") continue;
        std::ifstream in(file.path());
        const std::string text{std::istreambuf_iterator<char>(in), {}};
        for (std::sregex_iterator match(text.begin(), text.end(), enumeration), end; match != end; ++match) {
            const std::string body = (*match)[2];
            for (std::sregex_iterator entry(body.begin(), body.end(), word); entry != end; ++entry)
                found[(*match)[1]][(*entry)[1]] = std::stoi((*entry)[2]);
        }
    }
    return found;
}

// Each row of names.xml belongs to the enumeration that has most of its words.
TEST(Names, HaveTheNumbersOfTheirEnumerations) {
    const auto enumerations = Enumerations();
    pugi::xml_document document;
    ASSERT_TRUE(document.load_file((Project / "content/tables/names.xml").c_str()));
    std::map<std::string, Words> known;  // The words of names.xml for each enumeration.
    for (const auto& names : document.document_element().children("Names")) {
        Words words;
        for (const auto& name : names.attributes()) {
            const auto respelled = RespelledWords.find(name.name());
            // The attribute "for" lists the fields that use the words.
            if (std::string(name.name()) != "for")
                words[respelled == RespelledWords.end() ? name.name() : respelled->second] = name.as_int();
        }
        const auto common = [&](const auto& enumeration) {
            return std::ranges::count_if(
                words, [&](const auto& word) { return enumeration.second.contains(word.first); });
        };
        const auto closest = std::ranges::max_element(enumerations, {}, common);
        for (const auto& [word, number] : words) {
            const auto entry = closest->second.find(word);
            EXPECT_TRUE(entry != closest->second.end() && entry->second == number)
                << "names.xml has " << word << " = " << number << ", but " << closest->first << " doesn't";
        }
        known[closest->first].merge(words);
    }
    EXPECT_GE(known.size(), 13u) << "names.xml has words of too few enumerations";
    // names.xml must have all words of these enumerations, except those with negative numbers.
    for (const char* enumeration : {"eSelection", "eCondition", "eSelectionKinds"})
        for (const auto& [word, number] : enumerations.at(enumeration))
            EXPECT_TRUE(number < 0 || known[enumeration].contains(word))
                << "names.xml lacks " << enumeration << "::" << word;
}

// Returns the name of the type that a line begins to define, or nothing.
std::string DefinedType(const std::string& line) {
    for (const std::string kind : {"class ", "struct ", "enum class ", "enum "}) {
        if (!line.starts_with(kind)) continue;
        const auto endsName = [](char c) {
            return !std::isalnum(static_cast<unsigned char>(c)) && c != '_' && c != ':';
        };
        const auto start = line.begin() + long(kind.size()), end = std::find_if(start, line.end(), endsName);
        const bool declares = line.find('{') == line.npos && line.find(';') != line.npos;
        const bool specializes = end != line.end() && *end == '<';
        return declares || specializes ? "" : std::string(start, end);
    }
    return {};
}

// If two types have the same name, the linker keeps only one of their destructors, which then also destroys
// objects of the other type.
TEST(Names, BelongToOneTypeEach) {
    std::map<std::string, std::string> definitions;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Project / "src")) {
        if (file.path().extension() != ".h" && file.path().extension() != ".cpp") continue;
        std::ifstream in(file.path());
        std::vector<std::string> namespaces;
        for (std::string line; std::getline(in, line);) {
            if (line.starts_with("}  // namespace")) namespaces.pop_back();
            if (line.starts_with("namespace") && line.ends_with('{')) namespaces.push_back(line);
            const std::string type = DefinedType(line);
            if (type.empty() || std::ranges::count(namespaces, "namespace {") > 0) continue;
            std::string name = type;
            for (const std::string& space : namespaces) name += " in " + space;
            const auto [first, isNew] = definitions.emplace(name, file.path().string());
            EXPECT_TRUE(isNew) << name << " is defined in " << first->second << " and in " << file.path();
        }
    }
    EXPECT_GT(definitions.size(), 900u) << "too few types were found";
}

}  // namespace

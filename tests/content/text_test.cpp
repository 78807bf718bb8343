#include <cctype>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <set>
#include <sstream>

#include <gtest/gtest.h>
#include <pugixml.hpp>

#include "engine/base/text.h"
#include "tools/pack_text/text_packer.h"

namespace {

const std::filesystem::path Folder = std::filesystem::path(SOURCE_FOLDER) / "content/text";

std::string Read(const std::filesystem::path& path) {
    std::ifstream in(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Returns a packer with the file "a.xml", which has these entries from line 3 on.
TextPacker PackerFor(const std::string& entries) {
    TextPacker packer;
    packer.Add("a.xml", "<?xml version=\"1.0\"?>\n<Texts>\n" + entries + "</Texts>\n");
    return packer;
}

std::string Error(const std::string& entries) {
    const auto packer = PackerFor(entries);
    return packer.Errors().empty() ? "" : packer.Errors().front();
}

// Returns what a client reads for a key in the packed file.
std::string Packed(const TextPacker& packer, const char* key, const char* language) {
    pugi::xml_document document;
    document.load_string(packer.Pack().c_str());
    const auto container = document.document_element().first_child();
    return container.find_child_by_attribute("TextKey", "name", key).child_value(language);
}

TextPacker GamesOwnTexts() {
    TextPacker packer;
    for (const auto& file : std::filesystem::directory_iterator(Folder))
        if (file.path().extension() == ".xml" && file.path().filename() != "BanWord.xml")
            packer.Add(file.path().filename(), Read(file.path()));
    return packer;
}

// Returns a row for each word of the glossary, with the word in each language, in the order of
// TextPacker::Languages. A line that begins with "attack, defense" gives two rows.
std::vector<std::vector<std::string>> Glossary() {
    std::vector<std::vector<std::string>> words;
    std::istringstream lines(Read(Folder / "glossary.md"));
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with("| ") || line.starts_with("| English")) continue;
        const size_t first = words.size();
        for (const std::string& cell : Text::Split(line.substr(1, line.size() - 2), '|')) {
            size_t row = first;
            for (const std::string& word : Text::Split(cell, ',')) {
                if (row == words.size()) words.emplace_back();
                words[row++].emplace_back(Text::Trim(word));
            }
        }
    }
    return words;
}

TEST(TextPacker, PacksTheGamesOwnTexts) {
    const TextPacker packer = GamesOwnTexts();
    for (const auto& error : packer.Errors()) ADD_FAILURE() << error;

    pugi::xml_document document;
    ASSERT_TRUE(document.load_string(packer.Pack().c_str(), pugi::parse_full));
    const auto declaration = document.first_child();
    EXPECT_EQ(declaration.type(), pugi::node_declaration);
    const auto root = declaration.next_sibling();
    ASSERT_EQ(root.type(), pugi::node_element);
    const auto container = root.first_child();
    EXPECT_FALSE(container.next_sibling());
    size_t count = 0;
    for (const auto entry : container.children()) {
        count++;
        ASSERT_STREQ(entry.name(), "TextKey");
        for (const char* language : TextPacker::Languages)
            EXPECT_STRNE(entry.child_value(language), "") << entry.attribute("name").value();
    }
    EXPECT_EQ(count, packer.Count());
    EXPECT_GT(count, 0u);
}

// Returns whether the text contains the word or its plural. Expects both arguments in lower case.
bool ContainsWord(const std::string& text, const std::string& word) {
    const auto inWord = [&text](size_t at) {
        return at < text.size() && std::isalnum(static_cast<unsigned char>(text[at]));
    };
    for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1)) {
        const size_t end = at + word.size();
        if (!inWord(at - 1) && !inWord(end + (text.substr(end, 1) == "s"))) return true;
    }
    return false;
}

// Removes line breaks, and the zero-width spaces at which a line may break.
std::string WithoutBreaks(std::string text) {
    for (const std::string_view mark : {"\u200b", "\\n"})
        for (size_t at = text.find(mark); at != text.npos; at = text.find(mark)) text.erase(at, mark.size());
    return text;
}

// A word of the glossary has the same translation in every text. Single words are only checked if they mean
// the same everywhere, unlike "power" in "Power saving".
TEST(Glossary, EveryTextUsesItsTranslations) {
    const std::set<std::string> unambiguous = {"gems",  "dice",      "might", "defense", "health", "mask",
                                               "robot", "blueprint", "tier",  "Arena",   "Arcade", "boost"};
    pugi::xml_document document;
    document.load_string(GamesOwnTexts().Pack().c_str());
    const auto texts = document.document_element().first_child();
    int found = 0;
    for (const auto& words : Glossary()) {
        const std::string& english = words.front();
        if (!unambiguous.contains(english) && english.find(' ') == english.npos) continue;
        for (const auto text : texts.children()) {
            if (!ContainsWord(Text::ToLower(text.child_value("EN")), Text::ToLower(english))) continue;
            ++found;
            for (size_t n = 1; n < words.size(); ++n) {
                const std::string translation = WithoutBreaks(text.child_value(TextPacker::Languages[n]));
                EXPECT_NE(translation.find(words[n]), translation.npos)
                    << text.attribute("name").value() << " lacks " << words[n] << ": " << translation;
            }
        }
    }
    EXPECT_GT(found, 300) << "Too few texts contain a word of the glossary.";
}

// Texts that are equal in English are equal in every language, so that a screen's title is also the name on
// the button that opens it. Single words aren't checked, because they may be a verb here and a noun there.
TEST(Glossary, EqualTextsAreTranslatedAlike) {
    pugi::xml_document document;
    document.load_string(GamesOwnTexts().Pack().c_str());
    std::map<std::string, pugi::xml_node> known;
    for (const auto text : document.document_element().first_child().children()) {
        const std::string english = text.child_value("EN");
        if (english.find(' ') == english.npos) continue;
        const auto first = known.emplace(english, text).first->second;
        for (const char* language : TextPacker::Languages)
            EXPECT_EQ(WithoutBreaks(text.child_value(language)), WithoutBreaks(first.child_value(language)))
                << text.attribute("name").value() << " and " << first.attribute("name").value();
    }
    EXPECT_GT(known.size(), 1000u) << "Too few texts were compared.";
}

// Korean texts have the friendly form (해요), and Japanese and Chinese ones have full-width punctuation. The
// font draws the dots of "…" at half the height of the letters, which is right in these three languages, but
// not in English. A Korean particle depends on the word before it, so none may follow a placeholder.
TEST(TextPacker, EveryLanguageKeepsItsFormAndPunctuation) {
    const std::map<std::string, std::vector<std::string>> forbidden = {
        {"EN", {"！", "？", "。", "…"}},
        {"KO",
         {"니다", "십시오", "！", "。", "...", "}을", "}를", "}은", "}는", "}이 ", "}가 ", "}과", "}와",
          "}으로", "}로 "}},
        {"JA", {"!", "?", "，", "...", "(", ": "}},
        {"TW", {"!", "?", ", ", "...", "(", ": "}}};
    pugi::xml_document document;
    document.load_string(GamesOwnTexts().Pack().c_str());
    for (const auto text : document.document_element().first_child().children())
        for (const auto& [language, signs] : forbidden)
            for (const std::string& sign : signs)
                EXPECT_EQ(std::string(text.child_value(language.c_str())).find(sign), std::string::npos)
                    << text.attribute("name").value() << " has " << sign << " in " << language;
}

// The remaining-time texts get hours, minutes and seconds as bare numbers and have to pad them with zeros.
TEST(TextPacker, TimeTextsPadTheirNumbers) {
    TextPacker packer;
    packer.Add("common.xml", Read(Folder / "common.xml"));
    for (const char* language : TextPacker::Languages) {
        EXPECT_EQ(Text::Format(Packed(packer, "dtleft_hms", language), 1, 2, 5), "01:02:05");
        const auto days = Text::Format(Packed(packer, "dtleft_dhms", language), "3", 0, 7, 59);
        EXPECT_EQ(days.front(), '3');
        EXPECT_TRUE(days.ends_with(" 00:07:59") || days.ends_with("日と00:07:59")) << days;
    }
}

TEST(TextPacker, KeepsMarkupPlaceholdersAndOuterSpaces) {
    const auto packer = PackerFor(
        "<TextKey name=\"k\"><EN>&lt;i&gt;{0:N0}&lt;/i&gt; a\\nb </EN><KO>{0:N0}</KO><JA>{0:N0}</JA>"
        "<TW>{0:N0} {{x}}</TW></TextKey>");
    EXPECT_TRUE(packer.Errors().empty());
    EXPECT_EQ(Packed(packer, "k", "EN"), "<i>{0:N0}</i> a\\nb ");
    EXPECT_EQ(Packed(packer, "k", "TW"), "{0:N0} {{x}}");
}

TEST(TextPacker, ASeriesBecomesAnEntryForEachNumber) {
    const auto packer = PackerFor(
        "<Series name=\"cos{}_desc\" from=\"3\" to=\"5\">"
        "<EN>Cat | Dog | Cow</EN><KO>고양이|개|소</KO><JA>服{}</JA><TW>服裝 {}</TW></Series>");
    EXPECT_TRUE(packer.Errors().empty());
    EXPECT_EQ(packer.Count(), 3u);
    EXPECT_EQ(Packed(packer, "cos3_desc", "EN"), "Cat");
    EXPECT_EQ(Packed(packer, "cos5_desc", "KO"), "소");
    EXPECT_EQ(Packed(packer, "cos4_desc", "JA"), "服4");
}

TEST(TextPacker, ReportsTheFileAndLineOfEachError) {
    const std::string good = "<TextKey name=\"k\"><EN>a</EN><KO>a</KO><JA>a</JA><TW>a</TW></TextKey>\n";
    const struct {
        std::string entries, error;
    } cases[] = {
        {good + good, "a.xml:4: k stands already in a.xml:3"},
        {"\n<TextKey name=\"k\"><EN>a</EN><KO>a</KO><TW>a</TW></TextKey>", "a.xml:4: k has no JA text"},
        {"<TextKey name=\"k\"><EN>{0}</EN><KO>{0}</KO><JA>{1}</JA><TW>{0}</TW></TextKey>",
         "a.xml:3: k has other placeholders in JA than in EN"},
        {"<TextKey name=\"k\"><EN>{0:N0}</EN><KO>{0}</KO><JA>{0:N0}</JA><TW>{0:N0}</TW></TextKey>",
         "a.xml:3: k has other placeholders in KO than in EN"},
        {"<TextKey name=\"k\"><EN>a</EN><KO>a</KO><JA>a</JA><TW>{0</TW></TextKey>",
         "a.xml:3: k has a stray brace in its TW text"},
        {"<Series name=\"k{}\" from=\"1\" to=\"3\"><EN>a|b</EN><KO>a</KO><JA>a</JA><TW>a</TW></Series>",
         "a.xml:3: series k{} has 2 EN texts for 3 numbers"},
        {"<Series name=\"k\" from=\"1\" to=\"3\"/>",
         "a.xml:3: series k needs {} in its name, and the attributes from and to"},
        {good + "<TextKye name=\"k\"/>", "a.xml:4: expected a TextKey or a Series with a name"},
    };
    for (const auto& c : cases) EXPECT_EQ(Error(c.entries), c.error);
    // Markup in a text must be escaped.
    EXPECT_EQ(Error(good + "<TextKey name=\"b\"><EN><color=red>a</color></EN></TextKey>").substr(0, 8),
              "a.xml:4:");
}

TEST(BannedWords, ConsistOfADeclarationAndARootWithWords) {
    EXPECT_EQ(BannedWordsError(Read(Folder / "BanWord.xml")), "");
    const std::string declaration = "<?xml version=\"1.0\"?>";
    for (const char* faulty : {"", "<W/>", "<W><a>x</a><a> </a></W>", "<!-- x --><W><a>x</a></W>",
                               "<W><!-- x --><a>x</a></W>", "<W><a>x</W>"})
        EXPECT_NE(BannedWordsError(declaration + faulty), "") << faulty;
    EXPECT_NE(BannedWordsError("<W><a>x</a></W>"), "");
}

}  // namespace

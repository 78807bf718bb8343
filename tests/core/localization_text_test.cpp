/*
 * Checks how texts are loaded from XML and found by key, with small documents made here. Before
 * each test the fixture writes a packaged file, registers its path and loads it in English. Tests
 * then load other content over it or switch the language, and read the result with GetText.
 * Language and content outlive a test, so the setup has to set both again.
 */
#include "core/localization_text.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <ctime>

#include "data/records/language.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

using namespace LocalizationText;

namespace {

// Puts the entries at the depth the loader reads: below a child of the root, whose name doesn't
// matter.
std::string Xml(const std::string& entries) {
    return "<?xml version=\"1.0\"?><Root><Any>" + entries + "</Any></Root>";
}

class LocalizationTest : public testing::Test {
protected:
    void SetUp() override {
        // Drops log messages during the test; TearDown takes this sink away again.
        Log::SetSink([](LogLevel, std::string_view) {});
        ASSERT_TRUE(Files::Write(packaged, Xml("<TextKey name='a'><KO>가</KO><EN>packaged</EN></TextKey>")));
        SetPackagedFile(packaged);
        SetLanguage("EN");
        ASSERT_TRUE(CreateContent());
    }
    void TearDown() override {
        SetLanguage("EN");
        std::remove(packaged.c_str());
        Log::SetSink({});
    }
    std::string packaged = testing::TempDir() + "Localization.xml";
};

TEST_F(LocalizationTest, FindsTheTextsOfTheLanguage) {
    // In a raw string \n stays a backslash and an n, which loading turns into a line break. A key
    // counts as found twice only if both entries have a text in the current language, so "once" is
    // fine.
    ASSERT_TRUE(CreateContent(Xml(R"(
        <TextKey name="lines"><EN>A\nB</EN></TextKey>
        <TextKey name="repeated"><KO>하나</KO><EN>first</EN><EN>second</EN></TextKey>
        <TextKey name="marked"><EN>one <b>two</b> <![CDATA[<3>]]></EN></TextKey>
        <TextKey name="twice"><EN>x</EN></TextKey><TextKey name="twice"><EN>y</EN></TextKey>
        <TextKey name="once"><EN>x</EN></TextKey><TextKey name="once"><KO>y</KO></TextKey>
        <TextKey name="empty"><EN/></TextKey>
        <x:TextKey x:name="prefixed"><x:EN>x</x:EN></x:TextKey>
        <TextKey name="korean"><KO>한국어</KO></TextKey>
        <Other name="other"><EN>x</EN></Other>)")));
    const std::pair<const char*, const char*> texts[] = {
        {"lines", "A\nB"},
        {"repeated", "first"},
        {"marked", "one two<3>"},  // A space that stands alone between two tags is dropped.
        {"twice", "twice has been found multiple times in the XML allowed only once!"},
        {"once", "x"},
        {"empty", "No Text for empty found"},
        {"prefixed", "x"},
        // A key without an English text is returned itself.
        {"korean", "korean"},
        {"other", "other"},
        {"", ""},
        {"a", "a"},  // Only the packaged copy, which was replaced, has a text for it.
    };
    for (auto& [key, text] : texts) EXPECT_EQ(GetText(key), text);
}

TEST_F(LocalizationTest, ATextOfMillionsOfLinesIsReadQuickly) {
    constexpr int lines = 2'000'000;
    std::string text;
    for (int i = 0; i < lines; ++i) text += "\\n";
    const std::clock_t start = std::clock();
    ASSERT_TRUE(CreateContent(Xml("<TextKey name='long'><EN>" + text + "</EN></TextKey>")));
    // This is processor time in whole seconds. Comparing inside EXPECT_TRUE below keeps a failure
    // from printing millions of lines.
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 10);
    EXPECT_TRUE(GetText("long") == std::string(lines, '\n'));
}

TEST_F(LocalizationTest, ChangeOfLanguageKeepsTheDownloadedTexts) {
    // First the packaged Korean text is found, then the downloaded one, which must also survive
    // the next switch.
    SetLanguage(LanguageCode(int(eLanguage::Korean)));
    EXPECT_EQ(GetText("a"), "가");
    ASSERT_TRUE(CreateContent(Xml("<TextKey name='a'><KO>받은</KO><EN>downloaded</EN></TextKey>")));
    EXPECT_EQ(GetText("a"), "받은");
    SetLanguage(LanguageCode(99));  // An unknown language means English.
    EXPECT_EQ(GetText("a"), "downloaded");
}

TEST_F(LocalizationTest, AnUnreadableFileChangesNoText) {
    // The content isn't reloaded between the cases, so each must leave the packaged text in place.
    for (auto xml : {"", "no xml", "<?xml version='1.0'?><Root><Any><TextKey name='a'><EN>broken",
                     "<Root><Any><TextKey name='a'><EN>no declaration</EN></TextKey></Any></Root>",
                     "<?xml version='1.0'?>", "<?xml version='1.0'?><Root/>",
                     "<?xml version='1.0'?><Root>text</Root>"}) {
        EXPECT_FALSE(CreateContent(xml)) << xml;
        EXPECT_EQ(GetText("a"), "packaged") << xml;
    }
}

}  // namespace

/*
 * Loads lists of words from XML and checks that their occurrences in a text become asterisks while
 * the rest stays.
 */
#include "engine/base/word_list.h"

#include <gtest/gtest.h>

namespace {

TEST(WordList, MasksAllListedWordsPrefersLongerOnesAndKeepsTheRest) {
    WordList words;
    EXPECT_EQ(words.Masked("So BADLY bad"), "So BADLY bad") << "an empty list finds nothing";
    ASSERT_TRUE(words.Load("<Words><Word>Bad</Word><Word>badly</Word><Word/><Word>바보</Word></Words>"));
    // Words are found inside other words and whatever their case. Asterisks count characters, not
    // bytes: 바보 has six bytes and gets two.
    const struct {
        const char *text, *masked;
    } cases[] = {
        {"So BADLY bad", "So ***** ***"},
        {"Badl", "***l"},
        {"babad!", "ba***!"},
        {"b ad Ba d", "b ad Ba d"},
        {"é bAd é", "é *** é"},
        {"이 바보야", "이 **야"},
        {"ba", "ba"},
        {"", ""},
    };
    for (const auto& [text, masked] : cases) {
        EXPECT_EQ(words.Masked(text), masked);
        // HasWordIn must agree with Masked: it is true exactly if masking changes the text.
        EXPECT_EQ(words.HasWordIn(text), std::string_view(text) != masked) << text;
    }
    EXPECT_FALSE(words.Load("no list"));
    ASSERT_TRUE(words.Load("<Words><Word>worse</Word></Words>"));
    EXPECT_EQ(words.Masked("bad, worse"), "***, *****") << "a second list adds to the first";
}

}  // namespace

#include "data/rules/name_rules.h"

#include <gtest/gtest.h>

using namespace NameRules;

TEST(NameRules, NamesHaveOnlyLettersAndDigits) {
    // The length isn't checked here, so the empty name is valid.
    for (const char* name :
         {"", "Hero7", "고양이", "ねこネコー", "ガギ", "貓", "佐藤", "Кот", "Zoë", "Jörg", "Àÿ"})
        EXPECT_TRUE(IsValidName(name)) << name;
    // Single Korean letters, invisible or unused characters, combining marks and broken UTF-8 are invalid.
    for (const char* name :
         {"a b", "<b>", "a_b", "😀", "ㄱ", "\xff", "Alice\u200b", "\u202eecilA", "\u3164\u3164\u3164",
          "カ\u3099", "Alice\u3040", "Alice\u00ad", "A\u0301lice", "Ali\xed\xa0\x80", "Alice\xe2\x80"})
        EXPECT_FALSE(IsValidName(name)) << name;
}

TEST(NameRules, TextsKeepLettersAndPrintableAsciiCharacters) {
    for (const char* text : {"Hero 7!", "용사ㅋ", "ねこネコー", "貓貓", "佐々木", "Кот", "Jörg"})
        EXPECT_EQ(FilterSpecialCharacters(text), text);
    EXPECT_EQ(FilterSpecialCharacters("ね\n★こ\U0001F600\u200b"), "ねこ");
}

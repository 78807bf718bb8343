#include "data/rules/chat_rules.h"

#include <gtest/gtest.h>

namespace {

TEST(ChatRules, MessagesKeepOnlyLettersDigitsAndPunctuation) {
    for (const char* text :
         {"Hello, 1-45! <b>{0}</b> ~", "über “Smörgåsbord” – ça va…", "你好，世界。（真的！）",
          "ギルドに入りたいです！・ー「はい」々", "今日は　ここまで", "안녕하세요 ㅋㅋㅎㅎ ㅠㅠ"})
        EXPECT_EQ(ChatRules::RemoveInvalidCharacters(text), text);
    const struct {
        const char *text, *kept;
    } cases[] = {
        {"two\nlines\tand\x7f more", "twolinesand more"},
        {"１２3", "3"},  // Full-width digits could disguise banned words.
        // Two accents, a space without width, a change of the writing direction, and a soft hyphen.
        {"z\u0301\u0302a\u200bl\u202eg\u00ado", "zalgo"},
        {"hi \U0001F600!", "hi !"},  // An emoji.
        {"\u3164", ""},              // A Korean letter without a shape, which would look like no message.
        {"\xff\xfe!", "!"},          // Invalid UTF-8.
    };
    for (const auto& [text, kept] : cases) EXPECT_EQ(ChatRules::RemoveInvalidCharacters(text), kept);
}

}  // namespace

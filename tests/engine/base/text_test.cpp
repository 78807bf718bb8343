/*
 * Passes numbers, dates, odd formats and damaged UTF-8 to the functions of Text and compares the
 * results with exact texts. The formatting tests give rows of format, value and expected text to
 * Check, which fills a format with one value, so that only {0} has something to stand for. The
 * tests share no state and can run in any order.
 */
#include "engine/base/text.h"

#include <limits>

#include <gtest/gtest.h>

#include "engine/base/random.h"

namespace {

struct Case {
    const char* format;
    Text::Value value;
    const char* text;
};

void Check(const std::vector<Case>& cases) {
    for (const auto& c : cases) EXPECT_EQ(Text::Fill(c.format, {c.value}), c.text) << c.format;
}

TEST(Text, FormatsNumbers) {
    const auto arg = [](auto value) { return Text::Arg(value); };
    BigInt huge;
    ASSERT_TRUE(BigInt::Parse("-123456789012345678901234567890", huge));
    // Halves are rounded away from zero: 1.25 becomes 1.3 and -1.25 becomes -1.3. A result of zero
    // loses its sign, as -0.04 with one decimal shows. D counts digits without the sign, so -5
    // with D3 is -005. X shows a negative int in 32 bits. The smallest int64_t is among the cases
    // because its positive counterpart doesn't fit into 64 bits.
    Check({
        {"{0}", arg(-1234567), "-1234567"},
        {"{0:N0}", arg(1234567), "1,234,567"},
        {"{0:N0}", arg(-999), "-999"},
        {"{0:N0}", arg(0), "0"},
        {"{0:N0}", arg(std::numeric_limits<int64_t>::min()), "-9,223,372,036,854,775,808"},
        {"{0:N0}", huge, "-123,456,789,012,345,678,901,234,567,890"},
        {"{0:N1}", arg(1.25f), "1.3"},
        {"{0:N1}", arg(-1.25f), "-1.3"},
        {"{0:N1}", arg(99.99f), "100.0"},
        {"{0:N1}", arg(1.05), "1.1"},
        {"{0:N1}", arg(1.15), "1.2"},  // The nearest double is less than 1.15, but rounds up, too.
        {"{0:N4}", arg(1234.5f), "1,234.5000"},
        {"{0:F2}", arg(1234.005), "1234.01"},
        {"{0:F1}", arg(-0.04f), "0.0"},
        {"{0:D1}", arg(12), "12"},
        {"{0:D3}", arg(-5), "-005"},
        {"{0:X}", arg(255), "FF"},
        {"{0:X2}", arg(10), "0A"},
        {"{0:X}", arg(-1), "FFFFFFFF"},
        {"{0:P1}", arg(0.1234), "12.3%"},
        {"{0}", arg(1.1f), "1.1"},
        {"{0}", arg(1500.0f), "1500"},
        {"{0}", arg(1e-7), "0.0000001"},
        {"{0:N0}", arg(std::numeric_limits<double>::quiet_NaN()), "-"},
    });
}

TEST(Text, FormatsNumbersByPatterns) {
    const auto arg = [](auto value) { return Text::Arg(value); };
    // A 0 in the pattern demands a digit and a # doesn't, so zero gives an empty text with "#"
    // alone. The percent sign multiplies by 100 before rounding: 0.123456 is 12.3456 and becomes
    // 12.346% with three decimals. Other text inside the braces, such as 회, is copied.
    Check({
        {"{0:#,0}", arg(0), "0"},
        {"{0:#,0}", arg(1234567), "1,234,567"},
        {"{0:#,00}", arg(5), "05"},
        {"{0:#,00}", arg(1000), "1,000"},
        {"{0:00}", arg(7), "07"},
        {"{0:00}", arg(-7), "-07"},
        {"{0:00}", arg(123), "123"},
        {"{0:#,##0.00}", arg(1234.5), "1,234.50"},
        {"{0:#,0.0}KB", arg(1.5f), "1.5KB"},
        {"{0:0.##}", arg(1.5), "1.5"},
        {"{0:0.##}", arg(2), "2"},
        {"{0:0%}", arg(0.123456f), "12%"},
        {"{0:0.0%}", arg(0.123456f), "12.3%"},
        {"{0:0.00%}", arg(0.123456f), "12.35%"},
        {"{0:0.000%}", arg(0.123456f), "12.346%"},
        {"{0:0.0%}", arg(0), "0.0%"},
        {"{0:0.0%}", arg(0.0004f), "0.0%"},
        {"{0:#}", arg(0), ""},
        {"{0:0회}", arg(3), "3회"},
    });
}

TEST(Text, FormatsDates) {
    // Month, day, hour, minute and second have one digit each, so a lost leading zero is noticed.
    const DateTime date(2024, 3, 5, 7, 8, 9);
    Check({
        {"{0}", date, "2024-03-05 07:08:09"},
        {"{0:yyyy-MM-dd HH:mm}", date, "2024-03-05 07:08"},
        {"{0:h:mm tt}", date, "7:08 AM"},
        {"{0:h:mm tt}", DateTime{2024, 3, 5}, "12:00 AM"},
        {"{0:h:mm tt}", DateTime{2024, 3, 5, 12, 30, 0}, "12:30 PM"},
        {"{0:MM/dd}", date, "03/05"},
        {"{0:yy-MM-dd HH:mm\n(UTC-4)}", date, "24-03-05 07:08\n(UTC-4)"},
    });
}

TEST(Text, StrangeFormatsDoNoHarm) {
    // A placeholder that can't be understood stays in the text as it stands. An unclosed brace
    // mustn't swallow the valid {0} after it, and a number format has no effect on a text.
    Check({
        {"{{0}} {0}", Text::Arg(1), "{0} 1"},
        {"{0:N0}", Text::Arg("seven"), "seven"},
        {"{1}", Text::Arg(1), "{1}"},
        {"{0", Text::Arg(1), "{0"},
        {"{", Text::Arg(1), "{"},
        {"}", Text::Arg(1), "}"},
        {"{}", Text::Arg(1), "{}"},
        {"{-1} {99999999999999999999}", Text::Arg(1), "{-1} {99999999999999999999}"},
        {"{0:Q} {0:abc} {x {0}", Text::Arg(1), "{0:Q} {0:abc} {x 1"},
        {"{0:}", Text::Arg(1), "1"},
    });
    // Random mixtures of braces, digits and format letters must not crash or produce endless texts.
    const std::string_view letters = "{{{}}}0123:NDFXP#,.%yMdHms-\xE2";
    const std::vector<Text::Value> values = {Text::Arg(-12345), Text::Arg(0.5f), Text::Arg("text"),
                                             Text::Arg(DateTime(2024, 1, 1)), BigInt::PowerOfTen(40)};
    Random random;
    for (int i = 0; i < 20000; i++) {
        std::string format;
        // Int excludes its upper bound, as the index into letters needs, so a format has 1 to 23
        // characters.
        for (int length = random.Int(1, 24); length > 0; length--)
            format += letters[random.Int(0, int(letters.size()))];
        // There is room for a format like {0:N3333333}, which mustn't produce millions of
        // decimals.
        EXPECT_LT(Text::Fill(format, values).size(), 2000u) << format;
    }
}

TEST(Text, CutsBetweenCharacters) {
    EXPECT_EQ(Text::Length("a가😀"), 4);  // The smiley takes two UTF-16 units.
    // The third unit is the first half of the smiley, which is left out as a whole.
    EXPECT_EQ(Text::Cut("a가😀b", 3), "a가");
    EXPECT_EQ(Text::Cut("a가😀b", 4), "a가😀");
    EXPECT_EQ(Text::Cut("abc", 9), "abc");
    EXPECT_EQ(Text::Cut("abc", -1), "");
}

TEST(Text, DamagedBytesBecomeReplacements) {
    // A character that breaks off, an overlong form, a surrogate and a code beyond U+10FFFF count
    // as one replacement each, however many bytes they have. Two continuation bytes without a
    // beginning count as two.
    const struct {
        const char* text;
        size_t replacements;
    } cases[] = {{"\xFF", 1},         {"\xE2\x82", 1},         {"\xC0\x80", 1},
                 {"\xED\xA0\x80", 1}, {"\xF5\x80\x80\x80", 1}, {"\x80\x80", 2}};
    for (const auto& c : cases)
        EXPECT_EQ(Text::Characters(c.text), std::u32string(c.replacements, 0xFFFD)) << c.text;
    // The letter after a broken character must survive. The literal is split because "\xE2a" would
    // be read as a single escape.
    EXPECT_EQ(Text::Characters("\xE2"
                               "a"),
              U"\uFFFDa");
    std::string text;
    // U+D800 is half of a surrogate pair and has no form in UTF-8, so it is replaced.
    for (const char32_t c : {U'a', U'é', U'가', U'😀', char32_t{0xD800}}) Text::Append(text, c);
    EXPECT_EQ(text, "aé가😀\uFFFD");
}

TEST(Text, LowersTrimsSplitsAndParses) {
    EXPECT_EQ(Text::ToLower("AbÇ ЯЁ Ω Ａ 가"), "abç яё ω ａ 가");
    EXPECT_EQ(Text::Trim(" \t\u3000a b\u00A0\n"), "a b");
    EXPECT_EQ(Text::Trim(" \u3000 "), "");
    // Empty pieces are kept, also the one after the last comma: three commas make four pieces.
    EXPECT_EQ(Text::Split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
    int whole = 7;
    EXPECT_TRUE(Text::ToInt("-12", whole));
    EXPECT_EQ(whole, -12);
    for (const char* wrong : {"", "1x", "99999999999", "1.5"})
        EXPECT_FALSE(Text::ToInt(wrong, whole)) << wrong;
    float number = 0;
    EXPECT_TRUE(Text::ToFloat("0.25", number));
    EXPECT_EQ(number, 0.25f);
    // The C library's strtof would accept "nan" and "inf", but ToFloat must refuse them.
    for (const char* wrong : {"", "nan", "inf", "1,5"}) EXPECT_FALSE(Text::ToFloat(wrong, number)) << wrong;
}

TEST(Text, APlayersNameBringsNoMarkup) {
    // The last "<" of the name must not begin a tag with the text that follows, here "b>".
    const std::string name = Text::EscapeMarkup("<color=#FF0000>A<");
    for (const char* tag : {"<c", "<b"}) EXPECT_EQ((name + "b>").find(tag), std::string::npos);
    EXPECT_EQ(Text::EscapeMarkup("Tom & Jerry > 1"), "Tom & Jerry > 1");
}

}  // namespace

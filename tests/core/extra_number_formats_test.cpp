/*
 * Compares number texts with written-out results: shortened big numbers first, then hex, time,
 * percent, count and file size texts. Both tests loop over a local table and share no state, so a
 * format is covered by adding a row.
 */
#include "core/extra_number_formats.h"

#include <gtest/gtest.h>

using namespace FormatString;

namespace {

// With four digits, A means thousands, and each further letter a thousand times more. With five digits, A
// means ten thousands, and each further letter ten thousand times more. AA comes after Z. Negative numbers
// are written in full.
TEST(ExtraNumberFormats, BigNumbersWithFourOrFiveDigits) {
    // Digits beyond the fourth or fifth are cut off, not rounded: 1999999999 is 1.999999999 of C,
    // yet shows 1.999C.
    const struct {
        const char *value, *four, *five;
    } cases[] = {
        {"-12345", "-12,345", "-12,345"},   {"999", "999", "999"},
        {"1000", "1.000A", "1,000"},        {"1234", "1.234A", "1,234"},
        {"12345", "12.34A", "1.2345A"},     {"123456", "123.4A", "12.345A"},
        {"1234567", "1.234B", "123.45A"},   {"12345678", "12.34B", "1,234.5A"},
        {"100000007", "100.0B", "1.0000B"}, {"1999999999", "1.999C", "19.999B"},
    };
    for (const auto& c : cases) {
        BigInt value;
        ASSERT_TRUE(BigInt::Parse(c.value, value));
        EXPECT_EQ(TextBigNumberToFour(value), c.four);
        EXPECT_EQ(TextBigNumberToFive(value), c.five);
    }
    // Each letter stands for one more factor of 1000, so 10^81 = 1000^27 is one step past Z. With
    // five digits the same step is 10000^27 = 10^108.
    EXPECT_EQ(TextBigNumberToFour(BigInt::PowerOfTen(81)), "1.000AA");
    EXPECT_EQ(TextBigNumberToFive(BigInt::PowerOfTen(108)), "1.0000AA");
}

TEST(ExtraNumberFormats, AllOtherFormats) {
    // The 64-bit type matters, as 1500 * giga would overflow an int.
    constexpr int64_t mega = 1 << 20, giga = 1 << 30;
    // File sizes are cut to whole units: 5,000,000 bytes are about 4.77 MB and show 4MB.
    const std::pair<std::string, const char*> texts[] = {
        {TextHex(255), "FF"},
        {TextHexTwoDigits(10), "0A"},
        {TextTimeSpaced(3725), "01 : 02 : 05"},
        {TextSmallPercent(123456), "123.456%"},
        {TextSmallPercent(5), "0.005%"},
        {TextCountPerRedBlank(-1, 5), "<color=#FF7272>-</color> / 5"},
        {TextCountPerRedBlank(4, 5), "<color=#FF7272>4</color> / 5"},
        {TextCountPerRedBlank(5, 5), "5 / 5"},
        {CombineWithSharps({ToPart(1), {}, ToPart("x")}), "1##x"},
        {TextFileSize(1023), "0KB"},
        {TextFileSize(mega - 1), "1023KB"},
        {TextFileSize(5'000'000), "4MB"},
        {TextFileSize(3 * giga - 1), "2GB"},
        {TextFileSizeExact(1023), "1,023bytes"},
        {TextFileSizeExact(1536), "1.5KB"},
        {TextFileSizeExact(5 * mega / 2), "2.5MB"},
        {TextFileSizeExact(1500 * giga), "1,500.0GB"},
    };
    for (const auto& [text, expected] : texts) EXPECT_EQ(text, expected);
}

}  // namespace

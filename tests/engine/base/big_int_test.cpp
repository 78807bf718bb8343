/*
 * Checks BigInt's reading, writing, arithmetic, digit counts and conversions, mostly at the edges:
 * zero, signs, the limits of 64 bits, very long numbers and division by zero. Most expected values
 * are given as text, so they can be larger than any built-in integer type.
 */
#include "engine/base/big_int.h"

#include <climits>
#include <limits>
#include <utility>

#include <gtest/gtest.h>

#include "engine/base/log.h"

namespace {

BigInt Big(const char* digits) {
    BigInt value;
    EXPECT_TRUE(BigInt::Parse(digits, value)) << digits;
    return value;
}

TEST(BigInt, ReadsNumbersAndRefusesOtherTexts) {
    // The list includes the largest unsigned 64-bit number and the one after it, where a single
    // 64-bit word no longer suffices.
    const std::string nines(200, '9');
    for (const char* digits :
         {"0", "-1", "18446744073709551615", "18446744073709551616", "-123456789012345678901234567890",
          "1000000000000000000000000000000000000", nines.c_str()})
        EXPECT_EQ(Big(digits).ToString(), digits);
    EXPECT_EQ(Big("-0").ToString(), "0");
    // There is no negative zero, so the sign is dropped along with leading zeros.
    EXPECT_EQ(Big("-0").Sign(), 0);
    EXPECT_EQ(Big("007").ToString(), "7");

    // A refused text must leave the target as it was.
    BigInt kept = 5;
    for (const char* wrong : {"", "-", "+5", " 5", "5 ", "1.5", "1e5", "--5", "12345678901234567890x"}) {
        EXPECT_FALSE(BigInt::Parse(wrong, kept)) << wrong;
        EXPECT_EQ(kept, 5);
    }
    EXPECT_FALSE(BigInt::Parse(std::string(1'000'000, '9'), kept)) << "600 digits are the limit";
}

TEST(BigInt, WhatIsWrittenCanBeRead) {
    // This number has 5001 digits. Its text is cut to 600, so `read` is a smaller number with the
    // same sign that is written the same way.
    const BigInt tooLong = BigInt::PowerOfTen(5000);
    for (const BigInt& value : {tooLong, -tooLong}) {
        BigInt read;
        ASSERT_TRUE(BigInt::Parse(value.ToString(), read));
        EXPECT_EQ(read.DigitCount(), 600);  // ToString writes at most 600 digits.
        EXPECT_EQ(read.Sign(), value.Sign());
        EXPECT_EQ(read.ToString(), value.ToString());
    }
}

TEST(BigInt, Calculates) {
    const BigInt large = Big("123456789012345678901234567890");
    EXPECT_EQ((large * large).ToString(), "15241578753238836750495351562536198787501905199875019052100");
    EXPECT_EQ(large * large / large, large);
    EXPECT_EQ(large - large, 0);
    EXPECT_EQ((-large + 1).ToString(), "-123456789012345678901234567889");
    // Division rounds towards zero as for built-in integers, and the remainder takes the sign of
    // the dividend: -3 * 2 - 1 = -7.
    EXPECT_EQ(BigInt(-7) / 2, -3);
    EXPECT_EQ(BigInt(-7) % 2, -1);
    EXPECT_LT(-large, BigInt(INT64_MIN));
    EXPECT_GT(large, BigInt(1e28));

    BigInt self = large;
    // Both operands are the same object, so the result mustn't overwrite digits that are still to
    // be read.
    self -= self;
    EXPECT_EQ(self.Sign(), 0);
    BigInt moved = std::move(self);
    self = large;  // A moved-from value can be used again.
    EXPECT_EQ(self, large);
}

TEST(BigInt, DivisionByZeroGivesZeroAndLogsAnError) {
    // Keeps the expected errors out of the log. They are counted nonetheless, one for each
    // operation.
    Log::SetSink([](LogLevel, std::string_view) {});
    const int errors = Log::ErrorCount();
    EXPECT_EQ(BigInt(5) / 0, 0);
    EXPECT_EQ(BigInt(5) % 0, 0);
    EXPECT_EQ(Log::ErrorCount(), errors + 2);
    Log::SetSink(nullptr);
}

TEST(BigInt, CountsDigits) {
    EXPECT_EQ(BigInt(0).DigitCount(), 1);
    for (int exponent = 1; exponent < 140; exponent++) {
        const BigInt power = BigInt::PowerOfTen(exponent);
        EXPECT_EQ(power.ToString(), "1" + std::string(size_t(exponent), '0'));
        EXPECT_EQ(power.DigitCount(), exponent + 1);
        // The minus sign isn't counted: for exponent 3, 1 - 1000 = -999 has 3 digits.
        EXPECT_EQ((1 - power).DigitCount(), exponent);
    }
}

TEST(BigInt, ConvertsToAndFromBuiltInTypes) {
    const BigInt huge = BigInt::PowerOfTen(400);
    // Values out of range become the nearest limit of the type, and for floating point the largest
    // finite number rather than infinity.
    EXPECT_EQ(huge.ToInt(), INT_MAX);
    EXPECT_EQ((-huge).ToInt(), INT_MIN);
    EXPECT_EQ(huge.ToInt64(), INT64_MAX);
    EXPECT_EQ((-huge).ToInt64(), INT64_MIN);
    EXPECT_EQ(huge.ToFloat(), std::numeric_limits<float>::max());
    EXPECT_EQ((-huge).ToDouble(), std::numeric_limits<double>::lowest());
    // This value fits exactly, although its magnitude is one more than INT64_MAX.
    EXPECT_EQ(BigInt(INT64_MIN).ToInt64(), INT64_MIN);
    EXPECT_EQ(BigInt(-12).ToInt(), -12);
    EXPECT_EQ(Big("1000000000000000000000").ToDouble(), 1e21);

    // Fractions are cut off towards zero. Infinity and NaN have no integer value and become 0.
    EXPECT_EQ(BigInt(-2.9), -2);
    EXPECT_EQ(BigInt(1e30).DigitCount(), 31);
    EXPECT_EQ(BigInt(std::numeric_limits<double>::infinity()), 0);
    EXPECT_EQ(BigInt(std::numeric_limits<double>::quiet_NaN()), 0);
}

}  // namespace

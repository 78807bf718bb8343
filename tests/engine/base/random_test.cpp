/*
 * Checks that a seed fixes the sequence of numbers, and that the ranges hold at their ends.
 */
#include "engine/base/random.h"

#include <climits>

#include <gtest/gtest.h>

namespace {

TEST(Random, TheSameSeedGivesTheSameNumbers) {
    Random one(42), same(42), other(43);
    bool differs = false;
    for (int i = 0; i < 100; i++) {
        const uint64_t number = one.Next();
        EXPECT_EQ(number, same.Next());
        differs = differs || number != other.Next();
    }
    EXPECT_TRUE(differs);
    // A seed's numbers must never change, so that it always gives the same game.
    EXPECT_EQ(Random(1).Next(), 12966619160104079557u);
}

TEST(Random, StaysInRangeAndReachesEveryNumber) {
    Random random;
    int counts[6] = {};
    // Int excludes its upper end, so the numbers are -3 to 2 and the indexes 0 to 5. Each is
    // expected 60000 / 6 = 10000 times, with a standard deviation of about 91, so 500 leaves ample
    // room.
    for (int i = 0; i < 60000; i++) counts[random.Int(-3, 3) + 3]++;
    for (const int count : counts) EXPECT_NEAR(count, 10000, 500);
    EXPECT_EQ(random.Int(5, 5), 5);
    // An empty or reversed range gives its lower argument.
    EXPECT_EQ(random.Int(5, 1), 5);
    EXPECT_EQ(random.IntInclusive(7, 7), 7);
    bool negative = false, positive = false;
    for (int i = 0; i < 100; i++) {
        // This range has 2^32 numbers, a count that doesn't fit into an int.
        const int any = random.IntInclusive(INT_MIN, INT_MAX);
        negative = negative || any < 0;
        positive = positive || any > 0;
    }
    EXPECT_TRUE(negative && positive);

    for (int i = 0; i < 10000; i++) {
        const float number = random.Float(-1, 2);
        EXPECT_TRUE(number >= -1 && number <= 2);
        float x, y;
        random.InUnitCircle(x, y);
        EXPECT_LE(x * x + y * y, 1);
    }
    EXPECT_TRUE(random.Chance(1'000'000));
    EXPECT_FALSE(random.Chance(0));
}

}  // namespace

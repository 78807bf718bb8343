/*
 * Checks two season rules against tables of worked cases. The first two tests look up the reward
 * band of a player or a guild, where a band holds either ranks or percentiles and its place in the
 * list decides between overlaps. The last test checks when a season counts as over.
 */
#include "data/rules/season_rules.h"

#include <gtest/gtest.h>

#include "data/records/guild.h"
#include "data/records/ranking.h"

TEST(SeasonRules, TheFirstBandThatHoldsARankOrItsPercentileDecides) {
    const std::vector<dRankRew> bands = {{.minRank = 1, .maxRank = 1},
                                         {.minRank = 2, .maxRank = 3},
                                         {.minRank = 0, .maxRank = 30, .isPercent = true},
                                         {.minRank = 30, .maxRank = 100, .isPercent = true}};
    // Percentiles are rounded down: rank 61 of 200 has the percentile 30.
    const struct {
        int rank, players, band;
    } cases[] = {{1, 1, 0},    {3, 3, 1},    {4, 10, 3},   {4, 14, 2},    {30, 100, 2},
                 {31, 100, 3}, {61, 200, 2}, {62, 200, 3}, {100, 100, 3}, {0, 100, -1}};
    // Rank 4 of 14 is 28.57 percent, rounded down to 28, so band 2 takes it. Rank 30 of 100 fits
    // bands 2 and 3, and the earlier one wins. Rank 0 gets nothing, although a percentile of 0
    // would fit band 2.
    for (const auto& [rank, players, expected] : cases) {
        const dRankRew* band = SeasonRules::FindRankReward(bands, rank, players);
        // The subtraction needs a pointer into the list that was passed in, not to a copy of a
        // band.
        EXPECT_EQ(band ? band - bands.data() : -1, expected) << rank << " of " << players;
    }
}

TEST(SeasonRules, GuildsHaveBandsToo) {
    const std::vector<dGuildRankRew> bands = {{.minRank = 1, .maxRank = 1},
                                              {.minRank = 1, .maxRank = 1, .isPercent = true},
                                              {.minRank = 2, .maxRank = 3, .isPercent = true}};
    // If the number of guilds is 0, each rank has the percentile 1.
    const struct {
        int rank, guilds, band;
    } cases[] = {{1, 200, 0}, {3, 200, 1}, {7, 200, 2}, {8, 200, -1}, {2, 0, 1}, {0, 200, -1}, {-1, 5, -1}};
    // Rank 3 of 200 is 1.5 percent, so percentile 1; rank 8 is percentile 4, past the last band.
    for (const auto& [rank, guilds, expected] : cases) {
        const dGuildRankRew* band = SeasonRules::FindRankReward(bands, rank, guilds);
        EXPECT_EQ(band ? band - bands.data() : -1, expected) << rank << " of " << guilds;
    }
}

TEST(SeasonRules, AFightThatBeganInTimeMayEndLate) {
    const DateTime end(2026, 5, 3, 15);  // Sunday at 15:00 UTC, ten hours before the next season begins.
    // The allowance is three minutes, and its last instant already counts as over.
    EXPECT_FALSE(SeasonRules::IsOver(end.AddMinutes(2)));
    EXPECT_TRUE(SeasonRules::IsOver(end.AddMinutes(3)));
    EXPECT_FALSE(SeasonRules::IsOver(end.AddHours(11))) << "the next season has begun";
}

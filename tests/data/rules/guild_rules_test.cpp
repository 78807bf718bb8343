/*
 * Checks which reward band a guild gets, with results given as indexes into the table and -1 for
 * none.
 */
#include "data/rules/guild_rules.h"

#include <gtest/gtest.h>

TEST(GuildRules, ABandIsFoundByRankOrPercentile) {
    const std::vector<dGuildRankRew> bands = {{.minRank = 1, .maxRank = 1},
                                              {.minRank = 1, .maxRank = 1, .isPercent = true},
                                              {.minRank = 2, .maxRank = 3, .isPercent = true}};
    // Rank 1 fits two bands and gets the first. Of 200 guilds, rank 7 is at 3.5% and still in the
    // band up to 3, while rank 8 is at 4% and gets nothing.
    const struct {
        int rank, guilds, band;
    } cases[] = {{1, 200, 0}, {3, 200, 1}, {7, 200, 2}, {8, 200, -1}, {2, 0, 1}, {0, 200, -1}, {-1, 5, -1}};
    for (const auto& [rank, guilds, expected] : cases) {
        const dGuildRankRew* band = GuildRules::BandOf(bands, rank, guilds);
        EXPECT_EQ(band ? band - bands.data() : -1, expected) << rank << " of " << guilds;
    }
}

/*
 * Checks which requests to raise a boost are accepted. A request carries the levels and experience
 * of all three boosts, and it passes if exactly one level is one higher than the stored one and
 * its own experience suffices.
 */
#include <climits>

#include "data/rules/boost_rules.h"
#include "server/tables/master_tables.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

class BoostHandlersTest : public HandlerFixture {
protected:
    // Gives NONE for an accepted raise, so successes and refusals fit into one table of cases.
    eErrorCode Raise(const cAdBuffLevel& request) { return Refusal(Api::RaiseBoost, {request}); }
};

TEST_F(BoostHandlersTest, OneAdIsWorthTheSecondLevelAndNoMore) {
    // An ad runs a boost for this many seconds, and each adds a point of experience. Level 2 needs one ad,
    // level 3 needs three.
    constexpr int ad = BoostRules::SecondsPerAd;
    const cAdBuffLevel unchanged{.atkLv = 1, .goldLv = 1, .expLv = 1};
    const struct {
        const char* what;
        cAdBuffLevel request;
        eErrorCode refusal;
    } cases[] = {
        {"no new level", unchanged, INVALID_DATA},
        {"too little experience", {.atkLv = 2, .atkExp = ad - 1, .goldLv = 1, .expLv = 1}, NOT_MATCHED_COND},
        {"another boost's experience",
         {.atkLv = 2, .goldLv = 1, .goldExp = ad, .expLv = 1},
         NOT_MATCHED_COND},
        {"two levels at once", {.atkLv = 3, .atkExp = 9 * ad, .goldLv = 1, .expLv = 1}, INVALID_DATA},
        {"a level far below", {.atkLv = INT_MIN, .goldLv = 1, .expLv = 1}, INVALID_DATA},
        {"two boosts at once",
         {.atkLv = 2, .atkExp = ad, .goldLv = 2, .goldExp = ad, .expLv = 1},
         INVALID_DATA},
        {"one level", {.atkLv = 1, .goldLv = 2, .goldExp = ad, .expLv = 1}, NONE},
        {"the same again", {.atkLv = 1, .goldLv = 2, .goldExp = ad, .expLv = 1}, INVALID_DATA},
    };
    // The cases run in order on one player. The accepted one stores gold level 2, and that is why
    // the same request is refused right after it.
    for (const auto& [what, request, refusal] : cases) EXPECT_EQ(Raise(request), refusal) << what;
    EXPECT_EQ(Stored().play.playBuff->goldLv, 2);
}

TEST_F(BoostHandlersTest, LevelsEndWithTheTable) {
    // Levels count from 1 with a row for each, so the number of rows is also the highest level.
    const int maxLevel = int(Data().sysBuff->size()), maxExperience = Data().sysBuff->back().exp;
    Edit([maxLevel](Player& player) { player.play.playBuff->expLv = maxLevel - 1; });
    EXPECT_EQ(Raise({.atkLv = 1, .goldLv = 1, .expLv = maxLevel, .expExp = maxExperience}), NONE);
    // The experience was enough for the last level, so the refusal is due to the missing row. It
    // is an unmet condition, whereas a jump of two levels within the table is INVALID_DATA.
    EXPECT_EQ(Raise({.atkLv = 1, .goldLv = 1, .expLv = maxLevel + 1, .expExp = maxExperience}),
              NOT_MATCHED_COND);
}

}  // namespace

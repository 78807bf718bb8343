#include "data/records/answers/passes.h"
#include "data/records/currency.h"
#include "server/tables/master_tables.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

constexpr int Hunter = 2, Level = 3, Journey = 4;  // Ids of passes.

class PassHandlersTest : public HandlerFixture {
protected:
    static nIdLvInfo PageRequest(int pass, int page, int level) {
        nIdLvInfo request;
        request.sid = pass;
        request.cnt = page;
        request.lv = level;
        return request;
    }
    static int64_t Goal(int pass, int level) {
        const auto& passes = *Data().sysPass;
        return std::ranges::find(passes, pass, &dPass::id)->levels.at(size_t(level - 1)).condValue;
    }
    // Saves the progress that a device has counted.
    void Save(int pass, int64_t progress) {
        const nPlayData play = Ask(Api::PlayData);
        Ask(Api::Save, {.playUser = play.playUser,
                        .playPass = std::vector<sPassPlay>{{.sid = pass, .progress = progress}}});
    }
    BigInt Gems() { return AmountOf(GoodsType::Currency, Currency::Gems); }
};

TEST_F(PassHandlersTest, SavedProgressPaysBothRewardsOfEachLevelOnce) {
    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(Hunter, 0, 1)), UNABLE_REWARD);
    Save(Hunter, Goal(Hunter, 25));
    // Level 21 is on the next page.
    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(Hunter, 0, 21)), UNABLE_REWARD);
    const BigInt gems = Gems(), tickets = AmountOf(GoodsType::Currency, Currency::WeaponTicket);
    const nPassRewardReturn first = Ask(Api::ClaimPass, PageRequest(Hunter, 0, 20));
    // The two rewards are 100 gems and 20 tickets at each fifth level, and 30 and 70 gems at the other 16.
    EXPECT_EQ(Gems(), gems + 16 * 100 + 4 * 100);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::WeaponTicket), tickets + 4 * 20);
    EXPECT_EQ(first.result.size(), 2u);
    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(Hunter, 0, 20)), UNABLE_REWARD);

    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(Hunter, 1, 26)), UNABLE_REWARD);
    Ask(Api::ClaimPass, PageRequest(Hunter, 1, 24));
    const nPassRewardReturn last = Ask(Api::ClaimPass, PageRequest(Hunter, 1, 25));
    EXPECT_EQ(last.playPass->haveLvPaids, (std::vector{20, 25, 0})) << "the last claimed level of each page";
    Save(Hunter, 3);  // A device with less progress takes nothing back.
    Player stored = Stored();
    EXPECT_EQ(FindRow(stored.play.playPass, Hunter)->progress, Goal(Hunter, 25));
    for (const auto& [pass, page] : {std::pair{99, 0}, {Hunter, -1}, {Hunter, 3}})
        EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(pass, page, 1)), INVALID_DATA);
}

TEST_F(PassHandlersTest, LevelAndStagePassesIgnoreSavedProgress) {
    // A level of the pass takes five levels of the hero (Level) or ten cleared stages (Journey).
    Save(Level, 100000);
    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(Level, 0, 1)), UNABLE_REWARD);
    Give({.stage = 120, .level = 10});
    Ask(Api::ClaimPass, PageRequest(Level, 0, 2));
    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(Level, 0, 3)), UNABLE_REWARD);
    Ask(Api::ClaimPass, PageRequest(Journey, 0, 2));
}

TEST_F(PassHandlersTest, TheMonthsPassEndsWithTheMonth) {
    const int march = 202603, april = 202604;
    Save(march, Goal(march, 5));
    Save(april, Goal(april, 5));
    Ask(Api::ClaimPass, PageRequest(march, 0, 3));
    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(april, 0, 3)), UNABLE_REWARD);
    Clock::UseVirtual({2026, 4, 1, 1});  // The month begins at 1:00.
    // For a minute after the reward was mailed, the refusal says so.
    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(march, 0, 5)), REWARD_MAILED);
    Ask(Api::ClaimPass, PageRequest(april, 0, 3));
    Clock::Advance(60);
    EXPECT_EQ(Refusal(Api::ClaimPass, PageRequest(march, 0, 5)), INVALID_DATA);  // The pass no longer exists.
}

}  // namespace

#include <map>

#include "data/records/answers/attendance.h"
#include "data/records/answers/events.h"
#include "data/records/answers/mail.h"
#include "data/records/answers/quests.h"
#include "data/records/attendance.h"
#include "data/records/currency.h"
#include "tests/server/handler_fixture.h"

namespace {

// Days on which the player plays again: the next day, the next week, the month's last day, later months.
// Days begin at 01:00 UTC.
const DateTime Friday(2026, 3, 13, 9), Monday(2026, 3, 16, 1, 30), LastDay(2026, 3, 31, 9),
    April(2026, 4, 1, 1, 30), July(2026, 7, 9, 9);

using Goods = std::map<int, BigInt>;  // Amounts by the currencies' ids.

// Rewards that a player has earned but not claimed come by mail when their day, week or month ends.
class UnclaimedRewardsTest : public HandlerFixture {
protected:
    UnclaimedRewardsTest() {
        Edit([](Player& player) { player.mails.clear(); });
    }
    // Returns the rewards in the mailbox by the header of their letter, which names the screen that they come
    // from.
    std::map<std::string, Goods> Letters() {
        std::map<std::string, Goods> letters;
        const nMailRefreshReturn mailbox = Ask(Api::Mails);
        for (const dMail& letter : *mailbox.playMail) {
            EXPECT_EQ(letter.title, "mail_unclaimed");
            EXPECT_FALSE(letters.contains(letter.header)) << letter.header << " is the header of two letters";
            for (const nReward& reward : letter.rewards)
                EXPECT_TRUE(letters[letter.header].emplace(reward.rewardId, reward.rewardCount).second)
                    << letter.header << ": the letter lists the same goods twice";
        }
        return letters;
    }
    static const dPass& MonthsPass() {
        return *std::ranges::find_if(*Data().sysPass, [](const dPass& pass) {
            return pass.passType == PassType::Event && pass.startAt <= Start;
        });
    }
    // Spins the wheel thirty times, claims the gift for ten spins but not the one for thirty, and gains a
    // level in the month's pass.
    void PlayMonth() {
        Edit([](Player& player) {
            Grant(player, GoodsType::RouletteCoin, 1, 300);
            player.play.playPass->push_back(
                {.sid = MonthsPass().id, .progress = MonthsPass().levels[0].condValue});
        });
        Ask(Api::SpinWheel.WithNumber(30));
        Ask(Api::SpinReward, {.sid = 1});
    }
};

TEST_F(UnclaimedRewardsTest, RewardsForADaysQuestsArriveWithTheOneForFinishingSix) {
    const auto play = [](Player& player) {
        player.play.playRecordDaily = cDailyRecord{.attendCnt = 1,
                                                   .monsterKill = 300,
                                                   .gachaWeaponCnt = 10,
                                                   .armorDecompCnt = 10,
                                                   .enhanceGoldAtk = 10,
                                                   .playTime = 30};
    };
    Edit(play);
    Ask(Api::ClaimDailyQuest, {.sid = 3});  // The quest to defeat monsters.
    EXPECT_TRUE(Letters().empty());
    Clock::UseVirtual(Friday);
    // The first request of the new day sends the mail. For a minute after it, the refusal says so, because a
    // client whose day begins some seconds late still offers yesterday's quests.
    EXPECT_EQ(Refusal(Api::ClaimDailyQuest, {.sid = 4}), eErrorCode::REWARD_MAILED);
    EXPECT_EQ(Refusal(Api::ClaimDailyQuests, {.sid = {1, 4}}), eErrorCode::REWARD_MAILED);
    EXPECT_EQ(Refusal(Api::ClaimMission, {}), eErrorCode::UNABLE_REWARD) << "missions don't end with the day";
    // The player has finished six quests, which brings 200 gems. Of the quests themselves, one is claimed,
    // three bring 50 gems each, and two bring other goods.
    const Goods expected = {
        {Currency::FreeGems, 200 + 3 * 50}, {Currency::GearStone, 200}, {Currency::Pudding, 200}};
    EXPECT_EQ(Letters(), (std::map<std::string, Goods>{{"quest_title", expected}}));
    Clock::Advance(120);
    EXPECT_EQ(Refusal(Api::ClaimDailyQuest, {.sid = 4}), eErrorCode::UNABLE_REWARD);
    Clock::UseVirtual(Friday.AddDays(1));
    EXPECT_EQ(Letters().size(), 1u) << "nothing comes twice";
}

TEST_F(UnclaimedRewardsTest, RewardsForAWeeksDuelsArriveOnMonday) {
    Edit([](Player& player) {
        player.play.playPvp->weeklyTry = 10;
        player.play.playPvp->rewardWeekly = 1;
    });
    Clock::UseVirtual(Friday);
    EXPECT_TRUE(Letters().empty()) << "the week goes on";
    Clock::UseVirtual(Monday);
    // The rewards for 5 and 10 duels. The one for the first duel is claimed.
    EXPECT_EQ(Letters(), (std::map<std::string, Goods>{{"pvp_title", {{Currency::FreeGems, 100 + 150}}}}));
}

TEST_F(UnclaimedRewardsTest, RewardsForSpinsAndPassLevelsAndTheLastDaysGiftArriveInTheNextMonth) {
    PlayMonth();
    Clock::UseVirtual(LastDay);
    EXPECT_TRUE(Letters().empty());
    Clock::UseVirtual(April);
    EXPECT_EQ(Refusal(Api::SpinReward, {.sid = 2}), eErrorCode::REWARD_MAILED);
    EXPECT_EQ(Refusal(Api::ClaimPass, nIdLvInfo(MonthsPass().id)), eErrorCode::REWARD_MAILED);
    // Asks for the second daily gift: the first would be granted, because the new month's board offers it.
    EXPECT_EQ(Refusal(Api::Attend, {.attendType = GiftBoards::TenDays, .attendDay = 2}),
              eErrorCode::REWARD_MAILED);
    // The gift for thirty spins, both rewards of the pass's first level, and the daily gift of March 31.
    const std::map<std::string, Goods> expected = {{"event6", {{Currency::WeaponTicket, 20}}},
                                                   {"pass_title", {{Currency::FreeGems, 50 + 150}}},
                                                   {"attend_title", {{Currency::FreeGems, 200}}}};
    EXPECT_EQ(Letters(), expected);
    EXPECT_EQ(Ask(Api::PlayData).playEventRoulette->itemUsed, 0) << "the next wheel begins anew";
}

TEST_F(UnclaimedRewardsTest, RewardsAlsoArriveAfterMonthsOfAbsence) {
    PlayMonth();
    Ask(Api::Attend, {.attendType = GiftBoards::TenDays, .attendDay = 1});  // So no daily gift is left.
    Clock::UseVirtual(July);
    const std::map<std::string, Goods> expected = {{"event6", {{Currency::WeaponTicket, 20}}},
                                                   {"pass_title", {{Currency::FreeGems, 50 + 150}}}};
    EXPECT_EQ(Letters(), expected);
}

}  // namespace

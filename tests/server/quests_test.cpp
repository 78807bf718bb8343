/*
 * Checks what daily quests, repeat quests and the missions of the guide pay, and when a claim is
 * refused. The tests put progress into the stored player, directly or through requests such as
 * dismantling armor, and then claim rewards. Progress and claims are stored apart, so a test can
 * replace the one and keep the other. Where several quests are claimed at once, the gems are also
 * compared after the refusals, since a refused request must not pay a part.
 */
#include "data/records/answers/quests.h"
#include "data/records/answers/armor.h"
#include "data/records/answers/attendance.h"
#include "data/records/answers/weapons.h"
#include "data/records/currency.h"
#include "data/rules/goals.h"
#include "tests/server/handler_fixture.h"

namespace {

class QuestHandlersTest : public HandlerFixture {
protected:
    BigInt Gems() { return AmountOf(GoodsType::Currency, Currency::FreeGems); }
    // Replaces both records as a whole, so each field that isn't named returns to its default, and
    // leaving out the total clears that one too. The claims in playQuestDaily and playQuestRepeat
    // stay as they are.
    void SetRecords(const cDailyRecord& today, const cTotalRecord& total = {}) {
        Edit([&](Player& player) {
            player.play.playRecordDaily = today;
            player.play.playRecordTotal = total;
        });
    }
    // Returns a record that finishes every daily quest, except the first one and the one for dungeons.
    static cDailyRecord BusyDay() {
        // The numbers are well above the goals. For example, 300 monsters finish quest 3, and a
        // playTime of 30 finishes quest 4.
        return {.attendCnt = 1,
                .monsterKill = 5000,
                .gachaPetCnt = 100,
                .armorDecompCnt = 100,
                .composeWeaponCnt = 100,
                .enhanceGoldAtk = 100,
                .playTime = 500};
    }
    // Sends a real claim. The result is NONE if the server accepts it.
    eErrorCode RefusalOf(int quest) { return Refusal(Api::ClaimDailyQuest, {.sid = quest}); }
};

TEST_F(QuestHandlersTest, ADailyQuestPaysOnceADayForSavedProgress) {
    constexpr int killQuest = 3;  // It pays 50 gems for 300 monsters.
    EXPECT_EQ(RefusalOf(killQuest), eErrorCode::UNABLE_REWARD);
    SetRecords({.monsterKill = 300});
    const BigInt before = Gems();
    EXPECT_EQ(Ask(Api::ClaimDailyQuest, {.sid = killQuest}).playQuestDaily->cond, Goals::Claimed);
    EXPECT_EQ(Gems(), before + 50);
    // The record still has 300 monsters, so it is the earlier claim that stands in the way, not a
    // lack of progress.
    EXPECT_EQ(RefusalOf(killQuest), eErrorCode::UNABLE_REWARD);
    for (const int unknown : {0, -1, 99}) EXPECT_EQ(RefusalOf(unknown), eErrorCode::UNABLE_REWARD);

    // A full day leads into the next day of the game at whatever hour the test begins. The 300
    // monsters of the day before no longer count then, so the quest has to be finished again.
    Clock::Advance(24 * 60 * 60);
    EXPECT_EQ(RefusalOf(killQuest), eErrorCode::UNABLE_REWARD);
    SetRecords({.monsterKill = 300});
    Ask(Api::ClaimDailyQuest, {.sid = killQuest});
    EXPECT_EQ(Gems(), before + 100);
}

// The game was closed before it got the answers, so its next save doesn't count these deeds.
TEST_F(QuestHandlersTest, TodaysDeedsCountEvenIfTheirAnswersAreLost) {
    constexpr int giftQuest = 2, armorQuest = 8, weaponQuest = 9;
    // These refusals show that the quests aren't finished yet, so the claims at the end can
    // succeed only through the deeds in between.
    for (const int quest : {giftQuest, armorQuest, weaponQuest})
        EXPECT_EQ(RefusalOf(quest), eErrorCode::UNABLE_REWARD);
    Ask(Api::Attend, {.attendType = GiftBoards::Fortnight, .attendDay = 1});
    // Each round grants a new piece and takes its id out of the edit, because the request names
    // the piece by its id.
    for (int piece = 0; piece < 10; ++piece) {
        int id = 0;
        Edit([&id](Player& player) {
            id = GrantArmor(player, {.type = GoodsType::ArmorCap, .rarity = 1}).id;
        });
        Ask(Api::DismantleArmor, {id, GoodsType::ArmorCap});
    }
    // Enough copies of weapon 1 for three combinations, with gearComposePrice copies for each.
    const int copies = 3 * Data().constData->gearComposePrice;
    Give(GoodsType::Weapon, 1, copies);
    Ask(Api::CombineWeapon, {1, copies});

    // This save reports only the playing time, so its counters for gifts, armor and weapons are 0.
    // If the server replaced its own counters with these, the first three claims below would be
    // refused. The quest for time shows that the save was still taken over.
    nSaveData save;
    save.playUser = Stored().play.playUser;
    save.playRecordDaily = cDailyRecord{.playTime = 30};
    Ask(Api::Save, save);
    constexpr int timeQuest = 4;
    for (const int quest : {giftQuest, armorQuest, weaponQuest, timeQuest})
        EXPECT_EQ(RefusalOf(quest), eErrorCode::NONE) << quest;
}

// The number of claims that a device reports doesn't matter.
TEST_F(QuestHandlersTest, TheQuestForFinishingSixOthersCountsClaimsOnTheServer) {
    // BusyDay leaves out the quest for dungeons, so the edit below finishes that one with
    // dailyClear. The reported 99 would finish quest 1 at once if the server believed it.
    cDailyRecord reported = BusyDay();
    reported.clearDailyQuest = 99;
    Edit([](Player& player) { player.play.playDgGold->dailyClear = 9; });
    SetRecords(reported);
    EXPECT_EQ(RefusalOf(1), eErrorCode::UNABLE_REWARD) << "no other quest is claimed";
    Ask(Api::ClaimDailyQuests, {.sid = {2, 3, 4, 5, 6}});
    EXPECT_EQ(RefusalOf(1), eErrorCode::UNABLE_REWARD) << "only five others are claimed";
    Ask(Api::ClaimDailyQuest, {.sid = 7});
    // Quests 2 to 7 are claimed by now, which are the six that quest 1 needs. With 1 and 8 added,
    // eight are claimed.
    const auto answer = Ask(Api::ClaimDailyQuests, {.sid = {1, 8}});
    EXPECT_EQ(Goals::CountClaimed(answer.playQuestDaily), 8);
}

// The daily quests 3 and 4 are finished and pay 50 gems each. The repeat quests pay 40 gems, the first one
// for each 500 monsters and the second one for each 10 stages.
TEST_F(QuestHandlersTest, SeveralQuestsAreClaimedTogetherOrNotAtAll) {
    SetRecords({.monsterKill = 300, .playTime = 30}, {.stageClearCnt = 10, .monsterKill = 1200});
    const BigInt before = Gems();
    // The lists are empty, have an unfinished quest, name one twice or have an unknown id. Quest 3
    // alone could be claimed, so the unchanged gems below show that no list is paid in part.
    for (const std::vector<int>& ids : {std::vector<int>{}, {3, 5}, {3, 3}, {3, 99}})
        EXPECT_EQ(Refusal(Api::ClaimDailyQuests, {.sid = ids}), eErrorCode::UNABLE_REWARD);
    // In turn: nothing, an id without a count, three claims where 1200 monsters allow two, one
    // quest named twice although the sum of 2 would be allowed, quest 2 claimed too often as well,
    // and a negative count.
    const nIdCnts refused[] = {{}, {{1}, {}}, {{1}, {3}}, {{1, 1}, {1, 1}}, {{1, 2}, {2, 2}}, {{1}, {-1}}};
    for (const nIdCnts& claims : refused)
        EXPECT_EQ(Refusal(Api::ClaimRepeatQuests, claims), eErrorCode::UNABLE_REWARD);
    EXPECT_EQ(Gems(), before);
    EXPECT_EQ(Goals::CountClaimed(*Stored().play.playQuestDaily), 0);

    Ask(Api::ClaimDailyQuests, {.sid = {3, 4}});
    // Ids and counts belong together by their position, so quest 1 is claimed twice and quest 2
    // once.
    const auto answer = Ask(Api::ClaimRepeatQuests, {.sid = {1, 2}, .cnt = {2, 1}});
    EXPECT_EQ(answer.playQuestRepeat.at(0).totalCnt, 2);
    EXPECT_EQ(Gems(), before + 2 * 50 + 3 * 40);
}

TEST_F(QuestHandlersTest, ARepeatQuestPaysForEachMultipleOfItsGoal) {
    SetRecords({}, {.monsterKill = 1499});  // The quest pays 40 gems for each 500 monsters.
    const BigInt before = Gems();
    // 1499 monsters are two full multiples of 500, so a third claim is one monster short.
    for (const int times : {0, -1, 3})
        EXPECT_EQ(Refusal(Api::ClaimRepeatQuest, {.sid = 1, .cnt = times}), eErrorCode::UNABLE_REWARD);
    Ask(Api::ClaimRepeatQuest, {.sid = 1, .cnt = 2});
    EXPECT_EQ(Gems(), before + 80);
    EXPECT_EQ(Refusal(Api::ClaimRepeatQuest, {.sid = 1, .cnt = 1}), eErrorCode::UNABLE_REWARD);
    // The two paid claims are remembered outside of this record. 1500 monsters allow three in all,
    // which leaves one.
    SetRecords({}, {.monsterKill = 1500});
    Ask(Api::ClaimRepeatQuest, {.sid = 1, .cnt = 1});
    EXPECT_EQ(Gems(), before + 120);
}

TEST_F(QuestHandlersTest, EachMissionOfTheGuideGivesAllItsRewardsOnce) {
    const auto& missions = *Data().sysQuestMission;
    EXPECT_EQ(Refusal(Api::ClaimMission, {}), eErrorCode::UNABLE_REWARD) << "the first stage isn't won";
    // Stage 116 is stage 1-16, so this also meets the condition of the weapon mission below.
    Edit([](Player& player) { player.play.playUser->clearStage = 116; });
    // A new player begins with the first mission.
    EXPECT_EQ(Ask(Api::ClaimMission, {}).playRecordTotal->missionLv, 2);
    EXPECT_EQ(Refusal(Api::ClaimMission, {}), eErrorCode::UNABLE_REWARD) << "nothing is trained";

    constexpr int weaponMission = 22;  // For winning stage 1-16, it gives ten pet tickets and weapon 10.
    // Jumps over missions 2 to 21, whose conditions would otherwise have to be met one by one.
    Edit([](Player& player) { player.play.playRecordTotal->missionLv = weaponMission; });
    const BigInt tickets = AmountOf(GoodsType::Currency, Currency::PetTicket);
    Ask(Api::ClaimMission, {});
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::PetTicket), tickets + 10);
    EXPECT_TRUE(Owns(Stored(), GoodsType::Weapon, 10));

    // This takes the condition of the last mission to be a stage that must be won. If the table
    // ends with another kind of mission, the edit must set that progress instead.
    Edit([&](Player& player) {
        player.play.playRecordTotal->missionLv = missions.back().id;
        player.play.playUser->clearStage = missions.back().condValue;
    });
    Ask(Api::ClaimMission, {});
    // No mission follows the last one, so the server must refuse the claim rather than look for a
    // next row or pay the last one again.
    EXPECT_EQ(Refusal(Api::ClaimMission, {}), eErrorCode::UNABLE_REWARD);
}

}  // namespace

#include <set>

#include "server/player.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/game_fixture.h"
#include "tools/drive/player/guided_player.h"
#include "tools/drive/player/sensible_player.h"

namespace {

using DataHandler::PlayData;

constexpr bool PrintsDiary = true;

class FirstMinutesTest : public GameFixture {
protected:
    // Returns the time of the first entry that begins with the text, in seconds.
    static double TimeOfFirst(const Diary& diary, std::string_view text) {
        for (const Diary::Entry& entry : diary.Entries())
            if (entry.text.starts_with(text)) return entry.second;
        return 1e9;
    }
    static void ExpectNoTrouble(const Diary& diary) {
        for (const Diary::Entry& entry : diary.Entries())
            EXPECT_NE(entry.mood, Diary::Mood::Trouble) << entry.second << ": " << entry.text;
    }
};

// The bounds allow for some luck. `echo "play 12 diary" | build/bin/drive --enter --release` shows what
// a change of the tables has done.
TEST_F(FirstMinutesTest, ANewPlayerFindsTheFirstFeaturesInTimeAndNeverWaitsLong) {
    EnterNew();
    const int errors = Log::ErrorCount();
    SensiblePlayer player(out);
    player.Play(12, PrintsDiary);
    SCOPED_TRACE(out.str());

    const Diary& diary = player.GetDiary();
    const struct {
        const char* activity;
        double earliest, latest;
    } milestones[] = {{"opens crates", 0, 60},
                      {"trains", 10, 60},
                      {"summons", 30, 120},
                      {"sees to his skills", 100, 300},
                      {"wins a level of a dungeon", 240, 510},
                      {"sees to his pets", 360, 720}};
    for (const auto& [activity, earliest, latest] : milestones) {
        EXPECT_GE(TimeOfFirst(diary, activity), earliest) << activity;
        EXPECT_LE(TimeOfFirst(diary, activity), latest) << activity;
    }
    EXPECT_GE(PlayData->clearStage, 116);
    EXPECT_LE(PlayData->clearStage, 126);
    EXPECT_LE(diary.LongestWithoutGood().seconds, 45);  // A fight in a dungeon may take so long.
    ExpectNoTrouble(diary);
    EXPECT_EQ(Log::ErrorCount(), errors);
}

TEST_F(FirstMinutesTest, APlayerWhoOnlyFollowsTheGuideMakesProgress) {
    EnterNew();
    GuidedPlayer player(out);
    player.Play(60, PrintsDiary);
    SCOPED_TRACE(out.str());
    ExpectNoTrouble(player.GetDiary());  // He is never stuck.
    EXPECT_GE(PlayData->clearStage, 140);
}

TEST_F(FirstMinutesTest, TicketsForATooHardDungeonAreUsedForSweeps) {
    // Sweeps win the level below this one again, without a fight.
    constexpr int TooHard = 20;
    const auto edit = [](Player& player) {
        player.play.playDgGold->lv = TooHard;
        player.play.playRecordTotal->missionLv = 1000;  // All missions are done, so none gives tickets.
    };
    options.headStart = {.stage = 113, .edit = edit};  // The stage unlocks the Gold Vault.
    EnterNew();
    SensiblePlayer player(out);
    player.Play(4, PrintsDiary);
    SCOPED_TRACE(out.str());

    EXPECT_EQ(DataHandler::dungeons.goldVault.state->lv, TooHard);
    EXPECT_EQ(DataHandler::dungeons.goldVault.state->ticket, 0);
    ExpectNoTrouble(player.GetDiary());
}

TEST_F(FirstMinutesTest, ThePlayerClosesTheGameForTheNightAndContinuesItInTheMorning) {
    options.headStart = {.stage = 113};
    EnterNew();
    SensiblePlayer player(out);
    player.Play(2);
    const Diary& diary = player.GetDiary();
    const double played = diary.Now();
    const int cleared = PlayData->clearStage;
    const size_t written = diary.Entries().size();
    const DateTime evening = Clock::SteadyNow();
    BigInt gold;
    ASSERT_TRUE(player.Sleep([&] {
        gold = DataHandler::Goods->gold;
        client.Close();
        Clock::Advance(8 * 3600);
        EnterAgain();
        return true;
    }));
    EXPECT_GE((Clock::SteadyNow() - evening).TotalSeconds(), 8 * 3600);
    EXPECT_LT(diary.Now(), played + 1);
    EXPECT_EQ(PlayData->clearStage, cleared);
    EXPECT_GT(DataHandler::Goods->gold, gold);
    EXPECT_EQ(diary.Entries().size(), written + 1) << "the night adds only \"comes back\"";

    player.Play(1);
    // He has played for three minutes, and a little longer to finish what he had begun.
    EXPECT_GE(diary.Now(), 180);
    EXPECT_LT(diary.Now(), 300);
    ExpectNoTrouble(diary);
    std::set<std::string> sights;
    for (const Diary::Entry& entry : diary.Entries()) {
        const bool seenBefore = entry.mood == Diary::Mood::Sight && !sights.insert(entry.text).second;
        EXPECT_FALSE(seenBefore) << entry.text;
    }
    EXPECT_TRUE(sights.contains("sees the place meadow"));  // The background of the first stages.
}

}  // namespace

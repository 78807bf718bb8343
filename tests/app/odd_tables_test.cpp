// The tables of another server may have rows with which the game can't do anything.

#include "core/time_utils.h"
#include "store/families/conditions.h"
#include "tests/app/player_fixture.h"

namespace {

// Changes the text of the tables before the game loads them, and checks that screens, badges and
// guides cope with the result. ReplaceInTables must therefore come before EnterAs in each test.
// Odd rows are put in front of ordinary ones, or a whole table is emptied.
class OddTablesTest : public PlayerFixture {};

TEST_F(OddTablesTest, RowsWithoutRewardsOrLevelsLockNobodyOut) {
    const std::string offer = "<row id=\"104\" path=\"pack104\"",
                      pass = "<row id=\"2\" condType=\"MonsterCnt\">",
                      grandPrize = "<row condType=\"EventQuestDayClear\"",
                      trial = " let=\"stage = 18 + (n - 1) * 18;";
    // Each pair gives a text to find and its replacement. Most repeat the found text after an odd
    // row, so the ordinary row stays: the offer 104 follows a row 900 that has nothing but its id.
    ReplaceInTables({{offer, "<row id=\"900\"/>" + offer},
                     {pass, "<row id=\"50\" condType=\"MonsterCnt\"/>" + pass},
                     {"<sysRobot>", "<sysRobot><row/>"},
                     {"<sysHordeNightReward>", "<sysHordeNightReward><row killCount=\"0\"/>"},
                     {"times=\"50\"" + trial, "times=\"0\"" + trial},
                     {grandPrize, "<row condType=\"AutoBattle\" condValue=\"1\"/>" + grandPrize}});
    EnterAs({.rich = true});
    const struct {
        ScreenId screen;
        eMoveType jump;
    } places[] = {{"Shop", eMoveType::ShopEventPack}, {"Pass", eMoveType::Pass},
                  {"Events", eMoveType::Mission},     {"Growth", eMoveType::Awaken},
                  {"Growth", eMoveType::Robot},       {"Night", eMoveType::HordeNight}};
    for (const auto& [screen, jump] : places) {
        // Closes the previous screen first, so that two visits to Growth in a row are really two
        // openings.
        Views::CloseAll();
        Screens::Open(screen, {.jump = jump});
        Run(1);
        EXPECT_TRUE(Screens::IsOpen(screen)) << int(jump);
    }
    // The loop ends with Night, which is still open here. Its first grade is the added row without
    // a reward.
    Tap("tabGrades");
    Run(0.5);
    EXPECT_EQ(Says("cell0/coins"), "0");
}

// The player has claimed gifts before the server lost them.
TEST_F(OddTablesTest, NoGiftWaitsOnAServerWithoutDailyGifts) {
    // Wraps the rows in an XML comment, so the table is there but empty. This works only while the
    // rows contain no comment themselves, since XML comments can't be nested.
    ReplaceInTables({{"<sysAttend>", "<sysAttend><!--"}, {"</sysAttend>", "--></sysAttend>"}});
    EnterAs({.edit = [](Player& player) {
        player.play.playAttend = {{.attendType = GiftBoards::Fortnight, .day = 3}};
    }});
    EXPECT_FALSE(Screens::Find("Attendance")->HasBadge());
    Clock::Advance(TimeUtils::TimeToNextDay().TotalSeconds());
    Run(20);
    EXPECT_FALSE(Screens::Find("Attendance")->HasBadge());
}

TEST_F(OddTablesTest, AGuideToRepeatQuestsGoesOnOnAServerWithoutAny) {
    ReplaceInTables(
        {{"<sysQuestRepeat>", "<sysQuestRepeat><!--"}, {"</sysQuestRepeat>", "--></sysQuestRepeat>"}});
    EnterAs({});
    Screens::Open("Quests", {.jump = eMoveType::QuestRepeat});
    Run(0.5);
    EXPECT_TRUE(DataHandler::PlayerTotalRecord->missionRecord.OpenQuestRepeat);
}

}  // namespace

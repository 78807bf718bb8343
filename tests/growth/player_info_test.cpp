/*
 * Opens the player's own page, its details and the page that others see, and compares their texts
 * with the stat totals and with records set up beforehand. Most tests enter as the same veteran,
 * whose slots, levels and gaps are chosen so that each shown text can be traced to one field. The
 * own page reads the state in memory, so tests change that state before they open it. The other
 * page is filled from the server, so its test saves first and then changes the server's copy.
 */
#include "core/format_string.h"
#include "data/records/potion_board.h"
#include "store/families/night.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "tests/growth/screen_text_fixture.h"

using namespace DataHandler;

namespace {

// Codes of views.
constexpr int OwnPage = 70, Details = 71, OtherPage = 72;

class PlayerInfoTest : public ScreenTextFixture {
protected:
    // Works as the `edit` of EnterAs and expects a player who is already rich: the row of skill 9
    // is used without a check, so that skill must be owned.
    static void MakeVeteran(Player& player) {
        nPlayData& play = player.play;
        cPlayData& user = *play.playUser;
        // The last two digits are the stage within a chapter, so 1205 reads "12-5".
        user.clearStage = 1205;
        user.weapon = 12;
        // The five armor types must follow ArmorCap without a gap. The pieces get rarities 1 to 5
        // and levels 2, 6, 10, 14 and 18, and the preset refers to them by the ids that GrantArmor
        // assigns.
        for (int part = 0; part < 5; ++part)
            user.armorPresets[0][part] =
                GrantArmor(
                    player,
                    {.type = GoodsType::ArmorCap + part, .rarity = part + 1, .grade = 2, .lv = 4 * part + 2})
                    .id;
        // -1 leaves the middle slot empty, so a test can tell a gap from a filled slot.
        user.petPresets[0] = {5, -1, 2};
        // Active and passive skills share one list: slot 0 holds active skill 4, while slot 4
        // holds passive skill 1.
        user.skillPresets[0] = {4, 9, 3, -1, 1, 2};
        FindRow(play.playCharSkillActive, 9)->awakenLevel = 2;
        play.playCostumeInfo = {4, 6};
        // The records show the last level that was beaten, so a 5 here reads "Level 4".
        play.playDgGold->lv = 5;  // The level to play next.
        play.playAwaken->awaken = 2;
        play.playMakeup->lv = 12;
        play.playRobot = {{{.type = 1, .lv = 3, .have = true}}};
    }
    void OpenOwnPage() {
        Press("openPlayerInfo");
        ASSERT_EQ(Views::TopCode(), OwnPage);
    }
    static constexpr const char* Table = "PlayerInfo/sheet/page/table/lines";
};

TEST_F(PlayerInfoTest, ANewPlayerHasEmptySlotsAndNoRecords) {
    EnterAs({});
    OpenOwnPage();
    EXPECT_READS("PlayerInfo/stage/card", "|New Adventurer|No guild|");
    // Even a new player has a weapon, so only the armor slots can be checked for being empty.
    EXPECT_TRUE(Seen("gear/slots/weapon/tile") && !Seen("gear/slots/cap/tile"));
    ExpectViewFits("info_new");
    Press("tabRecords");
    EXPECT_READS(Table, "Awakening|-|Masks|-|Robots|-|");
    EXPECT_READS(Table, "Gold Vault|-|");
    EXPECT_READS(Table, "Horde Night|-|");
    Press("detailsButton");
    // Without any bonus, the finds and the experience stand at their full 100 %, while added skill
    // damage starts from zero.
    EXPECT_READS("details/other",
                 "Gold found|100.00%|Experience gained|100.00%|Boxes found|100.00%|Skill damage|0.00%|");
    EXPECT_EQ(Views::TopCode(), Details);
    Back();
    EXPECT_EQ(Views::TopCode(), OwnPage);
    Press("carried/gear");
    EXPECT_TRUE(Screens::IsOpen("Bag") && !Screens::IsOpen("PlayerInfo"));
}

TEST_F(PlayerInfoTest, SkillLevelsIncludeThoseThatPotionsAdd) {
    using enum eEffectType;
    EnterAs({.rich = true, .edit = MakeVeteran});
    // A potion is a path from cell 0 of the board. Each of these two leads to a cell that adds skill levels.
    cHordeNightEnhance potions(Const->EquipType);
    potions.potion[0] = {0, LinkedNumber::GetHordeNightCellNumber(ActiveLvInc)->front()};
    potions.potion[1] = {0, LinkedNumber::GetHordeNightCellNumber(PassiveLvInc)->front()};
    SetPotionState(potions);
    // The totals are read after the potions are set, because the potions are what raises them.
    const int active = StatTotals::Instance.TotalInt(ActiveLvInc);
    const int passive = StatTotals::Instance.TotalInt(PassiveLvInc);
    // If either bonus were zero, the test would pass even on a page that ignores potions.
    ASSERT_TRUE(active > 0 && passive > 0);
    OpenOwnPage();
    const auto expected = [](int type, int id, int added) {
        return FormatString::TextLevel(GetSkillLevel(type, id) + added) + "|";
    };
    const std::string slot = "PlayerInfo/sheet/page/carried/skills/slots/slot";
    EXPECT_READS(slot + "0", expected(GoodsType::ActiveSkill, 4, active));
    EXPECT_READS(slot + "4", expected(GoodsType::PassiveSkill, 1, passive));
}

TEST_F(PlayerInfoTest, AVeteranReadsHisRecords) {
    EnterAs({.rich = true, .edit = MakeVeteran});
    // The robot's level 3 is entry 2 of its levels. With 200 as the goal, 45 experience is 22.5 %,
    // which the page shows as 22%.
    robots.rows[1].levels[2].maxExp = 200;
    SetRobotState({.type = 1, .lv = 3, .exp = 45, .have = true});
    night.state.bestRank = 22;  // The highest grade, SR+.
    OpenOwnPage();
    EXPECT_READS(Table, "Attack|" + FormatString::TextInt(StatTotals::Instance.Attack()) + "|Health|");
    EXPECT_READS("PlayerInfo/sheet/page/carried/skills/slots/slot1", "+2");
    EXPECT_TRUE(Seen("pets/slots/slot2/tile") && !Seen("pets/slots/slot1/tile"));
    ExpectViewFits("info_stats");
    Press("tabRecords");
    EXPECT_READS(Table, "Stage|12-5|Awakening|Level 2|Masks|Lv.12|Robots|Tinbot Ver.3 (22%)|");
    EXPECT_READS(Table, "Gold Vault|Level 4|Stone Quarry|-|");
    EXPECT_READS(Table, "Horde Night|SR+|");
    ExpectViewFits("info_records");
}

// Adds up the lines under each heading and multiplies the groups, as a player with a calculator would. The
// first group has no heading. All others are bonuses, which come on top of 100 %.
double TotalOfLines(const std::string& list) {
    // The sum starts at 0 for the first group and at 1 for each later one. For example, lines of
    // 1,000 and 200, then a heading, then 50% and 25% give 1,200 × 1.75 = 2,100.
    double product = 1, sum = 0;
    const Object* lines = World::Find(list + "/lines/content");
    for (int n = 0; n < lines->ChildCount(); ++n) {
        const Object* line = lines->Child(n);
        if (!line->IsActiveSelf()) continue;
        // A line without a value is a heading. It closes the group before it.
        if (const Object* value = line->Child("valueText")) {
            std::string text = value->Get<Label>()->Text();
            // std::stod stops at the first comma and would read "3,135" as 3. A percent sign at
            // the end does no harm, as the number is complete by then.
            std::erase(text, ',');
            sum += std::stod(text) / (text.ends_with('%') ? 100 : 1);
        } else {
            product *= sum;
            sum = 1;
        }
    }
    // No heading follows the last group, so it is multiplied in here.
    return product * sum;
}

TEST_F(PlayerInfoTest, TheDetailsAddUpToTheTotals) {
    EnterAs({.rich = true, .edit = MakeVeteran});
    OpenOwnPage();
    Press("detailsButton");
    ExpectViewFits("info_details");
    const StatTotals& totals = StatTotals::Instance;
    // The lines show rounded values, so a total may differ by a thousandth.
    for (const auto& [list, total] : {std::pair{"details/attack", totals.Attack()},
                                      {"details/health", totals.Health()},
                                      {"details/defense", totals.Defense()}})
        EXPECT_NEAR(TotalOfLines(list), total.ToDouble(), total.ToDouble() / 1000) << list;
}

TEST_F(PlayerInfoTest, AnotherPlayersPageOpensOnlyWithTheServersAnswer) {
    EnterAs({.rich = true, .edit = MakeVeteran});
    SaveService::StartSave();
    OpenOwnPage();
    // Only the server's copy gets this level. The page can show "Level 7" for it only if it uses
    // the answer and not the player's own data.
    client.Server().EditPlayers([](Player& player) { player.play.playDgPet->lv = 8; });
    const std::string code = PlayData->userCode;
    // Without a player's code nothing opens. An unknown code leads to a toast instead of a page.
    Screens::Open("OtherPlayer");
    Run(0.4);
    EXPECT_EQ(Views::TopCode(), OwnPage);
    Screens::Open("OtherPlayer", {.text = "nobody"});
    Run(0.4);
    EXPECT_FALSE(Screens::IsOpen("OtherPlayer"));
    EXPECT_EQ(Toast(), LocalizationText::GetText("error_noplayer"));

    // The player opens the page that others see of him.
    Screens::Open("OtherPlayer", {.text = code});
    Run(0.6);
    EXPECT_EQ(Views::TopCode(), OtherPage);
    const std::string power = FormatString::TextBigNumber(StatTotals::Instance.BattlePower());
    EXPECT_READS("OtherPlayer/sheet/page/table", "Power|" + power + "|Stage|12-5|");
    EXPECT_READS("OtherPlayer/sheet/page/table", "Tinbot Ver.3|");
    EXPECT_READS("OtherPlayer/sheet/page/table", "Pet Meadow|Level 7|");
    EXPECT_FALSE(Seen("OtherPlayer/sheet/page/carried/skills/slots/slot4"))
        << "others don't see a player's passive skills";
    ExpectViewFits("info_other");
    Back();
    EXPECT_EQ(Views::TopCode(), OwnPage);
    Back();
    // The code 0 means that no view is left open.
    EXPECT_EQ(Views::TopCode(), 0);
}

}  // namespace

/*
 * Taps through the skills screen as a player would and compares its labels with the client's
 * records. The tests enter with a prepared player, press tiles, slots and buttons, and then read
 * PlayData, Goods or the running battle. Tiles and slots work on one set of six slots, four for
 * active skills and two for passive ones. Several tests enter once more near their end, to see
 * that a result outlasts the session.
 */
#include "store/families/skills.h"

#include <algorithm>

#include "data/records/play_records.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/potions.h"
#include "store/families/presets.h"
#include "tests/growth/collection_fixture.h"
#include "ui/screens/router.h"

using namespace DataHandler;

namespace {

// The ids of four active skills and two passive ones. An empty slot is -1.
using Set = std::array<int, 6>;
constexpr int PassiveSkillsView = 40200;

class SkillScreenTest : public CollectionFixture {
protected:
    void OpenSkills(std::string goods, std::function<void(Player&)> edit = {}) {
        EnterAs({.goods = std::move(goods), .edit = std::move(edit)});
        OpenScreen("Skills");
    }
    // Both calls of FindRow need a row with this id, so the skill must have been granted before.
    // The number of copies stays as it was, and an awakening of 1 means that the skill has not
    // been awakened yet.
    static void Raise(Rows<cSkill>& skills, int id, int level, int awakening = 1) {
        FindRow(skills, id)->level = level;
        FindRow(skills, id)->awakenLevel = awakening;
    }
    static bool HasText(const std::string& text) {
        return TextsBelow("Skills/sheet/collection/detail/lines").find(text) != std::string::npos;
    }
};

TEST_F(SkillScreenTest, ATapEquipsASkillThatTheHeroThenUses) {
    OpenSkills("ActiveSkill, 2, 1");
    PressTile(3);
    EXPECT_EQ(PlayData->skillPresets[0], (Set{-1, -1, -1, -1, -1, -1}));
    Press("collection/detail/buttons/enhance");
    EXPECT_EQ(Toast(), "You don't have it yet. Summon to find it!");
    ExpectViewFits("skills_missing");
    ExpectHelpFits("Skills", "skills_help");
    PressTile(2);
    Skills& battleSkills = BattleManager::CurrentBattle().combat.skills;
    ASSERT_EQ(battleSkills.SlotsOf(Side::Friendly)[0].id, 2);
    Back();
    EXPECT_EQ(Toast(), "Saved!");
    // A toggle in automatic mode would switch it off, and the hero would no longer use skills by
    // itself.
    if (!battleSkills.IsAutomatic()) battleSkills.ToggleAutomatic();
    EXPECT_TRUE(Until([&] { return battleSkills.SlotsOf(Side::Friendly)[0].uses > 0; }, 30));
    ComeBack();
    EXPECT_EQ(PlayData->skillPresets[0], (Set{2, -1, -1, -1, -1, -1}));
}

TEST_F(SkillScreenTest, LevelsFromPotionsShowInDetailsAndSlotsOfTheirKind) {
    OpenSkills("", [](Player& player) {
        Grant(player, GoodsType::ActiveSkill, 1, 1);
        Grant(player, GoodsType::PassiveSkill, 1, 1);
    });
    cHordeNightEnhance potions(Const->EquipType);
    potions.potion[0] = {0, 5, -1, -1, -1, -1};  // This potion adds three levels to active skills.
    SetPotionState(potions);
    PressTile(1);
    EXPECT_NE(TextsBelow("Skills/sheet/collection/detail").find("(+3)"), std::string::npos);
    ExpectViewFits("skills_bonus");
    Press("tabPassive");
    PressTile(1);
    EXPECT_EQ(TextsBelow("Skills/sheet/collection/detail").find("(+"), std::string::npos);
    // Slot 0 holds active skill 1, whose own level 1 and three levels from the potion make 4. Slot
    // 4 holds the passive skill, which stays at 1. Both are read while the passive tab is open.
    EXPECT_EQ(Says("slots/slot0/tile/countText"), "Lv.4");
    EXPECT_EQ(Says("slots/slot4/tile/countText"), "Lv.1");
}

TEST_F(SkillScreenTest, SlotsAreFilledSwappedAndEmptiedByKind) {
    EnterAs({.rich = true});
    OpenScreen("Skills");
    const Set& set = PlayData->skillPresets[0];
    // Skill 3 stays in its slot at the second tap. No slot is free for skill 5, which is only selected.
    for (int id : {3, 7, 3, 1, 2, 5}) PressTile(id);
    // Skills 3, 7, 1 and 2 went to the first free active slot in the order of the taps. Slots 4
    // and 5 are free but take no active skill.
    EXPECT_EQ(set, (Set{3, 7, 1, 2, -1, -1}));
    PressSlot(2);
    EXPECT_EQ(set, (Set{3, 7, 5, 2, -1, -1}));
    // Skill 5 is still selected and already has slot 2. It moves to slot 0, and skill 3 from there
    // goes to slot 2, so that no skill is in the set twice.
    PressSlot(0);
    EXPECT_EQ(set, (Set{5, 7, 3, 2, -1, -1}));
    for (int slot : {0, 4}) PressSlot(slot);  // One has the skill already, the other one is for passive ones.
    EXPECT_EQ(set, (Set{5, 7, 3, 2, -1, -1}));
    ReleaseSlot(0);
    EXPECT_EQ(set, (Set{-1, 7, 3, 2, -1, -1}));

    Press("tabPassive");
    // Active skill 7 is in slot 1 at the same time. The ids of the two kinds overlap, and the slot
    // tells which kind an id means.
    for (int id : {7, 6}) PressTile(id);
    for (int slot : {0, 4}) PressSlot(slot);  // Passive skills are only placed from the list.
    EXPECT_EQ(set, (Set{-1, 7, 3, 2, 7, 6}));
    ReleaseSlot(4);
    PressTile(1);
    EXPECT_EQ(set, (Set{-1, 7, 3, 2, 1, 6}));
    EXPECT_TRUE(Until(
        [] { return BattleManager::CurrentBattle().hero.passives.TotalBonus(eEffectType::SkillDamage) > 0; },
        20));
    ExpectViewFits("skills_passive");
    Press("tabActive");
    ExpectViewFits("skills_active");

    Press("team/sets/previousButton");
    PressTile(4);
    EXPECT_EQ(PlayData->skillPresets[5], (Set{4, -1, -1, -1, -1, -1}));  // The last of six sets.
    EXPECT_FALSE(Seen("sets/plate/inUse"));
    EXPECT_EQ(BattleManager::CurrentBattle().combat.skills.SlotsOf(Side::Friendly)[0].id, -1)
        << "the hero keeps the first set, whose slot 0 is empty";
    Back();
    ASSERT_TRUE(Router::Jump(eMoveType::SkillPassive));
    Run(0.4);
    EXPECT_EQ(Screens::Find("Skills")->TopViewCode(), PassiveSkillsView);
    // Slot 0 has skill 4 in the last set and nothing in the first, so a level here tells which set
    // is shown.
    EXPECT_EQ(Says("slots/slot0/tile/countText"), "Lv.1") << "the screen keeps the set";
    Back();
    SelectSet(&SetChoice::skills, 2);
    OpenScreen("Skills");
    EXPECT_TRUE(Seen("sets/plate/inUse"));
    EXPECT_TRUE(PlayerTotalRecord->missionRecord.OpenSkillActive &&
                PlayerTotalRecord->missionRecord.OpenSkillPassive);
}

TEST_F(SkillScreenTest, HoldingEnhancesWhileTheStonesLastAndARefusalCostsNothing) {
    OpenSkills("ActiveSkill, 1, 1; Currency, SkillStone, 100");  // Levels 2 to 5 cost 10, 18, 26 and 34.
    RefuseOnce("skill/enhance/active");
    HoldEnhance(0.55);
    EXPECT_EQ(std::pair(GetSkillLevel(GoodsType::ActiveSkill, 1), Goods->skillReinStone), std::pair(1, 100));
    Back();

    LoseAnswerOnce("skill/enhance/active");
    Press("collection/detail/buttons/enhance");
    // The four levels cost 10 + 18 + 26 + 34 = 88 stones, which leaves 12. Had the lost answer led
    // to a second payment, the last check would find fewer.
    HoldEnhance(2);
    EXPECT_EQ(Says("collection/detail/levelText"), "Lv.5 / 10");
    EXPECT_TRUE(HasText("432%</color> damage")) << TextsBelow("Skills/sheet/collection/detail/lines");
    EXPECT_EQ(Says("collection/total/progressText"), "5 / 25");
    EnterAgain();
    EXPECT_EQ(std::pair(GetSkillLevel(GoodsType::ActiveSkill, 1), Goods->skillReinStone), std::pair(5, 12));
}

TEST_F(SkillScreenTest, AtItsCapASkillIsAwakenedAndGrowsOn) {
    OpenSkills("PassiveSkill, 1, 8; Currency, SkillStone, 5000");  // Six spare copies awaken it.
    Press("tabPassive");
    Press("buttons/awaken");
    EXPECT_EQ(Toast(), "Enhance it to level 10 first.");
    EXPECT_TRUE(Seen("detail/gauge/arrow")) << "the copies suffice, whatever the level";
    HoldEnhance(2);
    EXPECT_EQ(Says("collection/detail/levelText"), "Lv.10 / 10");
    EXPECT_EQ(Says("buttons/enhance/price/label"), "-");
    ExpectViewFits("skills_awaken");
    RefuseOnce("skill/awaken/passive");
    Press("buttons/awaken");
    EXPECT_EQ(GetSkillAwakenLevel(GoodsType::PassiveSkill, 1), 1);
    Back();
    Press("buttons/awaken");
    EXPECT_EQ(Toast(), "The skill has awakened!");
    // Of eight copies one is the skill itself and six were spent, which leaves one. The next
    // awakening needs eight.
    EXPECT_EQ(Says("collection/detail/gauge/label"), "1 / 8");

    // The awakening has raised the cap from 10 to 20, and enhancing goes on from level 10. At the
    // new cap it is the copies that are lacking.
    HoldEnhance(2);
    Press("buttons/awaken");
    EXPECT_EQ(Toast(), "Spare copies needed to awaken: 8");
    EnterAgain();
    const cSkill& kept = *GetSkillState(GoodsType::PassiveSkill, 1);
    EXPECT_EQ(std::tuple(kept.level, kept.awakenLevel, kept.haveCnt), std::tuple(20, 2, 1));
}

TEST_F(SkillScreenTest, AwakenAllTakesTheReadyOnesOfItsTab) {
    // With the edit below, the levels are 10, 30, 1, 100 and 10. Their sum of 151 holds six full
    // steps of 25, so the bonus stands six levels above Lv.1 and at 6 times 2%.
    OpenSkills(
        "ActiveSkill, 1, 7; ActiveSkill, 2, 30; ActiveSkill, 3, 30; ActiveSkill, 4, 1; PassiveSkill, 1, 7",
        [](Player& player) {
            // Skill 1 has six spare copies at its cap of 10, and skill 2 is at its cap of 30.
            // Skill 3 has copies but only level 1, skill 4 is at the end of its growth, and the
            // passive skill is ready but belongs to the other tab.
            Raise(player.play.playCharSkillActive, 1, 10);
            Raise(player.play.playCharSkillActive, 2, 30, 3);
            Raise(player.play.playCharSkillActive, 4, 100, 10);
            Raise(player.play.playCharSkillPassive, 1, 10);
        });
    // The levels of all skills add up to 151. The bonus begins at Lv.1 with 0%, and every 25 levels of skills
    // raise it by one level and 2%.
    EXPECT_EQ(Says("collection/total/bonusText"), "Lv.7  Skill damage +12.00%");
    Press("awakenAll");
    EXPECT_EQ(Says("goodsPopup/title"), "Skills awakened");
    ExpectViewFits("skills_awakened");
    Back();
    Press("awakenAll");
    EXPECT_EQ(Toast(), "No skill is at its max level with enough copies.");
    PressTile(4);
    EXPECT_TRUE(Seen("detail/complete") && !HasButton("enhance") && !HasButton("awaken"));
    ExpectViewFits("skills_complete");
    // The first round reads what the answer has left in the client, the second what a new session
    // loads.
    for (int again = 0; again < 2; ++again) {
        EXPECT_EQ((std::array{GetSkillAwakenLevel(GoodsType::ActiveSkill, 1),
                              GetSkillAwakenLevel(GoodsType::ActiveSkill, 2),
                              GetSkillAwakenLevel(GoodsType::ActiveSkill, 3),
                              GetSkillAwakenLevel(GoodsType::PassiveSkill, 1)}),
                  (std::array{2, 4, 1, 1}));
        if (!again) EnterAgain();
    }
}

TEST_F(SkillScreenTest, EverySkillTellsItsNumbersInEveryLanguage) {
    EnterAs({.rich = true, .edit = [](Player& player) {
                 for (auto* skills : {&player.play.playCharSkillActive, &player.play.playCharSkillPassive})
                     for (cSkill& skill : **skills) Raise(*skills, skill.sid, 99, 10);
             }});
    OpenScreen("Skills");
    SelectableList& shelf = *World::Find("Skills/sheet/collection/shelf")->Get<SelectableList>();
    std::set<std::string> faults;
    for (const char* tab : {"tabActive", "tabPassive"}) {
        Press(tab);
        using enum eLanguage;
        for (eLanguage language : {Korean, Japanese, ChineseTraditional, English}) {
            Language::Apply(language);
            for (int n = 0; n < shelf.Count(); ++n) {
                shelf.onSelect(n);
                Run(2 / 60.);
                ViewCheck::AddFaults(faults);
                // A brace is left where a value wasn't filled in, and "_desc" where the key of a
                // text stands instead of the text.
                EXPECT_FALSE(HasText("{") || HasText("_desc")) << tab << " " << n + 1;
                const std::string lines = TextsBelow("Skills/sheet/collection/detail/lines");
                // std::search_n passes the sought value as the second argument. It is ignored
                // here, so four digits in a row match whatever they are: 1234 is found, 1,234
                // isn't.
                const auto isDigit = [](char sign, bool) { return sign >= '0' && sign <= '9'; };
                EXPECT_EQ(std::search_n(lines.begin(), lines.end(), 4, true, isDigit), lines.end())
                    << "thousands need a comma: " << lines;
            }
        }
    }
    for (const std::string& fault : faults) ADD_FAILURE() << fault;
}

}  // namespace

/*
 * Checks the strings that the store builds for display, from names of goods and effect values to
 * skill descriptions, conditions, shop limits and chat lines. A test loads the text entries it
 * needs, puts rows or states into the store's globals, and compares the finished string. Without
 * an entry the result is the key, which proves the choice of the key but not the values passed to
 * it. Rates are stored in millionths, so 150000 stands for 15 %.
 */
#include "store/derived/texts.h"

#include <set>

#include "core/localization_text.h"
#include "data/records/goods_kinds.h"
#include "data/records/move_type.h"
#include "data/records/potion_board.h"
#include "data/records/shop.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "store/families/quests.h"
#include "store/families/skills.h"
#include "tests/store/store_fixture.h"

using namespace FormatString;
using enum eEffectType;

namespace {

// A text without an entry shows its key. Some of these tests only check the keys.
class TextsTest : public StoreFixture {
protected:
    // The texts are global, so each test starts without entries and also leaves none to the tests
    // after it.
    TextsTest() { LoadTexts(""); }
    ~TextsTest() override { LoadTexts(""); }

    // The entries go into the XML as they are. Angle brackets inside a text must therefore be
    // written as entities, as the chat test does, or they would be read as elements.
    static void LoadTexts(const std::string& entries) {
        LocalizationText::CreateContent("<?xml version=\"1.0\"?><Texts><Text>" + entries + "</Text></Texts>");
    }
    static std::string Entry(const std::string& key, const std::string& text) {
        return "<TextKey name=\"" + key + "\"><EN>" + text + "</EN></TextKey>";
    }
};

}  // namespace

TEST_F(TextsTest, GoodsAreNamedByTypeAndId) {
    // Armor is named by its type and rarity, not by its id. Piece 9 must be in the store before
    // the name can be looked up as b5.
    DataHandler::AddArmor({.id = 9, .type = GoodsType::ArmorBoot, .rarity = 5});
    const struct {
        int type, id;
        const char* name;
    } cases[] = {{GoodsType::AdsRemove, 7, "adremove"},
                 {GoodsType::Currency, 11, "currency11"},
                 {GoodsType::NightCoin, 0, "item104"},
                 {GoodsType::GoldVaultTicket, 7, "item301"},
                 {GoodsType::GoldVaultTicket, 9, "item301"},
                 {GoodsType::ArenaTicket, 1, "item350"},
                 {GoodsType::Weapon, 4, "wp4"},
                 {GoodsType::ArmorBoot, 9, "b5"},
                 {GoodsType::Treasure, 2, "trs2"},
                 {GoodsType::PetSpirit, 3, "petspirit3"},
                 {GoodsType::PassiveSkill, 3, "passive3"},
                 {GoodsType::Box, 400, "box400"},
                 {GoodsType::Title, 5, "profile_title_name5"},
                 {GoodsType::Title, -1, "profile_empty_title"},
                 {999, 1, ""}};  // There is no such type.
    for (auto& c : cases) EXPECT_EQ(GetGoodsName(c.type, c.id), c.name);
    // The rarity is passed in here, so the name is found although no piece with id 1 was added.
    EXPECT_EQ(GetGoodsNameByRarity(GoodsType::ArmorBoot, 1, 7), "b7");
    // Box 405 is in the second group of four: 400 + 5 / 4 is 401 in whole numbers.
    EXPECT_EQ(GetGoodsDescription(GoodsType::Box, 405), "boxdesc401");
    EXPECT_EQ(GetSetName(GoodsType::WeaponSkin, 2), "cosweaponset2");
    // Boxes below 100 share description 1, and those below 200 description 100. From 400 to 427 and from 500
    // to 527, four boxes each share one.
    for (auto& [id, number] : {std::pair(99, 1), {150, 100}, {250, 250}, {427, 406}, {428, 428}, {526, 506}})
        EXPECT_EQ(GetBoxDescriptionId(id), number) << id;
}

// Decimals are cut off, not rounded: 12.3456 % is written as 12.34%, where rounding would give
// 12.35%. The type alone decides how many decimals there are, and whether a plain number has
// commas.
TEST_F(TextsTest, EffectValuesAreWrittenByTheirType) {
    // As a rate, 123456 millionths are 12.3456 %.
    const std::pair<eEffectType, const char*> cases[] = {
        {None, ""},          {GoldDropRate, "12.34%"}, {HealPerSec, "12.3%"}, {PetBuff, "12%"},
        {HpBase, "123,456"}, {DmgFinal, "12.34%"},     {CrtDam, "12.34%"},    {BossMonDmg, "12.34%"},
        {DgBonus, "12.3%"},  {SummonDmg, "12.3%"},     {CrtRate, "12.34%"},   {ZNormalAtk, "12%"},
        {Damage, "123456"},  {PassiveLvInc, "123456"}};
    for (auto& [type, text] : cases) EXPECT_EQ(TextEffectValue(type, 123456), text);
    // Zeros at the end are kept here, unlike in the skill descriptions, whose format 0.## drops
    // them.
    for (auto [rate, text] : {std::pair{0, "0.00%"}, {104'000, "10.40%"}, {1'000'000, "100.00%"}})
        EXPECT_EQ(TextEffectValue(DmgFinal, rate), text);
    constexpr bool breakLine = true, richText = true;
    // A positive value gets a plus sign, while a negative one, as in the next check, has only its
    // minus.
    EXPECT_EQ(TextEffectTitleValue(CrtDam, 150000, !breakLine, richText),
              "efc27 <color=yellow>+15.00%</color>");
    EXPECT_EQ(TextEffectTitleValue(ZSkillAtk, -50000, breakLine), "efc201\n-5%");
    // When the first effect is None, one text stands for the whole line, and the second effect
    // isn't written either.
    EXPECT_EQ(TextEffectTitleValuesComma(None, 0, CrtDam, 1), "own_effect_none");
    EXPECT_EQ(TextEffectTitleValuesInLines(AtkBase, 5, HpBase, 6), "efc11 +5\nefc13 +6");
    // A stun is described by a time, so its strength of 9 doesn't appear. A push is described by
    // its strength.
    EXPECT_EQ(TextDebuffValue(eSkillDebuff::Stun, 9, 1.5f), "time_seconds");
    EXPECT_EQ(TextDebuffValue(eSkillDebuff::Push, 20000, 0), "2");  // 20,000 millionths are 2 hundredths.
}

TEST_F(TextsTest, ActiveSkillsDescribeThemselves) {
    // The order of the values is fixed for each skill. Skill 8 passes count, damage, seconds of
    // the debuff and strength of the debuff, but skill 10 passes seconds of the summon and then
    // damage.
    LoadTexts(Entry("activedesc8", "{0} x {1:0.##}%, {2:0.##} s {3:0.##}%") +
              Entry("activedesc6", "{0} bullets") + Entry("activedesc10", "{0}, {1:0.##}") +
              Entry("active16_awaken1_desc", "{0}") + Entry("active19_awaken1_desc", "{0:0.##}, {1:0.##}") +
              Entry("active5_awaken2_desc", "{0}"));
    DataHandler::SetActiveInfo(8, {.damage = 12345678,
                                   .cooldown = 1,
                                   .size = 1,
                                   .interval = 1,
                                   .count = 3,
                                   .areaSeconds = 1,
                                   .debuff = 205000,
                                   .debuffSeconds = 2.5f});
    DataHandler::SetActiveInfo(10, {.damage = 1500000,
                                    .cooldown = 1,
                                    .size = 1,
                                    .interval = 1,
                                    .count = 1,
                                    .areaSeconds = 1,
                                    .summonSeconds = 7,
                                    .debuff = 0,
                                    .debuffSeconds = 0});
    // The damage is 1234.5678 %, and the format 0.## rounds it to 1234.57. Effect values are cut
    // off instead.
    EXPECT_EQ(TextActiveEffect(8), "3 x 1234.57%, 2.5 s 20.5%");
    // Skill 10 writes its damage as a factor: 1500000 millionths are 1.5, not 150.
    EXPECT_EQ(TextActiveEffect(10), "7, 1.5");
    DataHandler::SetActiveInfo(6, {.count = 4});
    EXPECT_EQ(TextActiveEffect(6), "4 bullets");
    EXPECT_EQ(TextActiveEffect(25), "Empty Description");  // There is no such skill.
    // The awakening texts take their values from the table rows, whereas the effect texts above
    // used what SetActiveInfo stored.
    auto& rows = DataHandler::skills.activeRows;
    rows = {{16, {.id = 16, .awakenValue1 = 3}},
            {19, {.id = 19, .debuffTime = 4, .awakenValue1 = 150000}},
            {10, {.id = 10, .atkValue = 1000000, .atkValueInc = 100000}},
            {5, {.id = 5, .awakenValue2 = 3000000}}};
    EXPECT_EQ(TextActiveSkillAwaken(16, 1), "5");  // For skill 16, 2 is added to the value.
    EXPECT_EQ(TextActiveSkillAwaken(19, 1), "4, 15");
    EXPECT_EQ(TextActiveSkillAwaken(10, 1), "active10_awaken1_desc");
    EXPECT_EQ(TextActiveSkillAwaken(5, 2), "3");  // 3,000,000 millionths as a factor.
    EXPECT_EQ(TextActiveSkillAwaken(0, 1), "awken_empty");
}

// Each text of the skills 1 to 24 has its own list of values. All later skills share one list, and the
// numbers in the braces choose from it.
TEST_F(TextsTest, TheTextsOfLaterSkillsChooseTheirValues) {
    // In an effect text, 0 is the damage in percent, 1 the count, 2 the seconds of the area, 3 the
    // interval, 4 the debuff in percent and 5 its seconds. This text names 1 before 0, and each
    // number still gets its own value.
    LoadTexts(Entry("activedesc25", "{1} x {0:0.##}% in {2} s, every {3} s; {4}% for {5} s") +
              Entry("active25_awaken1_desc", "{0}% for {3} s") + Entry("active25_awaken2_desc", "{1} more"));
    // In an awakening text, 0 is the value of that awakening in percent, 1 the value as it stands,
    // and 3 the seconds from debuffTime. So 150000 appears as 15 through 0, and 2 stays 2 through
    // 1.
    DataHandler::skills.activeRows = {
        {25, {.id = 25, .debuffTime = 4, .awakenValue1 = 150000, .awakenValue2 = 2}}};
    // No two of the written values are equal, so a number that picks the wrong one changes the
    // text.
    DataHandler::SetActiveInfo(25, {.damage = 1250000,
                                    .cooldown = 9,
                                    .size = 1,
                                    .interval = 0.5f,
                                    .count = 6,
                                    .areaSeconds = 3,
                                    .debuff = 200000,
                                    .debuffSeconds = 2});
    EXPECT_EQ(TextActiveEffect(25), "6 x 125% in 3 s, every 0.5 s; 20% for 2 s");
    EXPECT_EQ(TextActiveSkillAwaken(25, 1), "15% for 4 s");
    EXPECT_EQ(TextActiveSkillAwaken(25, 2), "2 more");
}

TEST_F(TextsTest, PassiveSkillsGrowWithTheirLevel) {
    LoadTexts(Entry("passivedesc5", "{0:0.##} {1} {2:0.##}") + Entry("passivedesc12", "{0:0.##} {1:0.##}") +
              Entry("passive17_awaken2_desc", "{0:0.##}") + Entry("passive9_awaken2_desc", "{0}"));
    // The effect is 10 % at level 1 and grows by 1 % with each further level, so level 6 gives 10
    // + 5 x 1 = 15 %. The typeValue is written as 30, and the duration as it stands.
    const PassiveEffect grows{
        .typeValue = 300000, .effectValue = 100000, .effectValueInc = 10000, .duration = 7};
    auto& rows = DataHandler::skills.passiveRows;
    rows = {{5, {.id = 5, .NormalEffect = {grows}}},
            {12, {.id = 12, .NormalEffect = {grows, {.effectValue = -50000}}}},
            {17, {.id = 17, .FirstAwaken = {grows}, .SecondAwaken = {grows}}},
            {9, {.id = 9}}};
    // Only skill 5 is owned. The text of skill 12 is still expected to work, and counts from level
    // 1.
    DataHandler::skills.passives = {{5, cSkill(5, true)}};
    DataHandler::skills.passives[5].level = 4;
    // The hero's potion adds 2 levels to each passive skill.
    cHordeNightEnhance potions(DataHandler::Const->EquipType);
    potions.potion[0] = {0, LinkedNumber::GetHordeNightCellNumber(PassiveLvInc)->front()};
    // All seven rows add the same 2 levels, so the result doesn't depend on the row that the
    // potion uses.
    DataHandler::LoadHordeNightPotionTable(std::vector<dHordeNightEnhance>(7, {.passiveLv = 2}));
    DataHandler::SetPotionState(potions);
    EXPECT_EQ(TextPassiveEffect(5), "30 7 15");      // 10 % at level 1, and 15 % at level 4 + 2.
    EXPECT_EQ(TextPassiveEffect(12), "12 5");        // 12 % at level 1 + 2, and a reduction by 5 %.
    // Levels don't raise awakenings. Although the effect has an increase of 1 % per level, each
    // awakening counts with its first value.
    EXPECT_EQ(TextPassiveSkillAwaken(17, 2), "20");  // The sum of both awakenings, 10 % each.
    EXPECT_EQ(TextPassiveSkillAwaken(9, 2), "1");    // For this text, 1 is added to the value, here 0.
    EXPECT_EQ(TextPassiveSkillAwaken(19, 1), "awken_empty");
}

TEST_F(TextsTest, ConditionsSayWhatToDoAndHowFar) {
    using enum eCondition;
    LoadTexts(Entry("cond1", "Clear {0}-{1}") + Entry("cond10", "Defeat {0}") + Entry("cond50", "Own {0}") +
              Entry("cond161", "Open {0} crates") + Entry("cond161_one", "Open a crate") +
              Entry("cond961", "Reach grade {0}"));
    // A count of 1 uses the key that ends in _one, so that the singular can have its own wording.
    EXPECT_EQ(TextCondition(SupplyUse, 2), "Open 2 crates");
    EXPECT_EQ(TextCondition(SupplyUse, 1), "Open a crate");
    EXPECT_EQ(TextCondition(HordeNightRank, 10), "Reach grade B+");  // The tenth grade, counted from F.
    // The stage number is divided by 100: 1203 gives area 12 and stage 3, which fill the two
    // places of the text.
    EXPECT_EQ(TextCondition(StageClear, 1203), "Clear 12-3");
    EXPECT_EQ(TextCondition(MonsterCnt, 12000), "Defeat 12,000");
    EXPECT_EQ(TextCondition(CosHave, 4), "Own coscloth4");
    // For Etc the value belongs to the key, 2000 + 5, instead of being filled into a text.
    EXPECT_EQ(TextCondition(Etc, 5), "cond2005");
    EXPECT_EQ(TextCondition(eCondition::None, 5), "");
    EXPECT_EQ(TextConditionValue(StageClear, 1203), "12-3");
    EXPECT_EQ(TextConditionValue(Etc, 3), "cond2003");

    // Conditions don't carry their own progress. It is read from the player's records and states,
    // so these must be set before the rates are asked for.
    DataHandler::PlayerTotalRecord = cTotalRecord{.monsterKill = 12};
    DataHandler::dungeons.maskTemple.state = cPlayerDungeonInfo{.lv = 6};
    auto rate = [](eCondition kind, int value) {
        return TextConditionRate({eContentType::Title, kind, value, 1});
    };
    // Progress normally stops at the goal, so 12 kills are shown as 10 of 10. Repeated quests,
    // checked below, are different.
    EXPECT_EQ(rate(MonsterCnt, 10), "10 / 10");
    EXPECT_EQ(rate(MonsterCnt, 1500), "12 / 1,500");
    // One claim has used 4 of the 12 kills. The others count for further claims, also beyond the goal.
    DataHandler::quests.repeatStates = {{1, 1}};
    EXPECT_EQ(TextConditionRate({eContentType::RepeatQuest, MonsterCnt, 4, 1}), "8 / 4");
    EXPECT_EQ(rate(GuildChat, 20), "0 / 20");   // Only the guild's own quests count messages.
    EXPECT_EQ(rate(DgStageRelic, 5), "1 / 1");  // Level 5 is won, because level 6 is unlocked.
    // A stage is either won or not. The goal is therefore written as 1, not as 203.
    EXPECT_EQ(rate(TowerStage, 203), "0 / 1");
}

TEST_F(TextsTest, ScreensShopLimitsAndStagesHaveTexts) {
    EXPECT_EQ(TextMoveContents(eMoveType::GachaSkill), "skill_title gacha_title");
    EXPECT_EQ(TextMoveContents(eMoveType::ProfileTitleDungeon), "all_title");
    EXPECT_EQ(TextMoveContents(eMoveType::GachaPet), "-");
    // All sources of one kind of goods need a text of their own. A missing one would appear as a
    // dash, and two sources with the same name couldn't be told apart. No entries are loaded at
    // this point, so the names compared are made of keys.
    for (const GoodsKind& kind : GoodsKind::All()) {
        std::set<std::string> names;
        for (const eMoveType source : kind.sources)
            if (source != eMoveType::None) {
                const std::string name = TextMoveContents(source);
                EXPECT_NE(name, "-") << kind.name << " comes from " << int(source);
                EXPECT_TRUE(names.insert(name).second) << kind.name << " comes from " << name << " twice";
            }
    }
    LoadTexts(Entry("shoplimit3", "{0} of {1}") + Entry("msg_stageopen", "{0}/{1}"));
    // The number of days helps to choose the key: Daily with one day uses the key ending in 3, and
    // Daily with thirty days the one ending in 30.
    EXPECT_EQ(TextShopLimit(eRefreshType::Daily, 30, 0, 5), "shoplimit30");  // The limit is for 30 days.
    EXPECT_EQ(TextShopPeriod(eRefreshType::Daily, 30), "shoplimit30");
    EXPECT_EQ(TextShopPeriod(eRefreshType::Daily, 1), "shopperiod3");
    // The first number is coloured when it is 0. With 2, in the next check, it has no markup.
    EXPECT_EQ(TextShopLimit(eRefreshType::Daily, 1, 0, 5), "<color=#FF7272>0</color> of 5");
    EXPECT_EQ(TextShopLimit(eRefreshType::Daily, 1, 2, 5), "2 of 5");
    EXPECT_EQ(TextOpenStageClear(1005), "10/5");
}

TEST_F(TextsTest, ChatShowsMarkupOfPlayersAsTextAndCutsLongLines) {
    constexpr bool system = true;
    constexpr int title = 5;
    // In the message text, 0 is the message and 1 the name. In the name text, 0 is the name, 1 the
    // title and 2 the colour.
    LoadTexts(Entry("chat_msgmain", "{1}: {0}{2}") +
              Entry("chat_name", "&lt;color={2}&gt;{0}&lt;/color&gt;{1}"));
    // The line break in the name is removed. The braces in the message must stay as they were
    // typed: if the finished line were formatted once more, they would be taken for a placeholder.
    EXPECT_EQ(GetChatMessageSmall(title, "h\u00e9llo\n", "{0} hi", system), "h\u00e9llo: {0} hi");
    // The search is only for the tag that the player typed, because the colour tag around a name
    // comes from the text entry and has to remain.
    for (const std::string& text : {GetChatMessageSmall(title, "A", "<size=99>big", !system),
                                    GetChatName(title, "<size=99>big", !system)})
        EXPECT_EQ(text.find("<size"), std::string::npos) << text;
    // The title follows the name of a player, but a system name has none and gets another colour.
    EXPECT_EQ(GetChatName(title, "\uac00A", !system), "<color=#B0A0FFFF>\uac00A</color>profile_title_name5");
    EXPECT_EQ(GetChatName(title, "A", system), "<color=#FFF284FF>A</color>");
    // The name and the separator count towards the limit: 3 characters for them and 47 of the
    // message make 50. The three dots are added after that, so the line has 53 characters.
    const std::string cut = GetChatMessageSmall(title, "A", std::string(60, 'x'), system);
    EXPECT_EQ(cut, "A: " + std::string(47, 'x') + "...");  // The first 50 characters.
}

#include "data/rules/mask_rules.h"
#include "data/rules/pet_rules.h"
#include "store/derived/stat_totals.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/char_stats.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/masks.h"
#include "store/families/pets.h"
#include "store/families/presets.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/summons.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "tests/store/store_fixture.h"

using namespace DataHandler;
using enum eEffectType;

namespace {

class WeaponsArmorSkillsTest : public StoreFixture {
protected:
    WeaponsArmorSkillsTest() {
        PlayData = cPlayData::New();
        Goods = cGoodsData();
    }
    static const StatTotals& Totals() { return StatTotals::Instance; }
};

}  // namespace

TEST_F(WeaponsArmorSkillsTest, AWeaponIsEquippedWithItsAbilities) {
    weapons.extraAbilities = {{7, {.id = 7, .abilityType = AtkBuff, .abilityValue = 500}}};
    // In the first weapon only ability 7 counts: -1 is an empty slot, and there is no ability 99.
    weapons.rows = {
        {1,
         {.id = 1,
          .atkValue = 100,
          .atkValueInc = 10,
          .have = true,
          .awaken = 2,
          .level = 4,
          .extraEffects = {7, -1, 99}}},
        {2, {.id = 2, .atkValue = 5, .have = true, .awaken = 1, .level = 1, .extraEffects = {7, 7, 7}}},
        {3, {.id = 3}}};
    EXPECT_TRUE(EquipWeapon(1));
    EXPECT_EQ(Totals().Total(eEffectType::DmgFinal), 1'000'000 + 100 + 3 * 10);
    EXPECT_EQ(Totals().Value(StatSource::WeaponExtra, AtkBuff), 500);
    EXPECT_FALSE(EquipWeapon(3));  // The player doesn't own it.
    EXPECT_FALSE(EquipWeapon(4));  // There is no such weapon.
    EXPECT_EQ(GetEquippedWeapon(), 1);
    EXPECT_TRUE(EquipWeapon(2));  // Its abilities are locked below awakening level 2.
    EXPECT_EQ(Totals().Value(StatSource::WeaponExtra, AtkBuff), 0);
}

TEST_F(WeaponsArmorSkillsTest, OwningWeaponsRaisesTheTotalsByTheirLevels) {
    weapons.rows = {{1,
                     {.id = 1,
                      .rarity = 2,
                      .abilityType1 = AtkFinal,
                      .abilityValue1 = 100,
                      .abilityValueInc1 = 10,
                      .abilityType2 = SummonDmg,
                      .abilityValue2 = 5}},
                    {2, {.id = 2, .rarity = 1}}};
    AddWeapon(1, 1);
    EXPECT_EQ(Totals().Value(StatSource::WeaponHave, eEffectType::AtkFinal), 100);
    EXPECT_EQ(Totals().Total(eEffectType::SummonDmg), 1000005);
    SetWeaponLevel(1, 4);
    EXPECT_EQ(Totals().Value(StatSource::WeaponHave, eEffectType::AtkFinal), 130);
    SetWeaponLevel(1, 7);
    EXPECT_EQ(Totals().Value(StatSource::WeaponHave, eEffectType::AtkFinal), 160);
    EXPECT_EQ(weapons.weaponLevels, 7);

    nIdLvInfo newWeapon(2, true, 1), oldWeapon(1, true, 9);
    oldWeapon.lv = 7;
    SetWeaponStates({newWeapon, oldWeapon});
    EXPECT_EQ(weapons.weaponsOwned, 2);
    EXPECT_EQ(weapons.weaponLevels, 8);
    EXPECT_EQ(weapons.rows[1].count, 9);
    EXPECT_EQ(Totals().Value(StatSource::WeaponHave, eEffectType::AtkFinal), 160);
    EXPECT_FALSE(SpendWeaponCopies(1, 10));
    EXPECT_TRUE(SpendWeaponCopies(1, 9));
}

TEST_F(WeaponsArmorSkillsTest, EachWeaponAwakeningRaisesTheHighestLevel) {
    weapons.awakenSteps = {{.maxLv = 10}, {.maxLv = 20}, {.maxLv = 30}};
    // `awaken` is 1 before the first awakening and 3 after the last. Other values count as the nearest of
    // these. `next` is the highest level after one more awakening.
    const struct {
        int awaken, maxLv, next;
    } cases[] = {{0, 10, 20}, {1, 10, 20}, {2, 20, 30}, {3, 30, 30}, {4, 30, 30}};
    for (auto& c : cases) {
        weapons.rows[1].awaken = c.awaken;
        EXPECT_EQ(GetWeaponMaxLevel(1), c.maxLv) << c.awaken;
        EXPECT_EQ(GetWeaponAwakenNext(1).maxLv, c.next) << c.awaken;
    }
}

TEST_F(WeaponsArmorSkillsTest, BonusesToCriticalDamageCountBeforeItsStatIsUnlocked) {
    constexpr int attack = 1, critical = 6;
    Const->DefaultCrtDam = 1'500'000;
    charStats.goldStats = {{attack, {.id = attack, .level = 249}},
                           {critical,
                            {.id = critical,
                             .abilityType = CrtDam,
                             .abilityValue = 1'999'800,
                             .abilityValueInc = 200,
                             .condType = attack,
                             .condValue = 250,
                             .level = 1}}};
    pets.rows = {{1, {.id = 1, .equipEffect = CrtDam, .equipValue = 30'000, .have = true, .level = 1}}};
    PlayData->petPresets[0][0] = 1;
    RefreshStrength();
    EXPECT_EQ(Totals().Total(CrtDam), 1'500'000 + 30'000);
    charStats.goldStats[attack].level++;
    RefreshStrength();
    EXPECT_EQ(Totals().Total(CrtDam), 1'999'800 + 200 + 30'000);
}

TEST_F(WeaponsArmorSkillsTest, TreasuresGrowAlongOneCurve) {
    // Each band has its first level, the bonus at that level, and what each further level adds.
    treasures.bands = {{1, 100, 10}, {10, 500, 50}};
    treasures.rows = {{1, {.id = 1, .maxLv = 12, .abilityType = AtkBuff}},
                      {2, {.id = 2, .maxLv = 12, .abilityType = AtkBuff}}};
    const std::pair<int, int> cases[] = {{0, 0}, {1, 100}, {9, 180}, {10, 500}, {12, 600}};
    for (auto& [level, effect] : cases) EXPECT_EQ(GetTreasureValue(AtkBuff, level), effect) << level;
    // Treasures raise speeds less than other stats.
    EXPECT_EQ(GetTreasureValue(Mov, 9), 180 / 20);
    EXPECT_EQ(GetTreasureValue(Spd, 9), 180 / 5);

    nIdLvInfo info(1, true, 3);
    info.lv = 12;
    SetTreasureState(info);
    EXPECT_EQ(Totals().Value(StatSource::Treasure, eEffectType::AtkBuff), 600);
    EXPECT_EQ(treasures.treasuresOwned, 1);
    AddTreasure(2, 1);  // A second treasure of the same effect adds to the first.
    EXPECT_EQ(Totals().Value(StatSource::Treasure, eEffectType::AtkBuff), 700);
    treasures.rows.Erase(2);
    treasures.treasureLevels = 12;
    EXPECT_TRUE(AreTreasuresComplete());
    SetTreasureLevel(1, 9, 2);
    EXPECT_EQ(treasures.treasureLevels, 9);
    EXPECT_EQ(Totals().Value(StatSource::Treasure, eEffectType::AtkBuff), 180);

    // From the levels 1, 10 and 20 on, a level-up has these chances.
    LoadTreasureChanceTable({{1, 10, 20}, {1000000, 0, 500000}});
    EXPECT_TRUE(TryLevelUpTreasure(1));
    EXPECT_FALSE(TryLevelUpTreasure(1));  // At level 10 the chance is 0, and the copy is spent.
    EXPECT_FALSE(TryLevelUpTreasure(1));
    EXPECT_EQ(GetTreasure(1)->level, 10);
    EXPECT_EQ(GetTreasure(1)->count, 0);
    for (auto& [level, chance] : {std::pair(0, 1000000), {9, 1000000}, {19, 0}, {99, 500000}})
        EXPECT_EQ(GetTreasureChance(level), chance) << level;
}

TEST_F(WeaponsArmorSkillsTest, ArmorIsSortedAndLeavesItsPresetsWhenRemoved) {
    armors.baseValues = {0, 0, 30000};
    armors.attackRates = {500000};
    auto cap = [](int id, int lv, size_t abilityCount) {
        return cArmor{
            .id = id, .type = GoodsType::ArmorCap, .lv = lv, .extras = std::vector<dAbility>(abilityCount)};
    };
    PlayData->armorPresets[0][0] = 1;
    PlayData->armorPresets[4][0] = 1;
    PlayData->armorPresets[2][0] = 77;
    // The second piece with id 3 is ignored.
    SetArmorStates({cap(1, 3, 1), cap(2, 4, 0), cap(3, 3, 2), cap(3, 9, 0)}, {}, {}, {}, {}, {});
    AddArmor(cap(4, 3, 1));
    // Pieces of the same level are sorted by their number of extra abilities, then by id.
    EXPECT_EQ(GetArmorIds(GoodsType::ArmorCap), (std::vector<int>{2, 3, 1, 4}));
    EXPECT_EQ(GetArmorIds(GoodsType::Armor), (std::vector<int>{2, 3, 1, 4}));
    EXPECT_EQ(GetArmorByIndex(GoodsType::ArmorCap, 1)->id, 3);
    EXPECT_FALSE(GetArmorByIndex(GoodsType::ArmorBoot, 0));
    EXPECT_EQ(PlayData->armorPresets[2][0], -1);  // Piece 77 isn't owned any more.
    EXPECT_TRUE(armors.marks.Has(4));
    EXPECT_EQ(Totals().Value(StatSource::ArmorBase, eEffectType::AtkBase), 15000);

    RemoveArmor(GoodsType::ArmorCap, 1);
    EXPECT_EQ(PlayData->armorPresets[0][0], -1);
    EXPECT_EQ(PlayData->armorPresets[4][0], -1);
    EXPECT_EQ(Totals().Value(StatSource::ArmorBase, eEffectType::AtkBase), 0);
    // The table has only the levels 1 to 3.
    EXPECT_EQ(GetArmorAtk(GoodsType::ArmorCap, 0), 0);
    EXPECT_EQ(GetArmorAtk(GoodsType::ArmorCap, 4), 0);
    // Slots and sets that don't exist are ignored.
    FillArmorSlot(0, 6, 5);
    FillArmorSlot(6, 0, 5);
}

TEST_F(WeaponsArmorSkillsTest, SkillLevelsAddUpToTiers) {
    // Each tier has the sum of levels at which it starts, and its bonus to the damage of skills.
    skills.tiers = {{0, 10, 0}, {10, 20, 0}, {20, 30, 0}};
    for (int id = 1; id <= 4; id++) skills.activeRows.Set(id, {.id = id});
    for (int id = 1; id <= 2; id++) skills.passiveRows.Set(id, {.id = id});
    auto owned = [](int id, int level) {
        cSkill skill(id, true);
        skill.level = level;
        return skill;
    };
    SetActiveSkillStates({owned(1, 2), owned(2, 5), owned(3, 1)});
    SetPassiveSkillStates({owned(1, 4), owned(2, 4)});
    SetPassiveSkillStates({owned(1, 4), owned(2, 4)});  // Skills that are loaded again are counted once.
    EXPECT_EQ(skills.skillsOwned, 5);
    EXPECT_EQ(skills.activeLevels, 8);
    EXPECT_EQ(skills.skillLevels, 16);
    EXPECT_TRUE(LacksSkill(GoodsType::ActiveSkill, 4));
    EXPECT_EQ(GetSkillTier(), (LevelTier{.levels = 16, .tier = 2, .value = 20, .levelsForNext = 20}));

    SetSkillLevel(GoodsType::PassiveSkill, 1, 8);
    EXPECT_EQ(skills.passiveLevels, 12);
    // Tier 3 is the last, so `levelsForNext` stays at 20.
    EXPECT_EQ(GetSkillTier(), (LevelTier{.levels = 20, .tier = 3, .value = 30, .levelsForNext = 20}));
    EXPECT_EQ(Totals().Total(SkillDamage), 1000030);
    SetSkillLevel(GoodsType::PassiveSkill, 1, 7);  // The level is lowered again.
    EXPECT_EQ(Totals().Total(SkillDamage), 1000020);
}

TEST_F(WeaponsArmorSkillsTest, ASkillAwakensWithCopiesAndLevel) {
    // Each row has a level of awakening, the rarity, the highest level, and the copies that the next
    // awakening costs. The second level of awakening is the last.
    LoadSkillTables({{1, 1, 10, 2}, {2, 1, 20, 4}, {1, 2, 30, 1}, {2, 2, 40, 1}, {1, 3, 1, 1}}, {});
    ASSERT_EQ(skills.awakenSteps.size(), 2u);  // Rarity 3 lacks a step and is left out.
    EXPECT_EQ(skills.awakenSteps[1][0].maxLv, 30);
    skills.activeRows = {{1, {.id = 1, .rarity = 1}}};
    cSkill& skill = skills.actives.Set(1, cSkill(1, true));
    const struct {
        int level, copies, awaken;
        bool allowed;
    } cases[] = {
        {10, 2, 1, true}, {9, 2, 1, false}, {10, 1, 1, false}, {20, 4, 2, false}, {99, 99, 3, false}};
    for (auto& c : cases) {
        skill.level = c.level;
        skill.haveCnt = c.copies;
        skill.awakenLevel = c.awaken;
        EXPECT_EQ(CanAwakenSkill(GoodsType::ActiveSkill, 1), c.allowed) << c.level << " " << c.copies;
    }
}

TEST_F(WeaponsArmorSkillsTest, AwakeningsLeaveAtLeastHalfOfACooldown) {
    using enum eActiveType;
    // The awakening levels 4 and 9 shorten the cooldown by `first` and `second` seconds.
    const struct {
        int awaken, first, second;
        float seconds;
    } cases[] = {{1, 7, 7, 10}, {4, 3, 7, 7}, {4, 7, 0, 5}, {9, 2, 1, 7}, {9, 12, 12, 5}};
    for (auto& c : cases) {
        skills.activeRows.Set(1, {.id = 1,
                                  .coolTime = 10,
                                  .awakenType1 = DecCooltime,
                                  .awakenValue1 = c.first,
                                  .awakenType2 = DecCooltime,
                                  .awakenValue2 = c.second});
        skills.actives[1].awakenLevel = c.awaken;
        EXPECT_EQ(GetSkillCooldown(1), c.seconds) << c.awaken << " " << c.first;
    }
    EXPECT_EQ(GetSkillCooldown(2), 99);  // There is no such skill.
}

TEST_F(WeaponsArmorSkillsTest, EffectsOfPassiveSkillsAreSortedByAwakening) {
    LoadPassiveEffectTable({{.sid = 1, .awakenGrade = 1, .effectValue = 5},
                            {.sid = 1, .awakenGrade = 3},
                            {.sid = 1, .awakenGrade = 4},
                            {.sid = 2, .awakenGrade = 2}});
    // Rows that are loaded twice have each effect once. Grade 4 doesn't exist.
    for (int i = 0; i < 2; i++) LoadPassiveSkillTable({{.id = 1}, {.id = 2}});
    EXPECT_EQ(GetPassiveSkillRow(1).NormalEffect.size(), 1u);
    EXPECT_EQ(GetPassiveSkillRow(1).FirstAwaken.size(), 0u);
    EXPECT_EQ(GetPassiveSkillRow(1).SecondAwaken.size(), 1u);
    EXPECT_EQ(GetPassiveSkillRow(2).FirstAwaken.size(), 1u);
}

TEST_F(WeaponsArmorSkillsTest, PetsGiveOneBonusWhileEquippedAndOthersForBeingOwned) {
    pets.rows = {{1,
                  {.id = 1,
                   .rarity = 3,
                   .equipEffect = AtkBuff,
                   .equipValue = 100,
                   .equipValueInc = 10,
                   .posEffect1 = HpBuff,
                   .posEffectValue1 = 7,
                   .posEffectValueInc1 = 2}},
                 {2, {.id = 2, .rarity = 1}}};
    AddPet(1, 1);
    FillPetSlot(0, 1, 1);
    EXPECT_EQ(Totals().Value({StatSource::PetEquip, StatSource::PetHave}, eEffectType::AtkBuff), 100);
    EXPECT_EQ(Totals().Value({StatSource::PetEquip, StatSource::PetHave}, eEffectType::HpBuff), 7);
    SetPetLevel(1, 5);
    EXPECT_EQ(Totals().Value({StatSource::PetEquip, StatSource::PetHave}, eEffectType::AtkBuff), 140);
    EXPECT_EQ(Totals().Value({StatSource::PetEquip, StatSource::PetHave}, eEffectType::HpBuff), 15);

    for (int i = 0; i < 21; i++) pets.awakenSteps.push_back({.rarity = i / 3 + 1, .maxLv = i});
    pets.rows[1].awaken = 2;
    pets.rows[1].count = 4;
    // Each rarity has three steps; this is the third rarity's second.
    EXPECT_EQ(GetPetMastery(1).maxLevel, 7);
    EXPECT_EQ(GetPetMastery(1).maxAwakening, 3);
    pets.grades = {{},
                   {},
                   {.buyingCnt = 10,
                    .buyingCntVariable1 = 3,
                    .buyingCntVariable2 = 2,
                    .startPp = 100,
                    .enhancePp = 10,
                    .awakenPp = 1}};
    EXPECT_EQ(GetPetPower(1, 2), 100 + 70 + 1);  // At level 5 + 2, awakened once, as `awaken` begins at 1.
    EXPECT_EQ(PetRules::LevelPrice(GetPetGrade(3), 100000), BigInt(20000300010));  // 2 l² + 3 l + 10

    // If the server sends only the first expedition, the others still have their numbers.
    SetExpeditionStates({{.searchIndex = 1, .area = 4}});
    EXPECT_EQ(GetExpeditionStates()[0].area, 4);
    EXPECT_EQ(GetExpeditionStates()[2].searchIndex, 3);
}

// Pets can't be combined in the game. IsPetSpiritComposable still tells whether a pet of some rarities has
// the five spirits that this would cost. Each bit of `rarities` stands for a rarity, the lowest for rarity 1.
TEST_F(WeaponsArmorSkillsTest, PetSpiritsAreCountedAndSpentAndCheckedForCombining) {
    pets.rows = {{1, {.id = 1, .rarity = 1, .count = 4}}, {2, {.id = 2, .rarity = 4, .count = 5}}};
    EXPECT_EQ(GetPetSpiritCount(1) + GetPetSpiritCount(9), 4);
    for (const auto& [rarities, enough] :
         {std::pair{0, false}, {0b0111, false}, {0b1001, true}, {0b1111111, true}})
        EXPECT_EQ(IsPetSpiritComposable(rarities), enough) << rarities;
    EXPECT_FALSE(SubPetSpirit(1, 5) || SubPetSpirit(9, 0));
    EXPECT_TRUE(SubPetSpirit(2, 1));
    EXPECT_EQ(GetPetSpiritCount(1) + GetPetSpiritCount(2), 8);
    EXPECT_FALSE(IsPetSpiritComposable(0b1111111));
}

TEST_F(WeaponsArmorSkillsTest, MaskBonusesAndPricesDependOnBandsOfLevels) {
    LoadMakeupTable({{.lv = 10, .atkBase = 1, .atkInc = 1},
                     {.lv = 20, .atkBase = 100, .atkInc = 10},
                     {.lv = 30, .atkBase = 1000}},
                    {{.lv = 10, .price = 5, .priceInc = 1}, {.lv = 30, .openPrice = 9, .resetPrice = 7}});
    // Each row ends at its `lv`. The first one begins at level 0, so its bonus has grown ten times by
    // level 10. At level 0 the player has no mask, and so no bonus.
    const struct {
        int level, attack;
    } cases[] = {{0, 0}, {10, 11}, {11, 100}, {13, 120}, {21, 1000}};
    for (auto& c : cases) {
        SetMakeupState(cMakeup{.lv = c.level});
        EXPECT_EQ(Totals().Value(StatSource::Makeup, eEffectType::AtkBuff), c.attack) << c.level;
    }
    EXPECT_EQ(MaskRules::TermsAt(masks.prices, 3).tryPrice, 8);
    EXPECT_EQ(MaskRules::TermsAt(masks.prices, 11).paintPrice, 9);
    EXPECT_EQ(MaskRules::TermsAt(masks.prices, 11).wipePrice, 7);
}

TEST_F(WeaponsArmorSkillsTest, SummonLevelsBeyondTheTableUseItsFirstOrLastRow) {
    summons.kinds[0].levels = {{.cnt = 1}, {.cnt = 2}, {.cnt = 3}};
    EXPECT_EQ(GetSummonLevel(eGachaType::Weapon, 2)->cnt, 2);
    EXPECT_EQ(GetSummonLevel(eGachaType::Weapon, 12)->cnt, 3);
    EXPECT_EQ(GetSummonLevel(eGachaType::Weapon, 0)->cnt, 1);
    EXPECT_FALSE(GetSummonLevel(eGachaType::Treasure, 1));
}

TEST_F(WeaponsArmorSkillsTest, StatsAreBoughtWithGoldAndPoints) {
    using enum PaidWith;
    LoadGoldStatTable({{.id = 1, .abilityType = AtkBase, .maxLv = 99, .abilityValueInc = 5},
                       {.id = 2, .abilityType = HpBase, .maxLv = 99, .condType = 1, .condValue = 50}});
    // A stat bought with points begins at level 1. There this one's bonus is -7 + 7 = 0.
    LoadPointStatTable(
        {{.id = 1, .abilityType = HpBase, .maxLv = 3, .abilityValue = -7, .abilityValueInc = 7}});
    SetGoldStatLevels({{1, 10}});
    SetPointStatLevels({{1, 1}});
    Goods->gold = 3445;  // The price of ten levels of attack after level 10.
    Goods->point = 3;
    EXPECT_FALSE(BuyStatLevels(Gold, 1, 11));
    EXPECT_FALSE(BuyStatLevels(Gold, 2, 1)) << "locked";
    EXPECT_TRUE(BuyStatLevels(Gold, 1, 10));
    EXPECT_EQ(Goods->gold, BigInt(0));
    EXPECT_EQ(Totals().Attack(), BigInt(100));

    RefundStatLevelsAbove(Gold, 1, 10);
    EXPECT_EQ(Goods->gold, BigInt(3445));
    EXPECT_EQ(Goods->goldUsed, BigInt(0));
    EXPECT_EQ(Totals().Attack(), BigInt(50));

    EXPECT_FALSE(BuyStatLevels(Points, 1, 3)) << "beyond its highest level";
    EXPECT_TRUE(BuyStatLevels(Points, 1, 2));
    EXPECT_EQ(Totals().Health(), BigInt(14));
    ResetPointStats();
    EXPECT_EQ(Goods->point, 3);
    EXPECT_EQ(Totals().Health(), BigInt(0));
}

TEST_F(WeaponsArmorSkillsTest, GoldPricesAddUpLevelByLevel) {
    EXPECT_EQ(GetGoldPrice(AtkBase, 0, 1), BigInt(97));
    EXPECT_EQ(GetGoldPrice(HpBase, 10, 10), BigInt(3445));
    EXPECT_EQ(GetGoldPrice(DefBase, 1, 1), BigInt(41117));   // 3.85 l² + 786 l + 40,328, rounded down.
    EXPECT_EQ(GetGoldPrice(CrtRate, 3, 1), BigInt(255373));  // 2.25 l² + 1502 l + 250,847, rounded down.
    // The sum of 56.25 l² + 37,511 l + 6,290,160, rounded down, for the levels l from 1000 to 1099.
    EXPECT_EQ(GetGoldPrice(Pierce, 1000, 100), BigInt(10766140125));
    // The price is 0 for speed, which isn't sold for gold, and for buying 0 levels.
    EXPECT_EQ(GetGoldPrice(Mov, 1, 1) + GetGoldPrice(AtkBase, 5, 0), BigInt(0));
    // The sum of l² + 2 l + 97 for all l below 50,000, and below ten million, where 64 bits don't hold it.
    EXPECT_EQ(GetGoldPrice(AtkBase, 0, 50'000), BigInt(41'667'921'475'000));
    EXPECT_EQ(GetGoldPrice(AtkBase, 0, 10'000'000).ToString(), "333333383334295000000");
}

TEST_F(WeaponsArmorSkillsTest, PricesOfTheTablesGrowEveryThousandLevels) {
    LoadGoldStatTable({{.id = 1, .maxLv = 3999, .buyingCount = 97, .buyingCntInc = 1'001'000},
                       {.id = 2, .maxLv = 999, .buyingCount = 97, .buyingCntInc = 1'001'000}});
    // The price from level 1000 on is 97 x 1.001 ^ 1000, and so on, rounded down. It is 0 if the stat's
    // highest level is below the next full thousand.
    const struct {
        int level, price;
    } cases[] = {{0, 97}, {999, 97}, {1000, 263}, {2999, 716}, {3000, 0}, {3999, 0}, {-1, 0}};
    for (const auto& c : cases) EXPECT_EQ(GetGoldLevelInterval(c.level), c.price) << c.level;
    EXPECT_EQ(GetHealthLevelInterval(0), 0);
    EXPECT_EQ(GetPlayerLevelInterval(0), 0) << "here the highest level of players is 500";
    Const->playerMaxLv = 3000;
    EXPECT_EQ(GetPlayerLevelInterval(1999), 3664);  // 25 x 1.005 ^ 1000
    EXPECT_EQ(GetPlayerLevelInterval(2000), 537'110);
}

TEST_F(WeaponsArmorSkillsTest, BooksCountKillsAndGiveBonusesInSteps) {
    // Each tier has the sum of levels at which it starts, and its bonuses: one to attack and health, one
    // to defense.
    books.tiers = {{10, 100, 1}, {20, 200, 2}, {30, 300, 3}};
    LoadBookCountTable({{1, {5, 10, 15, 20}}});
    LoadBookTable({{.id = 1, .monId = 50, .cntId = 1}, {.id = 2, .monId = 60, .cntId = 1}});
    books.levels = 5;
    EXPECT_EQ(GetBookTier(), (LevelTier{.levels = 5, .levelsForNext = 10}));
    UpdateBookLevelById(1, 7);
    EXPECT_EQ(Totals().Value(StatSource::BookStep, eEffectType::AtkBuff), 100);
    LoadBookSetTable({{.id = 1, .abilityType = DefBase, .abilityValueInc = 200}});
    UpdateBookSetLevel(1, 1);
    UpdateBookLevelById(1, 30);
    EXPECT_EQ(Totals().Defense(), BigInt(3 + 200)) << "a new tier keeps the bonus of the sets";
    EXPECT_EQ(GetBookTier(),
              (LevelTier{.levels = 35, .tier = 3, .value = 300, .secondValue = 3, .levelsForNext = 30}));

    CountBookKill(50);
    CountBookKill(60);  // The player hasn't registered this book.
    for (int i = 0; i < 3; i++) CountDungeonBookKill(50);
    EXPECT_EQ(GetBookById(1)->cnt, 1);
    AddDungeonBookKills();
    AddDungeonBookKills();
    EXPECT_EQ(GetBookById(1)->cnt, 4);
    EXPECT_EQ(GetBook(60)->cnt, 0);
    // Levels and tables that don't exist need a million kills, which is out of reach.
    const struct {
        int table, level, kills;
    } cases[] = {{1, 0, 0}, {1, 1, 5}, {1, 4, 20}, {1, 5, 1000000}, {0, 1, 1000000}, {2, 1, 1000000}};
    for (auto& c : cases) EXPECT_EQ(GetBookKillsNeeded(c.table, c.level), c.kills);

    LoadBookSetTable({{.id = 4, .abilityType = Pierce, .abilityValueInc = 10}});
    UpdateBookSetLevel(4, 3);
    UpdateBookSetLevel(4, 5);
    EXPECT_EQ(Totals().TotalInt(eEffectType::Pierce), 50);
    EXPECT_EQ(GetBookSetByIndex(GetSubTab(Pierce), 0)->id, 4);
    EXPECT_FALSE(GetBookSetByIndex(2, 0));
    EXPECT_FALSE(GetBookSetByIndex(9, 0));
}

TEST_F(WeaponsArmorSkillsTest, RobotsDungeonsAndTheMineHaveLevels) {
    SetRobotStates({{.type = 1}});  // The server sends this to a new player.
    EXPECT_EQ(GetNextRobotDungeonLevel().robot, 1);
    EXPECT_EQ(GetRobotTotalLevel(), 0);
    EXPECT_FALSE(GetRobotState(1)->have);
    LoadRobotTable({{1, {{}, {}}}, {2, {{}, {}}}, {3, {{}}}});  // Three robots with 2, 2 and 1 levels.
    SetRobotDungeonStates({{.lv = 4, .type = 1}, {.lv = 8, .type = 3}});
    SetRobotState({.type = 0, .lv = 50});  // There is no such robot.
    SetRobotState({.type = 1, .lv = 2});
    SetRobotState({.type = 2, .lv = 1});
    EXPECT_EQ(GetNextRobotDungeonLevel().robot, 2);
    SetRobotState({.type = 2, .lv = 2});
    EXPECT_EQ(GetDungeonState(eBattleType::RobotDungeon)->lv, 8) << "robot 3 is the next one";
    EXPECT_EQ(GetRobotTotalLevel(), 4);

    dungeons.goldVault.state = cPlayerDungeonInfo{.lv = 3, .ticket = 2};
    EXPECT_EQ(GetDungeonState(eBattleType::GoldDungeon)->lv, 3);
    EXPECT_EQ(GetDungeonState(eBattleType::GoldDungeon)->ticket, 2);
    using enum eBattleType;
    // The Stone Quarry has no state yet, and the other two are no dungeons.
    for (const auto type : {Stage, EnhanceStoneDungeon, Pvp}) EXPECT_EQ(GetDungeonState(type), nullptr);

    SetMineStates({});
    EXPECT_EQ(GetMineState().type, 1);
    LoadMineTable({{7, 10}, {8, 20}});  // The levels 7 and 8 are replaced by the rows' numbers, 1 and 2.
    EXPECT_EQ(GetMineLevel(2).boltCnt, 20);
    EXPECT_EQ(GetMineLevel(2).lv, 2);
}

TEST_F(WeaponsArmorSkillsTest, AnswersKeepAwakeningLocksAndALoadoutNeedsAllItsSets) {
    awakening.state = cAwakenData();
    LockAwakenSlot(1, 3, true);
    EquipAwakenPreset(1);
    SetAwakeningState({});
    EXPECT_EQ(awakening.state->usePreset, 1);
    EXPECT_FALSE(awakening.state->awakenUnlock[1][3]);

    // A loadout counts as equipped if all four of its sets are. The awakening's set 1 is equipped already.
    presets.loadouts = cPlayPreset::BuiltIn();
    SetLoadout(nPreset(1, 2, 3, 4, 1));
    SetLoadout(nPreset(99, 0, 0, 0, 0));  // There is no such loadout.
    EXPECT_FALSE(IsPresetEqual(0));
    EquipArmorPreset(2);
    EquipSkillPreset(3);
    EquipPetPreset(4);
    EXPECT_TRUE(IsPresetEqual(0));
    EXPECT_FALSE(IsPresetEqual(99));
}

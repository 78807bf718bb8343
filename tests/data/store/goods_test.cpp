/*
 * Checks how goods reach the player's holdings and how they are counted there. The fixture fills
 * the global records that the store functions write to, with one or two rows per kind of item, and
 * the tests then add goods and read the same globals back. Gold, level points and boxes follow a
 * ledger of running totals, while other currencies come with the currency record of an answer.
 * Further tests cover limits, the order of spending, marks, change notices and costume sets.
 */
#include "data/store/costumes.h"
#include "data/store/dungeons.h"
#include "data/store/guild.h"
#include "data/store/night.h"
#include "data/store/pets.h"
#include "data/store/pvp.h"
#include "data/store/skills.h"
#include "data/store/stages.h"
#include "data/store/stat_totals.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"
#include "tests/data/store/store_test.h"

using namespace DataHandler;

namespace {

class GoodsTest : public StoreTest {
protected:
    GoodsTest() {
        PlayData = cPlayData::New();
        Goods = cGoodsData();
        PlaySupply = cSupplyData::LocalData();
        // Each ticket type needs a play record to land in. Without one the ticket is dropped, as
        // the test of missing records shows for PvP.
        for (Dungeon* dungeon :
             {&dungeons.gold, &dungeons.pet, &dungeons.reinStone, &dungeons.awakenStone, &dungeons.relic})
            dungeon->play = cPlayerDungeonInfo();
        pvp.play = cPvpPlay();
        inventory.boxes = cBoxData();
        // The two weapons differ in opposite directions: weapon 2 has the higher rarity and the
        // lower grade, so a test can tell which of the two decides.
        weapons.rows = {{1, {.id = 1, .rarity = 1, .grade = 4}},
                        {2, {.id = 2, .rarity = 7, .grade = 1, .maxAwaken = 4}}};
        // There is one slot for each rarity from 1 to 7, at index rarity - 1.
        weapons.ownedWeapons.assign(7, 0);
        treasures.rows = {{1, {.id = 1, .abilityType = eEffectType::AtkBuff}}};
        treasures.bands = {{1, 1000, 10}};
        pets.rows = {{1, {.id = 1}}};
        skills.actives = {{1, cSkill(1, false)}};
        skills.passives = {{1, cSkill(1, false)}};
        costumes.cloth.rows = {{1, {.id = 1}}};
        costumes.weapon.rows = {{1, {.id = 1}}};
    }
};

}  // namespace

// Every type that can be gained, twice: the first copy of an item is the item itself.
TEST_F(GoodsTest, EveryTypeIsGained) {
    using namespace cGoods;
    const struct {
        int type, id;
        // The lambdas capture nothing, so they fit a plain function pointer, and they read the
        // globals anew at each call, after the goods were added.
        int (*held)();
        int once, twice;
    } cases[] = {
        {TAdsRemove, 0, [] { return int(PlayData->adRemove); }, 1, 1},
        {TCurrency, CGold, [] { return Goods->gold.ToInt(); }, 0, 0},  // comes with the ledger
        {TCurrency, CPudding, [] { return Goods->pudding; }, 0, 0},    // comes with the currency record
        {THNCoin, 0, [] { return night.play.grd; }, 5, 10},
        {TBagWeapon, 1, [] { return weapons.rows[1].count; }, 4, 9},
        {TTreasure, 1, [] { return treasures.rows[1].count; }, 4, 9},
        {TPet, 1, [] { return pets.rows[1].count; }, 4, 9},
        {TSkillActive, 1, [] { return skills.actives[1].haveCnt; }, 4, 9},
        {TSkillPassive, 1, [] { return skills.passives[1].haveCnt; }, 4, 9},
        {TDgTicketGold, 0, [] { return dungeons.gold.play->ticket; }, 5, 10},
        {TDgTicketPet, 0, [] { return dungeons.pet.play->ticket; }, 5, 10},
        {TDgTicketEnhance, 0, [] { return dungeons.reinStone.play->ticket; }, 5, 10},
        {TDgTicketAwaken, 0, [] { return dungeons.awakenStone.play->ticket; }, 5, 10},
        {TDgTicketRelic, 0, [] { return dungeons.relic.play->ticket; }, 5, 10},
        {TPvpTicket, 0, [] { return pvp.play->ticket; }, 5, 10},
        {TCosCloth, 1, [] { return int(costumes.cloth.Has(1)); }, 1, 1},
        {TCosWeapon, 1, [] { return int(costumes.weapon.Has(1)); }, 1, 1},
        {TBox, 3, [] { return GetBoxCount(3); }, 0, 0},
        {TArmorCap, 1, [] { return 0; }, 0, 0},
    };
    for (auto& c : cases) {
        // Five copies of a new item make it held with 4 to spare, and five more make 9. Tickets
        // have no such first copy and go 5, 10. What is either held or not stays at 1.
        AddGoods({{c.type, c.id, 5}}, {});
        EXPECT_EQ(c.held(), c.once) << "type " << c.type;
        AddGoods({{c.type, c.id, 5}}, {});
        EXPECT_EQ(c.held(), c.twice) << "type " << c.type;
    }
    // Ten copies of one weapon are one weapon owned. The two skills are one active and one
    // passive.
    EXPECT_EQ(weapons.weaponsOwned, 1);
    EXPECT_TRUE(weapons.marks.Has(1));
    EXPECT_EQ(skills.skillsOwned, 2);
}

TEST_F(GoodsTest, UnknownIdsAndMissingRecordsChangeNothing) {
    pvp.play.Reset();
    // Five entries name an id, a record or a type that doesn't exist. They are skipped, and no row
    // or record is created for them.
    AddGoods({{cGoods::TBagWeapon, 99, 1},
              {cGoods::TPet, 99, 1},
              {cGoods::TSkillActive, 99, 1},
              {cGoods::TCosCloth, 99, 1},
              {cGoods::TPvpTicket, 0, 1},
              {12345, 1, 1}},
             {});
    EXPECT_EQ(weapons.weaponsOwned, 0);
    EXPECT_EQ(skills.skillsOwned, 0);
    EXPECT_FALSE(pvp.play);
    EXPECT_EQ(GetGoodsCount(cGoods::TSosTicket, 0), BigInt(0));
}

TEST_F(GoodsTest, AnAnswerLeavesTheDeviceItsGoldAndPoints) {
    Goods = cGoodsData{.gold = 100, .point = 5};
    // The 50 gold in the list is not added either: gold on the device moves by the ledger, so
    // adding it here would count it twice. Pudding has no ledger and is taken over from the
    // record.
    AddGoods({{cGoods::TCurrency, cGoods::CGold, 50}}, cGoodsData{.gold = 7, .point = 9, .pudding = 3});
    EXPECT_EQ(Goods->gold, BigInt(100));
    EXPECT_EQ(Goods->point, 5);
    EXPECT_EQ(Goods->pudding, 3);
}

TEST_F(GoodsTest, LedgersCountOnceInAnyOrder) {
    using namespace cGoods;
    Goods = cGoodsData{.gold = 100, .point = 5};
    cLedger first;
    first.Book(TCurrency, CGold, 50);
    first.Book(TBox, 3, 4);
    first.Book(TCurrency, CPudding, 9);
    // The second ledger continues the first, so it holds the totals of both and can stand in for
    // it if the first never arrives.
    cLedger second = first;
    second.Book(TCurrency, CGold, -30);
    second.Book(TCurrency, CLvPoint, 2);
    second.Book(TBox, 3, -1);
    // The newer ledger comes first, then the stale one, then the newer one again. Gold goes once
    // from 100 to 100 + 50 - 30 = 120, with 30 noted as used, and boxes to 4 - 1 = 3. The two
    // later calls add nothing. Pudding stays at 0 although 9 were booked.
    for (const cLedger& told : {second, first, second}) {
        TakeLedger(told);
        EXPECT_EQ(Goods->gold, BigInt(120));
        EXPECT_EQ(Goods->goldUsed, BigInt(30));
        EXPECT_EQ(Goods->point, 7);
        EXPECT_EQ(Goods->pudding, 0);
        EXPECT_EQ(GetBoxCount(3), 3);
    }
}

TEST_F(GoodsTest, AmountsStayInWhatACountHolds) {
    // One such amount is already beyond an int. The second one checks that adding to a full count
    // stays at the limit and doesn't overflow.
    for (int i = 0; i < 2; i++) AddOwnGoods({cGoods::TBox, 1, BigInt::PowerOfTen(12)});
    EXPECT_EQ(GetBoxCount(1), 2147483647);
    SetCurrency(cGoods::CPudding, 2000000000);
    AddCurrency(cGoods::CPudding, 2000000000);
    EXPECT_EQ(Goods->pudding, 2147483647);
}

TEST_F(GoodsTest, FreeGemsGoFirst) {
    Goods = cGoodsData{.diaPaid = 10, .diaFree = 3};
    // The 3 free gems go first and the other 2 come out of the 10 paid ones. The count of gems is
    // the sum of both kinds.
    SpendGems(5);
    EXPECT_EQ(Goods->diaFree, 0);
    EXPECT_EQ(Goods->diaPaid, 8);
    EXPECT_EQ(GetGoodsCount(cGoods::TCurrency, cGoods::CDia), BigInt(8));
}

TEST_F(GoodsTest, ThePetMayComeAfterItsSpirits) {
    // The 6 spirits are kept although the pet isn't held yet. Of the 2 pets one becomes the pet
    // itself, so 6 + 1 = 7 are left.
    AddGoods({{cGoods::TPetSpirit, 1, 6}, {cGoods::TPet, 1, 2}}, {});
    EXPECT_EQ(pets.rows[1].count, 7);
}

TEST_F(GoodsTest, TheBestWeaponIsTheRarest) {
    AddWeapon(1, 1);
    AddWeapon(2, 1);
    EXPECT_EQ(weapons.lastOwnedWeapon, 2);
    EXPECT_EQ(weapons.rows[2].extraEffects, (std::vector<int>{-1, -1, -1}));
    // Rarities 1 and 7 fill the first and the last slot.
    EXPECT_EQ(weapons.ownedWeapons, (std::vector<int>{1, 0, 0, 0, 0, 0, 1}));
}

TEST_F(GoodsTest, BoxesAreMarkedAndTheBagIsTold) {
    int told = 0;
    // The counter is declared before the listener, so it outlives the listener that refers to it.
    auto listening = Changes::Listen(Change::Consumables, [&](int) { told++; });
    AddBox(1, 2);
    // A second gain of a box that is already marked tells nobody. Using up the 3 boxes tells again
    // and takes the mark away.
    AddBox(1, 1);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(inventory.boxMarks.Has(1));
    EXPECT_TRUE(player.needsServerSave);
    AddOwnGoods({cGoods::TBox, 1, -3});
    EXPECT_EQ(told, 2);
    EXPECT_FALSE(inventory.boxMarks.Any());
}

TEST_F(GoodsTest, CountersHearOfTheirCurrency) {
    std::vector<int> told;
    auto listening = Changes::Listen(Change::Currency, [&](int id) { told.push_back(id); });
    AddGold(1);
    AddLevelPoints(1);
    TakeCurrencies(cGoodsData());
    // Single gains pass the id of their currency. Replacing the whole record passes 0.
    EXPECT_EQ(told, (std::vector<int>{cGoods::CGold, cGoods::CLvPoint, 0}));
}

TEST_F(GoodsTest, WhereToGetIsFoundByTheGroupsKey) {
    LoadWhereToGet();
    ASSERT_TRUE(GetWhereToGet(cGoods::TCurrency, cGoods::CGold));
    EXPECT_EQ(GetWhereToGet(cGoods::TCurrency, cGoods::CGold)->goodsId, cGoods::CGold);
    // Tickets are looked up by their type, so the id 77 makes no difference. Currencies are looked
    // up by their id, and an unknown one finds nothing.
    ASSERT_TRUE(GetWhereToGet(cGoods::TDgTicketGold, 77));
    EXPECT_EQ(GetWhereToGet(cGoods::TDgTicketGold, 77)->goodsType, cGoods::TDgTicketGold);
    EXPECT_FALSE(GetWhereToGet(cGoods::TCurrency, 12345));
}

TEST_F(GoodsTest, AFullSetGivesItsBonusOnce) {
    costumes.cloth.rows = {{1, {.id = 1, .abilityType1 = eEffectType::AtkBuff, .abilityValue1 = 10}},
                           {2, {.id = 2, .abilityType2 = eEffectType::AtkBuff, .abilityValue2 = 20}}};
    // Neither 77 nor -1 is a costume that exists, so they don't keep the set from being full. The
    // second costume brings its own 20 and the 500 of the set: 10 + 20 + 500 = 530. The repeated
    // Add returns false and adds nothing.
    LoadCostumeSets({{1, eEffectType::AtkBuff, 500, {1, 2, 77, -1}}}, {});
    EXPECT_TRUE(costumes.cloth.Add(1));
    EXPECT_EQ(StatTotals::Instance.Part(StatSource::Costume, eEffectType::AtkBuff), 10);
    EXPECT_TRUE(costumes.cloth.Add(2));
    EXPECT_FALSE(costumes.cloth.Add(2));
    EXPECT_EQ(StatTotals::Instance.Part(StatSource::Costume, eEffectType::AtkBuff), 530);
    EXPECT_TRUE(costumes.cloth.HasSet(1));
}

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
        for (Dungeon* dungeon :
             {&dungeons.gold, &dungeons.pet, &dungeons.reinStone, &dungeons.awakenStone, &dungeons.relic})
            dungeon->play = cPlayerDungeonInfo();
        pvpPlay = cPvpPlay();
        Box = cBoxData();
        weapons.weaponRows = {{1, {.id = 1, .rarity = 1, .grade = 4}},
                              {2, {.id = 2, .rarity = 7, .grade = 1, .maxAwaken = 4}}};
        weapons.ownedWeapons.assign(7, 0);
        treasures.treasureRows = {{1, {.id = 1, .abilityType = eEffectType::AtkBuff}}};
        treasures.gearTreasureAbilityInc = {{1, 1000, 10}};
        pets.petRows = {{1, {.id = 1}}};
        skills.playSkillActive = {{1, cSkill(1, false)}};
        skills.playSkillPassive = {{1, cSkill(1, false)}};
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
        int (*held)();
        int once, twice;
    } cases[] = {
        {TAdsRemove, 0, [] { return int(PlayData->adRemove); }, 1, 1},
        {TCurrency, CGold, [] { return Goods->gold.ToInt(); }, 5, 10},
        {TCurrency, CPudding, [] { return Goods->pudding; }, 0, 0},  // comes with the currency record
        {THNCoin, 0, [] { return playHordeNight.grd; }, 5, 10},
        {TBagWeapon, 1, [] { return weapons.weaponRows[1].count; }, 4, 9},
        {TTreasure, 1, [] { return treasures.treasureRows[1].count; }, 4, 9},
        {TPet, 1, [] { return pets.petRows[1].count; }, 4, 9},
        {TSkillActive, 1, [] { return skills.playSkillActive[1].haveCnt; }, 4, 9},
        {TSkillPassive, 1, [] { return skills.playSkillPassive[1].haveCnt; }, 4, 9},
        {TDgTicketGold, 0, [] { return PlayDungeonGold->ticket; }, 5, 10},
        {TDgTicketPet, 0, [] { return PlayDungeonPet->ticket; }, 5, 10},
        {TDgTicketEnhance, 0, [] { return PlayDungeonReinStone->ticket; }, 5, 10},
        {TDgTicketAwaken, 0, [] { return PlayDungeonAwakenStone->ticket; }, 5, 10},
        {TDgTicketRelic, 0, [] { return PlayDungeonRelic->ticket; }, 5, 10},
        {TPvpTicket, 0, [] { return pvpPlay->ticket; }, 5, 10},
        {TCosCloth, 1, [] { return int(IsCostumeClothHave(1)); }, 1, 1},
        {TCosWeapon, 1, [] { return int(IsCostumeWeaponHave(1)); }, 1, 1},
        {TBox, 3, [] { return GetBoxCount(3); }, 5, 10},
        {TArmorCap, 1, [] { return 0; }, 0, 0},
    };
    for (auto& c : cases) {
        AddGoods({{c.type, c.id, 5}}, {}, true);
        EXPECT_EQ(c.held(), c.once) << "type " << c.type;
        AddGoods({{c.type, c.id, 5}}, {}, true);
        EXPECT_EQ(c.held(), c.twice) << "type " << c.type;
    }
    EXPECT_EQ(weapons.weaponsOwned, 1);
    EXPECT_TRUE(IsWeaponNew(1));
    EXPECT_EQ(skills.skillsOwned, 2);
}

TEST_F(GoodsTest, UnknownIdsAndMissingRecordsChangeNothing) {
    pvpPlay.Reset();
    AddGoods({{cGoods::TBagWeapon, 99, 1},
              {cGoods::TPet, 99, 1},
              {cGoods::TSkillActive, 99, 1},
              {cGoods::TCosCloth, 99, 1},
              {cGoods::TPvpTicket, 0, 1},
              {12345, 1, 1}},
             {}, false);
    EXPECT_EQ(weapons.weaponsOwned, 0);
    EXPECT_EQ(skills.skillsOwned, 0);
    EXPECT_FALSE(pvpPlay);
    EXPECT_EQ(GetGoodsCount(cGoods::TSosTicket, 0), BigInt(0));
}

TEST_F(GoodsTest, TheGoldOfThisDeviceCanWin) {
    Goods->gold = 100;
    cGoodsData server;
    server.gold = 7;
    server.pudding = 3;
    const std::vector<nGoods> gain = {{cGoods::TCurrency, cGoods::CGold, 50}};
    AddGoods(gain, server, true);
    EXPECT_EQ(Goods->gold, BigInt(150));
    EXPECT_EQ(Goods->pudding, 3);
    AddGoods(gain, server, false);
    EXPECT_EQ(Goods->gold, BigInt(7));
}

TEST_F(GoodsTest, AmountsStayInWhatACountHolds) {
    AddGoods({{cGoods::TBox, 1, BigInt::PowerOfTen(12)}, {cGoods::TBox, 1, BigInt::PowerOfTen(12)}}, {},
             false);
    EXPECT_EQ(GetBoxCount(1), 2147483647);
    SetCurrency(cGoods::CPudding, 2000000000);
    AddPudding(2000000000);
    EXPECT_EQ(Goods->pudding, 2147483647);
}

TEST_F(GoodsTest, FreeGemsGoFirst) {
    SetGems(10, 3);
    SubGems(5);
    EXPECT_EQ(Goods->diaFree, 0);
    EXPECT_EQ(Goods->diaPaid, 8);
    EXPECT_EQ(GetGoodsCount(cGoods::TCurrency, cGoods::CDia), BigInt(8));
}

TEST_F(GoodsTest, ThePetMayComeAfterItsSpirits) {
    AddGoods({{cGoods::TPetSpirit, 1, 6}, {cGoods::TPet, 1, 2}}, {}, false);
    EXPECT_EQ(pets.petRows[1].count, 7);
}

TEST_F(GoodsTest, TheBestWeaponIsTheRarest) {
    AddWeapon(1, 1);
    AddWeapon(2, 1);
    EXPECT_EQ(weapons.lastOwnedWeapon, 2);
    EXPECT_EQ(weapons.weaponRows[2].extraEffects, (std::vector<int>{-1, -1, -1}));
    EXPECT_EQ(weapons.ownedWeapons, (std::vector<int>{1, 0, 0, 0, 0, 0, 1}));
}

TEST_F(GoodsTest, BoxesAreMarkedAndTheBagIsTold) {
    int told = 0;
    auto listening = Changes::Listen(Change::Consumables, [&](int) { told++; });
    AddBox(1, 2);
    AddBox(1, 1);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(IsBoxNew(1));
    EXPECT_TRUE(IsNeedDataSave);
    SubBox(1, 3);
    EXPECT_EQ(told, 2);
    EXPECT_FALSE(IsBoxNewHave());
}

TEST_F(GoodsTest, CountersHearOfTheirCurrency) {
    std::vector<int> told;
    auto listening = Changes::Listen(Change::Currency, [&](int id) { told.push_back(id); });
    AddGold(eGoodsGetUse::Stage, 1);
    AddLevelPoint(1);
    SetGoods(cGoodsData(), false);
    EXPECT_EQ(told, (std::vector<int>{cGoods::CGold, cGoods::CLvPoint, 0}));
}

TEST_F(GoodsTest, WhereToGetIsFoundByTheGroupsKey) {
    LoadGoodsInfo();
    ASSERT_TRUE(GetGoodsData(cGoods::TCurrency, cGoods::CGold));
    EXPECT_EQ(GetGoodsData(cGoods::TCurrency, cGoods::CGold)->goodsId, cGoods::CGold);
    ASSERT_TRUE(GetGoodsData(cGoods::TDgTicketGold, 77));
    EXPECT_EQ(GetGoodsData(cGoods::TDgTicketGold, 77)->goodsType, cGoods::TDgTicketGold);
    EXPECT_FALSE(GetGoodsData(cGoods::TCurrency, 12345));
}

TEST_F(GoodsTest, AFullSetGivesItsBonusOnce) {
    StatTotals::Instance = {};
    costumes.cloth.rows = {{1, {.id = 1, .abilityType1 = eEffectType::AtkBuff, .abilityValue1 = 10}},
                           {2, {.id = 2, .abilityType2 = eEffectType::AtkBuff, .abilityValue2 = 20}}};
    LoadCostumeSets({{1, eEffectType::AtkBuff, 500, {1, 2, 77, -1}}}, {});
    EXPECT_TRUE(AddCostumeCloth(1));
    EXPECT_EQ(StatTotals::Instance.GetInfoAtkCostume(), 10);
    EXPECT_TRUE(AddCostumeCloth(2));
    EXPECT_FALSE(AddCostumeCloth(2));
    EXPECT_EQ(StatTotals::Instance.GetInfoAtkCostume(), 530);
    EXPECT_TRUE(IsHaveClothSet(1));
}

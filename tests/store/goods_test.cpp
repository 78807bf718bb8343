/*
 * Checks how goods, currencies and costumes reach the game's global state, and which grants are
 * ignored because a ledger or a record brings that value instead. The fixture first fills the
 * global objects with a few known rows and fresh records. The tests then change them through calls
 * such as AddGoods, ApplyLedger or AddBox and read the results back from the same globals, so the
 * order of calls within a test matters.
 */
#include "data/records/currency.h"
#include "data/rules/ledger.h"
#include "store/derived/stat_totals.h"
#include "store/families/arena.h"
#include "store/families/armor.h"
#include "store/families/dungeons.h"
#include "store/families/guild.h"
#include "store/families/night.h"
#include "store/families/pets.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/supply.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"
#include "tests/store/store_fixture.h"

using namespace DataHandler;

namespace {

// Gives the tests one or two rows of each kind of item. Ids beyond these count as unknown, which
// one test relies on with id 99.
class GoodsTest : public StoreFixture {
protected:
    GoodsTest() {
        PlayData = cPlayData::New();
        Goods = cGoodsData();
        PlaySupply = cSupplyData::BuiltIn();
        // Tickets are kept in these states. A grant doesn't create a missing one, as the test that
        // resets the arena's state shows, so they must exist before tickets are added.
        for (Dungeon* dungeon : {&dungeons.goldVault, &dungeons.petMeadow, &dungeons.stoneQuarry,
                                 &dungeons.boltFactory, &dungeons.maskTemple})
            dungeon->state = cPlayerDungeonInfo();
        arena.state = cPvpPlay();
        inventory.boxes = cBoxData();
        // The two weapons have the lowest and highest rarity used here, 1 and 7, so that counting
        // by rarity is checked at both ends of the list.
        weapons.rows = {{1, {.id = 1, .rarity = 1, .grade = 4}},
                        {2, {.id = 2, .rarity = 7, .grade = 1, .maxAwaken = 4}}};
        // A weapon of rarity r is counted at index r - 1, so rarity 7 needs seven entries.
        weapons.ownedByRarity.assign(7, 0);
        treasures.rows = {{1, {.id = 1, .abilityType = eEffectType::AtkBuff}}};
        treasures.bands = {{1, 1000, 10}};
        pets.rows = {{1, {.id = 1}}};
        skills.actives = {{1, cSkill(1, false)}};
        skills.passives = {{1, cSkill(1, false)}};
        wardrobe.outfits.rows = {{1, {.id = 1}}};
        wardrobe.weaponSkins.rows = {{1, {.id = 1}}};
    }
};

}  // namespace

// Grants five goods of each type in the table, twice. The first copy of a weapon, treasure, pet or skill is
// the item itself and is not counted.
TEST_F(GoodsTest, GrantedGoodsAreAddedByTheirType) {
    const struct {
        int type, id;
        // Reads the global state at the time of the call, so the same function serves after the
        // first and the second grant. It can't capture anything, because it is stored as a plain
        // function pointer.
        int (*count)();
        int once, twice;
    } cases[] = {
        {GoodsType::AdsRemove, 0, [] { return int(PlayData->adRemove); }, 1, 1},
        // Gold comes with the ledger, and pudding with the currency record.
        {GoodsType::Currency, Currency::Gold, [] { return Goods->gold.ToInt(); }, 0, 0},
        {GoodsType::Currency, Currency::Pudding, [] { return Goods->pudding; }, 0, 0},
        {GoodsType::NightCoin, 0, [] { return night.state.grd; }, 5, 10},
        {GoodsType::Supply, 0, [] { return PlaySupply->supply; }, 5, 10},
        {GoodsType::Blueprint, 0, [] { return PlaySupply->blueprint; }, 5, 10},
        {GoodsType::Weapon, 1, [] { return weapons.rows[1].count; }, 4, 9},
        {GoodsType::Treasure, 1, [] { return treasures.rows[1].count; }, 4, 9},
        {GoodsType::Pet, 1, [] { return pets.rows[1].count; }, 4, 9},
        {GoodsType::ActiveSkill, 1, [] { return skills.actives[1].haveCnt; }, 4, 9},
        {GoodsType::PassiveSkill, 1, [] { return skills.passives[1].haveCnt; }, 4, 9},
        {GoodsType::GoldVaultTicket, 0, [] { return dungeons.goldVault.state->ticket; }, 5, 10},
        {GoodsType::PetMeadowTicket, 0, [] { return dungeons.petMeadow.state->ticket; }, 5, 10},
        {GoodsType::StoneQuarryTicket, 0, [] { return dungeons.stoneQuarry.state->ticket; }, 5, 10},
        {GoodsType::BoltFactoryTicket, 0, [] { return dungeons.boltFactory.state->ticket; }, 5, 10},
        {GoodsType::MaskTempleTicket, 0, [] { return dungeons.maskTemple.state->ticket; }, 5, 10},
        {GoodsType::ArenaTicket, 0, [] { return arena.state->ticket; }, 5, 10},
        {GoodsType::Outfit, 1, [] { return int(wardrobe.outfits.Has(1)); }, 1, 1},
        {GoodsType::WeaponSkin, 1, [] { return int(wardrobe.weaponSkins.Has(1)); }, 1, 1},
        // Boxes come with the ledger, and armor with records of its own.
        {GoodsType::Box, 3, [] { return GetBoxCount(3); }, 0, 0},
        {GoodsType::ArmorCap, 1, [] { return armors.pieces.Size(); }, 0, 0},
    };
    // The second grant tells a first copy from later ones: of five new weapons one becomes the
    // item and 4 are counted, then all five are added, which makes 9. An outfit is merely owned or
    // not, so it stays at 1.
    for (auto& c : cases) {
        AddGoods({{c.type, c.id, 5}});
        EXPECT_EQ(c.count(), c.once) << "type " << c.type;
        AddGoods({{c.type, c.id, 5}});
        EXPECT_EQ(c.count(), c.twice) << "type " << c.type;
    }
    // Ten copies of weapon 1 were granted, but the counter is of different weapons.
    EXPECT_EQ(weapons.weaponsOwned, 1);
    EXPECT_TRUE(weapons.marks.Has(1));
    // One active and one passive skill share this counter.
    EXPECT_EQ(skills.skillsOwned, 2);
}

TEST_F(GoodsTest, UnknownIdsAndMissingRecordsChangeNothing) {
    // Without this record the ticket below has nowhere to go, and the grant must not create it.
    arena.state.Reset();
    AddGoods({{GoodsType::Weapon, 99, 1},
              {GoodsType::Pet, 99, 1},
              {GoodsType::ActiveSkill, 99, 1},
              {GoodsType::Outfit, 99, 1},
              {GoodsType::ArenaTicket, 0, 1},
              {12345, 1, 1}});
    EXPECT_EQ(weapons.weaponsOwned, 0);
    EXPECT_EQ(skills.skillsOwned, 0);
    EXPECT_FALSE(arena.state);
    EXPECT_EQ(GetGoodsCount(GoodsType::RaidTicket, 0), BigInt(0));
}

TEST_F(GoodsTest, AnAnswerLeavesTheDeviceItsGoldAndPoints) {
    // The starting values differ from both the grant and the answer, so a wrong overwrite or
    // addition would show. Only pudding is taken from the answer.
    Goods = cGoodsData{.gold = 100, .point = 5};
    AddGoods({{GoodsType::Currency, Currency::Gold, 50}});
    SetCurrencyState({.gold = 7, .point = 9, .pudding = 3});
    EXPECT_EQ(Goods->gold, BigInt(100));
    EXPECT_EQ(Goods->point, 5);
    EXPECT_EQ(Goods->pudding, 3);
}

TEST_F(GoodsTest, LedgersCountOnceInAnyOrder) {
    Goods = cGoodsData{.gold = 100, .point = 5};
    cLedger first;
    Ledger::AddChange(first, GoodsType::Currency, Currency::Gold, 50);
    Ledger::AddChange(first, GoodsType::Box, 3, 4);
    // The server owns pudding, so the ledger ignores it.
    Ledger::AddChange(first, GoodsType::Currency, Currency::Pudding, 9);
    // The second ledger continues the first, so it contains the first one's 50 gold and 4 boxes as
    // well as its own changes.
    cLedger second = first;
    Ledger::AddChange(second, GoodsType::Currency, Currency::Gold, -30);
    Ledger::AddChange(second, GoodsType::Currency, Currency::LevelPoint, 2);
    Ledger::AddChange(second, GoodsType::Box, 3, -1);
    // A ledger holds running totals, and only what hasn't been counted yet may be applied. The
    // newer one comes first and gives 100 + 50 - 30 = 120 gold, 5 + 2 = 7 points and 4 - 1 = 3
    // boxes. The older one must then take nothing back, and the repeated one must add nothing.
    for (const cLedger& ledger : {second, first, second}) {
        ApplyLedger(ledger);
        EXPECT_EQ(Goods->gold, BigInt(120));
        EXPECT_EQ(Goods->goldUsed, BigInt(30));
        EXPECT_EQ(Goods->point, 7);
        EXPECT_EQ(Goods->pudding, 0);
        EXPECT_EQ(GetBoxCount(3), 3);
    }
}

TEST_F(GoodsTest, AmountsStopAtTheLargestInt) {
    // The first round cuts a single amount that is too large for an int, and the second adds to a
    // count that is already full.
    for (int i = 0; i < 2; i++) AddDeviceGoods({GoodsType::Box, 1, BigInt::PowerOfTen(12)});
    EXPECT_EQ(GetBoxCount(1), 2147483647);
    SetCurrency(Currency::Pudding, 2000000000);
    // The sum of 4,000,000,000 doesn't fit into an int, although both amounts do.
    AddCurrency(Currency::Pudding, 2000000000);
    EXPECT_EQ(Goods->pudding, 2147483647);
}

TEST_F(GoodsTest, FreeGemsAreSpentFirst) {
    Goods = cGoodsData{.diaPaid = 10, .diaFree = 3};
    // The 3 free gems go first, and the remaining 2 are taken from the 10 paid ones.
    SpendGems(5);
    EXPECT_EQ(Goods->diaFree, 0);
    EXPECT_EQ(Goods->diaPaid, 8);
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::Gems), BigInt(8));
}

TEST_F(GoodsTest, ThePetMayComeAfterItsSpirits) {
    // The 6 spirits must be kept while the pet isn't owned yet, and its arrival must not reset
    // them: 6 + 2 - 1 = 7.
    AddGoods({{GoodsType::PetSpirit, 1, 6}, {GoodsType::Pet, 1, 2}});
    EXPECT_EQ(pets.rows[1].count, 7);  // One of the two copies is the pet itself, the other a spirit.
}

TEST_F(GoodsTest, WeaponsAreCountedByRarity) {
    AddWeapon(1, 1);
    AddWeapon(2, 1);
    // Weapon 2 can be awakened, so it gets three empty slots for extra abilities.
    EXPECT_EQ(weapons.rows[2].extraEffects, (std::vector<int>{-1, -1, -1}));
    EXPECT_EQ(weapons.ownedByRarity, (std::vector<int>{1, 0, 0, 0, 0, 0, 1}));
}

TEST_F(GoodsTest, NewBoxesAreMarkedUntilTheyAreGone) {
    AddBox(1, 2);
    // Makes three boxes in all, so the removals below first leave one and then none.
    AddBox(1, 1);
    EXPECT_TRUE(inventory.boxMarks.Has(1));
    EXPECT_TRUE(player.needsServerSave);
    // A negative amount removes boxes. One is left, so the mark must stay.
    AddDeviceGoods({GoodsType::Box, 1, -2});
    EXPECT_TRUE(inventory.boxMarks.Has(1));
    AddDeviceGoods({GoodsType::Box, 1, -1});
    EXPECT_FALSE(inventory.boxMarks.HasAny());
}

TEST_F(GoodsTest, ChangesOfACurrencyAreReported) {
    // Declared before the listener, which writes to it by reference, so that it is destroyed after
    // it.
    std::vector<int> reported;
    auto listening = Changes::Listen(Change::Currency, [&](int id) { reported.push_back(id); });
    AddGold(1);
    AddLevelPoints(1);
    // Replacing the whole record is reported once, not once for each currency.
    SetCurrencyState(cGoodsData());
    // 0 means that any currency may have changed.
    EXPECT_EQ(reported, (std::vector<int>{Currency::Gold, Currency::LevelPoint, 0}));
}

TEST_F(GoodsTest, AFullSetGivesItsBonusOnce) {
    // The two outfits use different ability fields for the same effect, so the total shows that
    // both fields are counted.
    wardrobe.outfits.rows = {{1, {.id = 1, .abilityType1 = eEffectType::AtkBuff, .abilityValue1 = 10}},
                             {2, {.id = 2, .abilityType2 = eEffectType::AtkBuff, .abilityValue2 = 20}}};
    // Outfit 77 doesn't exist, so the set doesn't need it.
    LoadCostumeSetTable(
        {{.id = 1, .abilityType = eEffectType::AtkBuff, .abilityValue = 500, .set = {1, 2, 77, -1}}}, {});
    EXPECT_TRUE(wardrobe.outfits.Add(1));
    // The set still lacks outfit 2, so only the outfit's own 10 counts.
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::Costume, eEffectType::AtkBuff), 10);
    EXPECT_TRUE(wardrobe.outfits.Add(2));
    // Adding an owned outfit is refused. If it counted again, the total below would exceed 10 + 20
    // + 500 = 530.
    EXPECT_FALSE(wardrobe.outfits.Add(2));
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::Costume, eEffectType::AtkBuff), 530);
    EXPECT_TRUE(wardrobe.outfits.HasSet(1));
}

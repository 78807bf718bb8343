/*
 * Checks what a player holds after goods are granted and paid, from currencies and tickets to
 * armor. Some tests give goods through the fixture and then read the player with Stored(), while
 * others call Grant and Pay on that local Player. Where a test uses both Give and Stored(), Give
 * comes first, so that the local Player includes the gift. The last test goes through requests
 * instead, and compares the gems around a refused and a paid change of name.
 */
#include "data/records/answers/player.h"
#include "data/records/currency.h"
#include "tests/server/handler_fixture.h"

namespace {

class ServerGoodsTest : public HandlerFixture {};

TEST_F(ServerGoodsTest, CountedGoodsAreGrantedHeldAndPaid) {
    const struct {
        int type, id;
        int itself;  // 1 if the first copy is the item itself, which can't be paid.
    } kinds[] = {{GoodsType::Currency, Currency::Gold, 0},
                 {GoodsType::Currency, Currency::Gems, 0},
                 {GoodsType::Currency, Currency::Pudding, 0},
                 {GoodsType::NightCoin, 0, 0},
                 {GoodsType::Supply, 0, 0},
                 {GoodsType::Blueprint, 0, 0},
                 {GoodsType::PetMeadowTicket, 0, 0},
                 {GoodsType::ArenaTicket, 0, 0},
                 {GoodsType::RaidTicket, 0, 0},
                 {GoodsType::Box, 3, 0},
                 {GoodsType::RaiseCoin, 0, 0},
                 {GoodsType::EventCurrency, EventCoin::Roulette, 0},
                 {GoodsType::PetSpirit, 2, 0},
                 {GoodsType::Pet, 3, 1},
                 {GoodsType::Weapon, 5, 1},
                 {GoodsType::Treasure, 2, 1},
                 {GoodsType::ActiveSkill, 2, 1},
                 {GoodsType::PassiveSkill, 2, 1}};
    for (const auto [type, id, itself] : kinds) {
        SCOPED_TRACE(type);
        // A new player may already hold some, so the checks count from here. Rows with itself 1
        // need an id that the player doesn't own yet: of 4 + 3 = 7 pets, one becomes the pet
        // itself and 6 can be paid.
        const BigInt before = AmountOf(type, id);
        Give(type, id, 4);
        Give(type, id, 3);
        Player player = Stored();
        EXPECT_EQ(Owns(player, type, id), itself == 1);
        ASSERT_EQ(HeldAmount(player, type, id), before + 7 - itself);
        // One more than is held and a negative amount are both refused. They come before the exact
        // payment, which would fail if a refusal had taken anything.
        EXPECT_FALSE(Pay(player, type, id, before + 8 - itself));
        EXPECT_FALSE(Pay(player, type, id, -1));
        EXPECT_TRUE(Pay(player, type, id, before + 7 - itself));
        EXPECT_EQ(HeldAmount(player, type, id), 0);
        EXPECT_EQ(Owns(player, type, id), itself == 1);
    }
}

TEST_F(ServerGoodsTest, GoodsThatAreOwnedOnceAreNeverPaid) {
    Player player = Stored();
    for (const int type : {GoodsType::Outfit, GoodsType::WeaponSkin, GoodsType::Icon, GoodsType::Title,
                           GoodsType::Robot, GoodsType::AdsRemove}) {
        SCOPED_TRACE(type);
        EXPECT_FALSE(Owns(player, type, 2));
        Grant(player, type, 2, 1);
        Grant(player, type, 2, 1);
        EXPECT_TRUE(Owns(player, type, 2));
        EXPECT_FALSE(Pay(player, type, 2, 1));
    }
    EXPECT_EQ(*player.play.playCostumeOutfit, (std::vector{1, 2})) << "1 is the initial outfit";
}

TEST_F(ServerGoodsTest, FreeGemsAreSpentFirstAndAllSpentGemsAreCounted) {
    Give(GoodsType::Currency, Currency::BoughtGems, 100);
    Player player = Stored();
    const int freeGems = player.play.playCurrency->diaFree;
    // The free gems run out, and the other 30 come from the 100 bought ones, which leaves 70.
    ASSERT_TRUE(Pay(player, GoodsType::Currency, Currency::Gems, freeGems + 30));
    EXPECT_EQ(player.play.playCurrency->diaPaid, 70);
    EXPECT_EQ(player.play.playCurrencyUsed->diaFree, freeGems);
    EXPECT_EQ(player.play.playCurrencyUsed->diaPaid, 30);
}

TEST_F(ServerGoodsTest, ArmorThatIsPaidIsTakenOffAndItsIdNeverReturns) {
    Player player = Stored();
    Grant(player, GoodsType::ArmorVest, 6, 2);  // Two vests. D has four grades, so 6 is the second of C.
    const cArmor piece = ArmorOf(player, GoodsType::ArmorVest).back();
    EXPECT_EQ(piece.rarity, Rarities::C);
    EXPECT_EQ(piece.grade, 2);
    player.play.playUser->armorPresets[2][4] = piece.id;  // The third set uses this vest.
    // For armor, Pay expects the id of the single piece, not the 6 that Grant took. The second
    // call finds no such piece, and the other vest stays.
    EXPECT_TRUE(Pay(player, GoodsType::ArmorVest, piece.id, 1));
    EXPECT_FALSE(Pay(player, GoodsType::ArmorVest, piece.id, 1));
    EXPECT_EQ(ArmorOf(player, GoodsType::ArmorVest).size(), 1u);
    EXPECT_EQ(player.play.playUser->armorPresets[2][4], -1);
    // The new id must be above that of a piece that is already gone, so it can't be derived from
    // the pieces still held.
    EXPECT_GT(GrantArmor(player, {.type = GoodsType::ArmorCap}).id, piece.id);
}

TEST_F(ServerGoodsTest, AnAnswerShowsWhatWasPaidAndARefusalPaysNothing) {
    Give({.goods = "Currency, FreeGems, 5000"});
    const BigInt gems = AmountOf(GoodsType::Currency, Currency::Gems);
    Ask(Api::Rename, {"Nemo"});  // The first change is free.
    EXPECT_EQ(Refusal(Api::Rename, {"x"}), eErrorCode::FORBIDDEN_NAME);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gems), gems);
    const auto answer = Ask(Api::Rename, {"Dory"});
    // Only free gems are in play here, so diaFree alone can be compared with the total.
    EXPECT_EQ(answer.playCurrency->diaFree, gems - Data().constData->nameChangePrice);
    EXPECT_EQ(answer.playRecordTotal->renameCnt, 2);
}

}  // namespace

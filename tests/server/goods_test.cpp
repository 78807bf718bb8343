#include "tests/server/handler_fixture.h"

namespace {

using namespace cGoods;

class ServerGoods : public HandlerFixture {};

TEST_F(ServerGoods, OfEveryKindAreGrantedHeldAndPaid) {
    const struct {
        int type, id, itself;
    } kinds[] = {{TCurrency, CGold, 0}, {TCurrency, CDia, 0}, {TCurrency, CPudding, 0},
                 {THNCoin, 0, 0},       {TSupply, 0, 0},      {TBlueprint, 0, 0},
                 {TDgTicketPet, 0, 0},  {TPvpTicket, 0, 0},   {TSosTicket, 0, 0},
                 {TBox, 3, 0},          {TEventRaise, 0, 0},  {TEventCurrency, CRoulette, 0},
                 {TPetSpirit, 2, 0},    {TPet, 3, 1},         {TBagWeapon, 5, 1},
                 {TTreasure, 2, 1},     {TSkillActive, 2, 1}, {TSkillPassive, 2, 1}};
    for (const auto [type, id, itself] : kinds) {
        SCOPED_TRACE(type);
        const BigInt before = Holds(type, id);
        Give(type, id, 4);
        Give(type, id, 3);
        Player player = Stored();
        EXPECT_EQ(Owns(player, type, id), itself == 1);
        ASSERT_EQ(Held(player, type, id), before + 7 - itself);
        EXPECT_FALSE(Pay(player, type, id, before + 8 - itself));
        EXPECT_FALSE(Pay(player, type, id, -1));
        EXPECT_TRUE(Pay(player, type, id, before + 7 - itself));
        EXPECT_EQ(Held(player, type, id), 0);
        EXPECT_EQ(Owns(player, type, id), itself == 1);
    }
}

TEST_F(ServerGoods, ThatAreOwnedOnceAreNeverPaid) {
    Player player = Stored();
    for (const int type : {TCosCloth, TCosWeapon, TProfileIcon, TProfileTitle, TGuardian, TAdsRemove}) {
        SCOPED_TRACE(type);
        EXPECT_FALSE(Owns(player, type, 2));
        Grant(player, type, 2, 1);
        Grant(player, type, 2, 1);
        EXPECT_TRUE(Owns(player, type, 2));
        EXPECT_FALSE(Pay(player, type, 2, 1));
    }
    EXPECT_EQ(*player.play.playCostumeOutfit, (std::vector{1, 2}));
}

TEST_F(ServerGoods, GivenGemsGoFirstAndAreCountedAsUsed) {
    Give(TCurrency, CDiaP, 100);
    Player player = Stored();
    const int given = player.play.playCurrency->diaFree;
    ASSERT_TRUE(Pay(player, TCurrency, CDia, given + 30));
    EXPECT_EQ(player.play.playCurrency->diaPaid, 70);
    EXPECT_EQ(player.play.playCurrencyUsed->diaFree, given);
    EXPECT_EQ(player.play.playCurrencyUsed->diaPaid, 30);
}

TEST_F(ServerGoods, ArmourThatIsPaidIsTakenOffAndItsIdNeverReturns) {
    Player player = Stored();
    Grant(player, TArmorVest, 6, 2);
    const cArmor piece = ArmorOf(player, TArmorVest).back();
    EXPECT_EQ(piece.rarity, RC);
    EXPECT_EQ(piece.grade, 2);
    player.play.playUser->armorPresets[2][4] = piece.id;
    EXPECT_TRUE(Pay(player, TArmorVest, piece.id, 1));
    EXPECT_FALSE(Pay(player, TArmorVest, piece.id, 1));
    EXPECT_EQ(ArmorOf(player, TArmorVest).size(), 1u);
    EXPECT_EQ(player.play.playUser->armorPresets[2][4], -1);
    EXPECT_GT(GrantArmor(player, {.type = TArmorCap}).id, piece.id);
}

TEST_F(ServerGoods, AnAnswerShowsWhatWasPaidAndARefusalPaysNothing) {
    Give({.goods = "Currency, Gems, 5000"});
    const BigInt gems = Holds(TCurrency, CDia);
    Ask(Api::Rename, {"Nemo"});
    EXPECT_EQ(Refusal(Api::Rename, {"x"}), eErrorCode::FORBIDDEN_NAME);
    EXPECT_EQ(Holds(TCurrency, CDia), gems);
    const auto answer = Ask(Api::Rename, {"Dory"});
    EXPECT_EQ(answer.playCurrency->diaFree, gems - Data().constData->nameChangePrice);
    EXPECT_EQ(answer.playRecordTotal->renameCnt, 2);
}

}  // namespace

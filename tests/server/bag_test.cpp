/*
 * Checks the requests that change what a player owns: equipping, enhancing, awakening, rerolling
 * and combining weapons, dismantling armor and opening boxes. The tests put goods into the stored
 * player with Give, SetLevels or GivePiece, send a request, and compare the answer or the stored
 * state with amounts worked out by hand. Refusals matter as much as successes, because a refused
 * request must leave the balance as it was. Many amounts are chosen to be one short, or to leave a
 * known rest, so changing a number at the top of a test shifts the expectations further down.
 */
#include <climits>
#include <map>
#include <set>

#include "data/records/answers/armor.h"
#include "data/records/answers/boxes.h"
#include "data/records/answers/char_stats.h"
#include "data/records/answers/player.h"
#include "data/records/answers/treasures.h"
#include "data/records/answers/weapons.h"
#include "data/records/currency.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

constexpr int LastToCombine = 24, FirstToAwaken = 25;  // Ids of weapons.
constexpr int RainbowBox = 301;                        // The player chooses what it gives.

class BagHandlersTest : public HandlerFixture {
protected:
    // Returns a copy, because the row that FindRow points to belongs to the local `player`. A
    // weapon without a row comes back as a default nIdLvInfo.
    nIdLvInfo Weapon(int id) {
        const Player player = Stored();
        const nIdLvInfo* row = FindRow(player.play.playGearWeapon, id);
        return row ? *row : nIdLvInfo();
    }
    // `awakening` is 1 for a weapon that was never awakened, and 4 at most.
    void SetLevels(int id, int level, int awakening) {
        // Writes the row directly, without cost or checks, and adds it if the player doesn't have
        // one yet. Both calls reach the same row.
        Edit([&](Player& player) {
            FindOrAddRow(player.play.playGearWeapon, id).lv = level;
            FindOrAddRow(player.play.playGearWeapon, id).awaken = awakening;
        });
    }
    // Adds a piece of armor and returns its new id, which the requests need to name it.
    int GivePiece(int part, int rarity, bool locked = false) {
        int id = 0;
        Edit([&](Player& player) {
            id = GrantArmor(player, {.type = part, .rarity = rarity, .grade = 1, .lv = 1, .isLock = locked})
                     .id;
        });
        return id;
    }
    // `from` is the level that the client believes the weapon has, and `to` the one it asks for. A
    // test can make them disagree with the stored level.
    static nIdEnhance Enhancement(int id, int from, int to) {
        nIdEnhance request(id, from);
        request.aftLv = to;
        return request;
    }
    // Adds up goods with the same id. The type is ignored, so this suits answers that hold a
    // single type, such as weapons.
    static std::map<int, int> ById(const std::vector<nGoods>& goods) {
        std::map<int, int> counts;
        for (const nGoods& item : goods) counts[item.propertyId] += item.propertyCount.ToInt();
        return counts;
    }
};

TEST_F(BagHandlersTest, OnlyAnOwnedWeaponIsEquipped) {
    // Weapon 2 isn't owned yet, and the other three ids belong to no weapon.
    for (const int id : {2, 0, -1, 999}) EXPECT_EQ(Refusal(Api::EquipWeapon, {id}), UNABLE_GEAR) << id;
    Give(GoodsType::Weapon, 2, 1);
    Ask(Api::EquipWeapon, {2});
    EXPECT_EQ(Stored().play.playUser->weapon, 2);
}

TEST_F(BagHandlersTest, EnhancingCostsEveryStepWhateverTheRequestClaims) {
    // Raising the first weapon to level n costs 10 + n (2 + n): 18, 25 and 34 stones for levels 2 to 4.
    Give(GoodsType::Currency, Currency::GearStone, 76);
    // Levels 2 to 4 cost 18 + 25 + 34 = 77 stones together. With 76 the request fails and spends
    // nothing. Two more make 78, so one is left after the success.
    EXPECT_EQ(Refusal(Api::EnhanceWeapon, Enhancement(1, 1, 4)), NOT_ENOUGH_CURRENCY);
    Give(GoodsType::Currency, Currency::GearStone, 2);
    const auto answer = Ask(Api::EnhanceWeapon, Enhancement(1, 1, 4));
    EXPECT_EQ(answer.playGearWeapon->lv, 4);
    EXPECT_EQ(answer.playCurrency->gearReinStone, 1);

    Give(GoodsType::Currency, Currency::GearStone, 100'000'000);
    // The weapon is at level 4, so the target must be higher than that, and at most 100 for a
    // weapon that was never awakened.
    for (const int to : {4, 3, 101, INT_MAX})
        EXPECT_EQ(Refusal(Api::EnhanceWeapon, Enhancement(1, 4, to)), NOT_MATCHED_COND) << to;
    // A request that begins with a wrong level changes nothing, and the answer has the right one.
    for (const int from : {1, 5})
        EXPECT_EQ(Ask(Api::EnhanceWeapon, Enhancement(1, from, 6)).playGearWeapon->lv, 4);
    // The one stone left over plus the hundred million: neither the refused requests nor those
    // with a wrong starting level cost anything.
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::GearStone), 100'000'001);
    EXPECT_EQ(Refusal(Api::EnhanceWeapon, Enhancement(2, 1, 2)), UNABLE_GEAR);
    EXPECT_EQ(Ask(Api::EnhanceWeapon, Enhancement(1, 4, 100)).playGearWeapon->lv, 100);
}

TEST_F(BagHandlersTest, AwakeningNeedsTheHighestRarityTheBestLevelAndCopies) {
    // Level and copies would be enough here. The refusal comes from the weapon itself, which can
    // be combined but not awakened.
    Give(GoodsType::Weapon, LastToCombine, 20);
    SetLevels(LastToCombine, 100, 1);
    EXPECT_EQ(Refusal(Api::AwakenWeapon, {LastToCombine}), UNABLE_GEAR);

    // The first one is the weapon itself and the other seven are spare copies. Awakening takes
    // three and leaves four, one short of the five for the second time.
    Give(GoodsType::Weapon, FirstToAwaken, 1 + 7);
    SetLevels(FirstToAwaken, 99, 1);
    EXPECT_EQ(Refusal(Api::AwakenWeapon, {FirstToAwaken}), NOT_MATCHED_COND);
    SetLevels(FirstToAwaken, 100, 1);
    // The first awakening costs three copies, the second five. Each raises the highest level by 50.
    const nIdLvInfo awakened = *Ask(Api::AwakenWeapon, {FirstToAwaken}).playGearWeapon;
    EXPECT_EQ(std::tuple(awakened.awaken, awakened.cnt, awakened.lv), std::tuple(2, 4, 100));
    SetLevels(FirstToAwaken, 150, 2);
    EXPECT_EQ(Refusal(Api::AwakenWeapon, {FirstToAwaken}), NOT_ENOUGH_CURRENCY);
    Give(GoodsType::Weapon, FirstToAwaken, 99);
    // At awakening 4 the highest level is 100 + 3 * 50 = 250. Level and copies suffice, so what
    // stops this request is that no further awakening exists.
    SetLevels(FirstToAwaken, 250, 4);
    EXPECT_EQ(Refusal(Api::AwakenWeapon, {FirstToAwaken}), NOT_MATCHED_COND);
}

// Each awakening opens a slot. A request has a bit for each slot to roll. Each open slot that is kept costs
// the price once more, even if the request's `cnt` says that fewer slots are kept.
TEST_F(BagHandlersTest, ARerollChangesOnlyTheOpenSlotsItNamesAndKeptOnesCost) {
    const int price = Data().constData->gearExtraChangeStonePrice;
    Give(GoodsType::Weapon, FirstToAwaken, 1);
    Give(GoodsType::Currency, Currency::Dice, 4 * price);
    // This weapon was never awakened, so even its first slot is closed.
    EXPECT_EQ(Refusal(Api::RerollWeapon, {FirstToAwaken, 1}), NOT_MATCHED_COND);
    SetLevels(FirstToAwaken, 1, 3);
    // Awakening 3 means that two slots are open, with the bits 1 and 2. A mask of 0 names no slot,
    // 4 names the closed third one, and 7 and -1 include it.
    for (const int mask : {0, -1, 4, 7})
        EXPECT_EQ(Refusal(Api::RerollWeapon, {FirstToAwaken, mask}), NOT_MATCHED_COND) << mask;

    // Rolling both open slots keeps none and costs one price, so three of the four remain. The
    // closed slot stays at -1.
    const std::vector<int> first = Ask(Api::RerollWeapon, {FirstToAwaken, 3}).playGearWeapon->extras;
    EXPECT_TRUE(first[0] > 0 && first[1] > 0 && first[2] == -1);
    // The mask 2 rolls the second slot and keeps the first. That costs two prices although `cnt`
    // claims that nothing is kept, so one price is left. The last request needs two again and
    // fails.
    const auto second = Ask(Api::RerollWeapon, {.sid = FirstToAwaken, .slot = 2, .cnt = 0});
    EXPECT_EQ(second.playGearWeapon->extras[0], first[0]);
    EXPECT_EQ(second.playCurrency->changeStone, price);
    EXPECT_EQ(Refusal(Api::RerollWeapon, {FirstToAwaken, 2, 1}), NOT_ENOUGH_CURRENCY);
}

TEST_F(BagHandlersTest, AbilitiesComeByTheOddsOfTheirRarity) {
    constexpr int Rolls = 400;
    Give(GoodsType::Weapon, FirstToAwaken, 1);
    Give(GoodsType::Currency, Currency::Dice, 1'000'000);
    // Awakening 4 opens all three slots, and the mask 7 rolls them together, so each request gives
    // three abilities for a single price.
    SetLevels(FirstToAwaken, 1, 4);
    std::map<int, int> countsByRarity;
    std::set<eEffectType> kinds;
    for (int n = 0; n < Rolls; n++) {
        const auto answer = Ask(Api::RerollWeapon, {FirstToAwaken, 7});
        for (const int id : answer.playGearWeapon->extras) {
            // The ids count from 1 in the order of the table, hence the row at id - 1.
            const dExtraAbility& ability = Data().sysExtra->at(size_t(id - 1));
            countsByRarity[ability.rarity]++;
            kinds.insert(ability.abilityType);
        }
    }
    // `prop` is in millionths. With 1200 rolls the standard deviation of a share is at most about
    // 0.0144, so the tolerance of 0.045 is about three times that.
    for (const dExtraRarity& odds : *Data().sysExtraRarity)
        EXPECT_NEAR(countsByRarity[odds.rarity] / (3. * Rolls), odds.prop / 1e6, 0.045) << odds.rarity;
    // The table has a row for each kind in each rarity.
    EXPECT_EQ(kinds.size(), Data().sysExtra->size() / Rarities::Highest);
}

TEST_F(BagHandlersTest, CopiesAreCombinedIntoTheNextWeaponAndTheWeaponItselfIsKept) {
    Give(GoodsType::Weapon, 1, 14);  // Five copies make one of the next weapon.
    for (const int copies : {0, -5, 7})
        EXPECT_EQ(Refusal(Api::CombineWeapon, {1, copies}), BAD_REQUEST_VALIDATION) << copies;
    // The player owns the first weapon from the start, so all 14 are spare copies, and 15 are one
    // too many.
    EXPECT_EQ(Refusal(Api::CombineWeapon, {1, 15}), NOT_ENOUGH_CURRENCY);
    const auto answer = Ask(Api::CombineWeapon, {1, 10});
    EXPECT_EQ(ById(answer.result), (std::map<int, int>{{2, 2}}));
    EXPECT_EQ(answer.composeCnt, 2);
    EXPECT_EQ(answer.playGearWeapon.size(), 2u);
    // Ten of the 14 copies are used and four remain. Of the two new weapons, one becomes the
    // weapon itself and the other its first copy.
    EXPECT_EQ(std::tuple(Weapon(1).have, Weapon(1).cnt, Weapon(2).have, Weapon(2).cnt),
              std::tuple(true, 4, true, 1));

    // Here three copies make one of the four weapons that can awaken.
    Give(GoodsType::Weapon, LastToCombine, 1 + 3 * 40);
    // The one extra is the weapon itself. The 120 copies make forty weapons, enough draws to
    // expect each of the four kinds at least once.
    const auto drawn = ById(Ask(Api::CombineWeapon, {LastToCombine, 3 * 40}).result);
    // Stops the test if a kind is missing, because `at` below would throw.
    ASSERT_EQ(drawn.size(), 4u);
    EXPECT_EQ(drawn.at(25) + drawn.at(26) + drawn.at(27) + drawn.at(28), 40);
    EXPECT_EQ(Refusal(Api::CombineWeapon, {FirstToAwaken, 5}), UNABLE_GEAR);
}

TEST_F(BagHandlersTest, CombiningAllGoesOnWithWhatItMadeAndSparesTheCopiesThatAwaken) {
    Give(GoodsType::Weapon, FirstToAwaken, 30);
    // The 29 spare copies of this weapon are for awakening, so there is nothing to combine yet.
    EXPECT_EQ(Refusal(Api::CombineAllWeapons, {}), NOT_ENOUGH_CURRENCY);
    // 62 copies of the first weapon make 12 of the second: the weapon itself, and 11 copies that make two of
    // the third.
    Give(GoodsType::Weapon, 1, 62);
    const auto answer = Ask(Api::CombineAllWeapons, {});
    EXPECT_EQ(answer.composeCnt, 12 + 2);
    // Lists what remains of the new weapons. Twelve of the second were made and ten of them used
    // up again, while `composeCnt` counts all fourteen that were made. The two of the third are
    // the weapon itself and one copy, too few to go on.
    EXPECT_EQ(ById(answer.result), (std::map<int, int>{{2, 12 - 10}, {3, 2}}));
    EXPECT_EQ(std::tuple(Weapon(1).cnt, Weapon(2).cnt, Weapon(3).cnt, Weapon(FirstToAwaken).cnt),
              std::tuple(2, 1, 1, 29));
}

TEST_F(BagHandlersTest, APieceIsDismantledOnceAndNotWhileItIsLocked) {
    const int id = GivePiece(GoodsType::ArmorVest, Rarities::S);
    // Puts the piece into a stored set. That alone doesn't protect it from being dismantled by its
    // id, unlike the lock.
    Edit([id](Player& player) { player.play.playUser->armorPresets[3][4] = id; });
    Ask(Api::LockArmor, {id, GoodsType::ArmorVest, true});
    EXPECT_EQ(Refusal(Api::DismantleArmor, {id, GoodsType::ArmorVest}), NOT_MATCHED_COND);
    Ask(Api::LockArmor, {id, GoodsType::ArmorVest, false});
    EXPECT_EQ(Ask(Api::DismantleArmor, {id, GoodsType::ArmorVest}).playSupply->blueprint, 20)
        << "the blueprints for rarity S";
    EXPECT_EQ(Stored().play.playUser->armorPresets[3][4], -1) << "the piece leaves its set";
    EXPECT_EQ(Refusal(Api::DismantleArmor, {id, GoodsType::ArmorVest}), ARMOR_NO_ITEM);
    EXPECT_EQ(Refusal(Api::LockArmor, {id, GoodsType::ArmorVest, true}), ARMOR_NO_ITEM);
}

TEST_F(BagHandlersTest, DismantlingAllSparesOtherRaritiesLockedPiecesAndThoseOfAnySet) {
    // Each of these three pieces has one reason to survive. The first two have a chosen rarity but
    // are locked or part of a set, and the third has a rarity that the request doesn't name.
    const int locked = GivePiece(GoodsType::ArmorCap, Rarities::D, true),
              inASet = GivePiece(GoodsType::ArmorBoot, Rarities::B);
    const int otherRarity = GivePiece(GoodsType::ArmorGlove, Rarities::C);
    for (const auto& [part, rarity] : {std::pair{GoodsType::ArmorCap, Rarities::D},
                                       {GoodsType::ArmorCap, Rarities::B},
                                       {GoodsType::ArmorHelmet, Rarities::SR}})
        GivePiece(part, rarity);
    nSupplyDissolveRequest request{.rarity = 1 + 4 + 64};  // The bits of D, B and SR.
    // The set is known from the request alone. The stored player has no such set, so the server
    // must take the request's sets into account.
    request.armorPreset[5][2] = inASet;
    const auto answer = Ask(Api::DismantleAllArmor, request);
    EXPECT_EQ(answer.playSupply->blueprint, 1 + 4 + 150) << "the blueprints for D, B and SR";
    EXPECT_EQ(answer.playRecordTotal->armorDecompCnt, 3);
    ASSERT_EQ(answer.playArmorCap.size(), 1u);
    EXPECT_EQ(
        std::tuple(answer.playArmorCap[0].id, answer.playArmorBoot.at(0).id, answer.playArmorGlove.at(0).id),
        std::tuple(locked, inASet, otherRarity));
    EXPECT_TRUE(answer.playArmorHelmet.empty());
}

TEST_F(BagHandlersTest, BoxesGiveWhatTheyHoldAndTheGoldOfTheBestStage) {
    // Box 3 holds the gold of two clears, 52 gear stones and 31 skill stones.
    Give(GoodsType::Box, 3, 7);
    // Stage 2-07 is the 57th, so its row has the index 56. An id without a stage counts as the next
    // stage, or as the last one.
    for (const auto& [stage, row] :
         {std::pair{0, 0}, {207, 56}, {999'901, int(Data().sysArea->size()) - 1}}) {
        Edit([stage](Player& player) { player.play.playUser->clearStage = stage; });
        // Each round opens two boxes, and each box holds the gold of two clears, which makes four
        // times the gold of the row. Three rounds use six of the seven boxes.
        const auto goods = Ask(Api::OpenBox, {3, 2}).result;
        ASSERT_EQ(goods.size(), 3u);
        EXPECT_EQ(goods[0].propertyCount, Data().sysArea->at(size_t(row)).gold * 4) << stage;
    }
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::GearStone), 6 * 52);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::SkillStone), 6 * 31);
    // One box is left, and two are asked for.
    EXPECT_EQ(Refusal(Api::OpenBox, {3, 2}), NOT_ENOUGH_CURRENCY);
    Give(GoodsType::Box, RainbowBox, 1);
    // A count must be positive, the id must be that of a box, and a box with a choice can't be
    // opened by this request.
    for (const nIdCnt wrong : {nIdCnt{3, 0}, {3, -1}, {77, 1}, {RainbowBox, 1}})
        EXPECT_EQ(Refusal(Api::OpenBox, wrong), BAD_REQUEST_VALIDATION) << wrong.sid << " " << wrong.cnt;
    for (const dBox& box : *Data().sysBox) EXPECT_FALSE(box.rewards.empty()) << box.id;
}

TEST_F(BagHandlersTest, InvalidNumbersAndOtherPlayersArmorChangeNothing) {
    // Belongs to the account that is signed in before "cheat", so its id is real but not cheat's.
    const int foreignPiece = GivePiece(GoodsType::ArmorCap, Rarities::S);
    SignIn("cheat");
    // Plenty of everything, so that requests aren't refused merely because the player can't pay.
    for (const auto& [type, id] : {std::pair{GoodsType::Weapon, 1},
                                   {GoodsType::Weapon, FirstToAwaken},
                                   {GoodsType::Treasure, 1},
                                   {GoodsType::Box, 1},
                                   {GoodsType::Box, RainbowBox},
                                   {GoodsType::Currency, Currency::GearStone},
                                   {GoodsType::Currency, Currency::Dice},
                                   {GoodsType::Supply, 0}})
        Give(type, id, 100);
    SetLevels(FirstToAwaken, 1, 4);
    // Opens a supply so that there is a piece to choose. `part` is its type, which leaves the id
    // as the wrong value in the first ChooseArmor request below.
    const int part = Ask(Api::OpenSupply, {}).result.front().type;
    // Taken after all preparations, because from here on nothing may change.
    const std::string before = Json::Write(Stored().play);

    EXPECT_EQ(Refusal(Api::DismantleArmor, {foreignPiece, GoodsType::ArmorCap}), ARMOR_NO_ITEM);
    // INT_MAX - 2 is a multiple of five, as the number of copies to combine must be.
    for (const int invalid : {INT_MIN, -5, -1, INT_MAX - 2, INT_MAX}) {
        nIdEnhance treasure(1, 1, 99);  // Its level is 1, and 99 of the 100 are spare copies.
        treasure.tryCount = invalid;
        // Nearly all of these requests combine one invalid number with values that would otherwise
        // fit, so that a missing check on that number shows up.
        const eErrorCode answers[] = {
            Refusal(Api::EnhanceWeapon, Enhancement(1, 1, invalid)),
            Refusal(Api::EnhanceWeapon, Enhancement(invalid, 1, 2)),
            Refusal(Api::AwakenWeapon, {invalid}),
            Refusal(Api::RerollWeapon, {FirstToAwaken, invalid, 0}),
            Refusal(Api::CombineWeapon, {1, invalid}),
            Refusal(Api::CombineWeapon, {invalid, 5}),
            Refusal(Api::LockArmor, {invalid, invalid, true}),
            Refusal(Api::DismantleArmor, {invalid, invalid}),
            Refusal(Api::ChooseArmor, {invalid, part}),
            Refusal(Api::ChooseArmor, {1, invalid}),
            Refusal(Api::OpenBox, {1, invalid}),
            Refusal(Api::OpenBox, {invalid, 1}),
            Refusal(Api::OpenChoiceBox, {.sid = RainbowBox, .cnt = invalid, .cond = 1}),
            Refusal(Api::OpenChoiceBox, {.sid = RainbowBox, .cnt = 1, .cond = invalid}),
            Refusal(Api::EnhanceTreasure, treasure),
            Refusal(Api::SellTreasure, {1, invalid}),
            Refusal(Api::EnhanceByGold, Enhancement(1, 1, invalid)),
            Refusal(Api::EnhanceByPoints, Enhancement(invalid, 1, 2)),
            Refusal(Api::SavePreset, nPreset(invalid, 0, 0, 0, 0)),
            Refusal(Api::SavePreset, nPreset(1, invalid, 0, 0, 0)),
            Refusal(Api::RenamePreset, {invalid, "Bosses"})};
        // Which refusal comes doesn't matter here, as long as there is one.
        for (size_t n = 0; n < std::size(answers); n++)
            EXPECT_NE(answers[n], NONE) << invalid << " in request " << n;
    }
    // Compares everything stored in `play`, so a request that was refused after taking or granting
    // something is noticed too.
    EXPECT_EQ(Json::Write(Stored().play), before);
}

TEST_F(BagHandlersTest, ABoxWithAChoiceGivesOnlyWhatWasChosen) {
    Give(GoodsType::Box, RainbowBox, 400);
    const auto choices = Ask(Api::BoxChoices, {RainbowBox}).items;
    // The choices are numbered from 1, so the last one's id also gives the first number that is
    // out of range, `last.id + 1`.
    const nBoxRew& last = choices.back();
    const BigInt before = AmountOf(last.rewardType, last.rewardId);
    const auto answer = Ask(Api::OpenChoiceBox, {.sid = RainbowBox, .cnt = 300, .cond = last.id});
    EXPECT_EQ(answer.result.size(), 1u);
    EXPECT_EQ(AmountOf(last.rewardType, last.rewardId), before + last.rewardCount * 300);
    // 300 of the 400 boxes are gone, so 101 are one more than the player has. The count is within
    // the limit for one request, which is why the answer is a lack of boxes and not an invalid
    // request.
    EXPECT_EQ(Refusal(Api::OpenChoiceBox, {RainbowBox, 0, 101, last.id}), NOT_ENOUGH_CURRENCY);
    // Up to 300 boxes can be opened at once.
    for (const auto& [count, choice] : {std::pair{0, 1}, {301, 1}, {1, 0}, {1, last.id + 1}})
        EXPECT_EQ(Refusal(Api::OpenChoiceBox, {RainbowBox, 0, count, choice}), BAD_REQUEST_VALIDATION);
    // Box 1 has fixed contents, so there are no choices to list.
    EXPECT_EQ(Refusal(Api::BoxChoices, {1}), BAD_REQUEST_VALIDATION);
}

}  // namespace

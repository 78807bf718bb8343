/*
 * Plays the bag screen like a player would, against a test server, and checks what it shows, what
 * the device holds and what is left after entering the game again. OpenBag gives the player goods
 * and records, enters and opens the screen, and the tests go on with presses on objects named by
 * their paths. RefuseOnce and LoseAnswerOnce prepare the failure of a coming request, so they
 * stand before the press that sends it. ExpectViewFits is called where a view has the state it
 * should be checked in. Run lets time pass for answers and animations.
 */
#include "core/format_string.h"
#include "data/records/currency.h"
#include "data/records/play_records.h"
#include "data/records/server_error.h"
#include "server/player.h"
#include "store/derived/stat_totals.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/supply.h"
#include "store/families/weapons.h"
#include "tests/app/player_fixture.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/screens/router.h"

using namespace DataHandler;

namespace {

// Ids of a weapon and a box.
constexpr int Phoenix = 25, RainbowBox = 301;
constexpr int VestSlot = 4;  // In a saved set. The slots on the screen have another order.
// Codes of views.
constexpr int WeaponsView = 30100, AutoRerollView = 30101, WishesView = 30102, ArmorView = 30200,
              ItemsView = 31000;

// The row has to exist, as the result of the search is used without a check. Tests give the player
// the weapon or box first.
template <class Row>
Row& RowWith(Rows<Row>& rows, int id) {
    return *std::ranges::find(*rows, id, &Row::sid);
}

class BagTest : public PlayerFixture {
protected:
    // The edit can rely on the goods: it may look up the row of a weapon that is named in them.
    // Without a tab the screen stays on the view it opens with.
    void OpenBag(std::string goods, std::function<void(Player&)> edit = {}, const std::string& tab = "") {
        EnterAs({.goods = std::move(goods), .edit = std::move(edit)});
        OpenScreen("Bag");
        if (!tab.empty()) Press(tab);
    }
    static int Code() { return Screens::Find("Bag")->TopViewCode(); }
    // Counts the entries of the list itself, which works for a panel that another view hides.
    static int Cells(const std::string& panel) {
        return World::Find(panel + "/shelf")->Get<SelectableList>()->Count();
    }

    // `awakening` is 1 for a weapon that hasn't awakened yet, and 4 after all three awakenings.
    static std::function<void(Player&)> PhoenixAt(int level, int awakening) {
        // The values are captured by copy, because the function runs after PhoenixAt has returned.
        return [=](Player& player) {
            nIdLvInfo& weapon = RowWith(player.play.playGearWeapon, Phoenix);
            weapon.lv = level;
            weapon.awaken = awakening;
            player.play.playUser->weapon = Phoenix;
        };
    }
    // Gives five pieces, whose ids are their order in the list: 1 an S vest of level 17, 2 an A cap of level
    // 13, 3 a B vest that is worn, 4 a C cap, 5 a D vest.
    static void GiveArmor(Player& player) {
        const auto piece = [](int id, int part, int rarity) {
            // The level follows from the rarity, so each piece has its own: S is 5 and gives 5 * 4
            // - 3 = 17, A gives 13, B 9, C 5 and D 1. A higher rarity is therefore also a better
            // piece here.
            return cArmor{.id = id, .type = part, .rarity = rarity, .grade = 1, .lv = rarity * 4 - 3};
        };
        player.play.playArmorVest = {piece(1, GoodsType::ArmorVest, Rarities::S),
                                     piece(3, GoodsType::ArmorVest, Rarities::B),
                                     piece(5, GoodsType::ArmorVest, Rarities::D)};
        player.play.playArmorCap = {piece(2, GoodsType::ArmorCap, Rarities::A),
                                    piece(4, GoodsType::ArmorCap, Rarities::C)};
        // Only the S vest has extra abilities. The 70 of base defense are looked for later among
        // the totals.
        player.play.playArmorVest->front().extras = {
            {eEffectType::GoldDropRate, 60'000}, {eEffectType::AtkBuff, 45'000}, {eEffectType::DefBase, 70}};
        player.play.playUser->armorPresets[0][VestSlot] = 3;
    }
};

// The player wears weapon 1 at level 90 and owns the rarer weapon 10 without any enhancement. The
// badge must point to the rarer one all the same. Cells count from 0, so weapon 10 is in cell9.
TEST_F(BagTest, BadgesLeadToTheRarestWeaponWhateverItsLevel) {
    OpenBag("Weapon, 10, 1; Currency, GearStone, 9999",
            [](Player& player) { RowWith(player.play.playGearWeapon, 1).lv = 90; });
    EXPECT_EQ(Says("weapons/detail/nameText"), "Stick");
    EXPECT_TRUE(Seen("tabWeapons/badge") && Seen("weapons/shelf/content/cell9/sign"));
    // This is weapon 11, which the player doesn't own. It can be looked at but not equipped.
    Press("weapons/shelf/content/cell10");
    EXPECT_EQ(Says("weapons/detail/levelText"), "Lv.0 / 100");
    Press("equip");
    EXPECT_EQ(Toast(), "You don't have this weapon yet.");

    Press("weapons/shelf/content/cell9");
    ExpectViewFits("bag_better_weapon");
    // The server refuses the first attempt, so the old weapon must still be equipped on the
    // device. Back closes the message, and the same button then works.
    RefuseOnce("gear/weapon", eErrorCode::UNABLE_GEAR);
    Press("equip");
    EXPECT_EQ(GetEquippedWeapon(), 1);
    Back();
    Press("equip");
    // The totals must hold the value of the new weapon alone, without a rest of the old one.
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::WeaponEquip, eEffectType::DmgFinal),
              GetWeapon(10)->atkValue);
    EXPECT_FALSE(Seen("tabWeapons/badge") || Seen("weapons/shelf/content/cell9/sign"));
    ExpectViewFits("bag_weapons");
    // The change must also be there after coming back, not just on this screen.
    ComeBack();
    EXPECT_EQ(GetEquippedWeapon(), 10);
}

// The four levels cost 18 + 25 + 34 + 45 = 122 of the 130 stones. The 8 that are left don't pay
// for another level, so holding the button longer than needed ends at level 5.
TEST_F(BagTest, AHeldEnhancementEndsWithTheStonesAndARefusedOneCostsNothing) {
    OpenBag("Currency, GearStone, 130");  // Levels 2 to 5 cost 18, 25, 34 and 45.
    RefuseOnce("gear/enhance/weapon", eErrorCode::NOT_ENOUGH_CURRENCY);
    Do("hold detail/buttons/enhance 0.55");
    // This leaves time for the refusal to arrive. The device raises the level before the server
    // answers, and has to take back both the level and the stones.
    Run(0.3);
    EXPECT_EQ(std::pair(GetWeapon(1)->level, Goods->gearReinStone), std::pair(1, 130));
    Back();

    Press("detail/buttons/enhance");
    EXPECT_EQ(GetWeapon(1)->level, 2);
    Do("hold detail/buttons/enhance 2");
    Run(0.3);
    EXPECT_EQ(Says("weapons/detail/levelText"), "Lv.5 / 100");
    EnterAgain();
    EXPECT_EQ(std::pair(GetWeapon(1)->level, Goods->gearReinStone), std::pair(5, 8));
}

// The device runs ahead of the server while the button is held. What was never confirmed must
// vanish on the next start, even though a local save contains it.
TEST_F(BagTest, ClosingTheGameDuringAnEnhancementCostsAndGivesNothing) {
    OpenBag("Currency, GearStone, 100000");
    Do("press 1 detail/buttons/enhance");  // The finger stays on the button.
    Run(0.8);
    SaveService::StartSave();  // The save contains levels that the server hasn't confirmed.
    Run(0.4);
    // If no level had been gained by now, the check at the end would prove nothing.
    ASSERT_GT(GetWeapon(1)->level, 5);
    EnterAgain();
    EXPECT_EQ(std::pair(GetWeapon(1)->level, Goods->gearReinStone), std::pair(1, 100'000));
}

// The counts are spare copies: weapon 1 has 17 and weapon 5 has 25. Both ways of combining are
// used one after the other, and the second starts from what the first leaves.
TEST_F(BagTest, WeaponsAreCombinedByACountOrAllAtOnce) {
    // Five copies make one of the next weapon. The first copy of a weapon isn't counted.
    OpenBag("Weapon, 1, 17; Weapon, 5, 26");
    Press("combine");
    ExpectViewFits("bag_combine", [this] { Back(), Press("combine"); });
    // The popup starts at 1, and 17 spare copies allow 17 / 5 = 3. The fourth press must not go
    // beyond that, so that one step down shows 2 weapons for 10 copies.
    for (int n = 0; n < 4; ++n) Press("itemUsePopup/count/buttons/more");  // The copies are enough for 3.
    Press("itemUsePopup/count/buttons/fewer");
    EXPECT_EQ(Says("tiles/used/countText") + " > " + Says("tiles/result/countText"), "10 > 2");
    Press("itemUsePopup/yes");
    EXPECT_TRUE(Seen("goodsPopup"));
    Back();
    // Of the two new weapons the first makes weapon 2 owned, and only the other counts as spare.
    EXPECT_EQ(std::tuple(GetWeapon(1)->count, GetWeapon(2)->have, GetWeapon(2)->count),
              std::tuple(7, true, 1));
    EXPECT_TRUE(weapons.marks.Has(2));

    Press("combineAll");
    Press("questionPopup/yes");
    Back();
    // The 7 copies left of weapon 1 give one more and leave 2. The 25 of weapon 5 give five of
    // weapon 6, of which four are spare.
    EXPECT_EQ(std::tuple(GetWeapon(1)->count, GetWeapon(5)->count, GetWeapon(6)->count), std::tuple(2, 0, 4));
    EXPECT_EQ(PlayerTotalRecord->composeWeaponCnt, 2 + 1 + 5);
    EXPECT_FALSE(Seen("combineAll/badge"));
    // Leaving the tab is what clears the marks of new weapons.
    Press("tabItems");
    EXPECT_FALSE(weapons.marks.HasAny());
}

TEST_F(BagTest, TheBestWeaponThatCanBeCombinedGivesOneOfTheRarest) {
    // Three spare copies of this weapon make a random one of the highest rarity.
    OpenBag("Weapon, 24, 4", [](Player& player) { player.play.playUser->weapon = 24; });
    Press("weapons/shelf/content/cell23");
    Press("combine");
    ExpectViewFits("bag_combine_at_random", [this] { Back(), Press("combine"); });
    Press("itemUsePopup/yes");
    // The result is random, so the test counts the weapons owned of that rarity instead of asking
    // for one. The array starts with rarity 1 at index 0.
    EXPECT_EQ(weapons.ownedByRarity[Rarities::SR - 1], 1);
    EXPECT_EQ(GetWeapon(24)->count, 0);
}

// Starts one level below the limit of 100, with 8 spare copies, and goes through each reason why
// the ability or the awakening is still locked, until both work.
TEST_F(BagTest, AwakeningNeedsTheHighestLevelAndUnlocksAnAbility) {
    OpenBag("Weapon, 25, 9; Currency, GearStone, 99999; Currency, Dice, 25", PhoenixAt(99, 1));
    EXPECT_FALSE(IsWeaponComposable()) << "the copies awaken this weapon and can't be combined";
    EXPECT_TRUE(Seen("weapons/shelf/content/cell24/select"));
    Press("tabAbilities");
    EXPECT_EQ(Toast(), "Unlocks when the weapon awakens.");
    Press("awaken");
    EXPECT_EQ(Toast(), "Enhance it to level 100 first.");
    EXPECT_TRUE(Seen("detail/gauge/arrow")) << "the copies suffice, whatever the level";
    // Holding for a second would go on past one level if the limit didn't stop it. The text below
    // still says 100, and the limit is 150 after the awakening.
    Do("hold detail/buttons/enhance 1");
    Press("awaken");
    ExpectViewFits("bag_awaken", [this] { Back(), Press("awaken"); });
    Press("materialsPopup/yes");
    EXPECT_EQ(Says("weapons/detail/levelText"), "Lv.100 / 150");
    EXPECT_EQ(GetWeapon(Phoenix)->count, 8 - 3);  // The first awakening costs 3 spare copies.
    ExpectViewFits("bag_awakened");

    Press("tabAbilities");
    Press("rerollButton");
    // The ability is random, so its type and value are looked up from the id that the weapon got,
    // and the totals must contain exactly that.
    const dExtraAbility* ability = GetExtraAbility(GetWeapon(Phoenix)->extraEffects[0]);
    ASSERT_TRUE(ability);
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::WeaponExtra, ability->abilityType),
              ability->abilityValue);
    EXPECT_EQ(std::pair(Goods->changeStone, PlayerTotalRecord->changeAbility),
              std::pair(25 - 10, 1));  // A reroll costs 10 dice.
    ExpectViewFits("bag_abilities");
    Press("auto");
    ExpectViewFits("bag_wishes");
    // This closes the view of wishes and returns to the abilities, not to the weapon's details.
    Back();
    EXPECT_TRUE(Seen("rerollButton"));
}

// Starts the automatic reroll three times and ends it by Back, by another tab and by closing the
// screen. Each time the dice must stop falling.
TEST_F(BagTest, AnAutomaticRerollKeepsToItsWeaponAndEndsWhenItsViewCloses) {
    OpenBag("Weapon, 25, 1; Weapon, 26, 1; Currency, Dice, 9000", [](Player& player) {
        PhoenixAt(1, 4)(player);
        RowWith(player.play.playGearWeapon, Phoenix).extras = {1, 2, 3};
    });
    // Needs a selected weapon with abilities. A failed ASSERT only leaves this function, and the
    // test goes on after it.
    const auto start = [this] {
        Press("tabAbilities");
        Press("auto");
        Press("tabRarest");
        EXPECT_EQ(Code(), WishesView);
        Press("startButton");
        ASSERT_EQ(Code(), AutoRerollView);
    };
    // A reroll that is already under way may still take its dice during the first 0.3 seconds.
    // After that the number must hold for 2 seconds.
    const auto expectEnded = [] {
        Run(0.3);
        const int dice = Goods->changeStone;
        Run(2);
        EXPECT_EQ(Goods->changeStone, dice);
    };
    Press("tabAbilities");
    Press("abilities/content/cell1");  // Keeps the second ability, which doubles the price of 10 dice.
    start();
    // Choosing another weapon during the reroll has no effect, so the name is still the old one
    // and the dice go on being spent for it.
    Press("weapons/shelf/content/cell25");
    EXPECT_EQ(Says("weapons/detail/nameText"), "Phoenix Blade");
    Run(1);
    Back();
    EXPECT_EQ(Code(), WeaponsView);
    expectEnded();
    EXPECT_GE(PlayerTotalRecord->changeAbility, 3);
    // With one ability kept, a reroll costs 2 * 10 dice. The number of rerolls depends on timing,
    // so the price is checked against the count of the record.
    EXPECT_EQ(Goods->changeStone, 9000 - 20 * PlayerTotalRecord->changeAbility);
    // The second ability, which was kept, is still the one with id 2 after all the rerolls.
    EXPECT_EQ(GetWeapon(Phoenix)->extraEffects[1], 2);
    EXPECT_EQ(Says("rerollButton/price/label"), "20");
    // Goes to the other weapon and back. The price falls to 10, as nothing is kept any more.
    Press("weapons/shelf/content/cell25");
    Press("weapons/shelf/content/cell24");
    Press("tabAbilities");
    EXPECT_EQ(Says("rerollButton/price/label"), "10")
        << "the choice of abilities to keep ends with another weapon";

    start();
    Press("tabItems");
    expectEnded();
    Press("tabWeapons");
    start();
    Press("Bag/head/closeButton");
    expectEnded();
    // The last reroll may have been cut off by closing. The server and the device must still agree
    // on its result.
    Player stored = Stored();
    EXPECT_EQ(RowWith(stored.play.playGearWeapon, Phoenix).extras, GetWeapon(Phoenix)->extraEffects);
}

TEST_F(BagTest, OpensAtTheEquippedWeaponHoweverFarTheBestOneIs) {
    // Weapon 28 is far down the list, while the equipped one is in the first cell. That cell must
    // be visible and selected when the bag opens.
    OpenBag("Weapon, 28, 1", [](Player& player) {
        player.play.playRecordTotal->missionLv = 999;  // Ends the guide, which would scroll the list.
    });
    EXPECT_TRUE(Seen("weapons/shelf/content/cell0/select"));
}

// Works on two sets. The first ends with the D vest, which is put on by hand, and the second,
// empty at first, gets the best pieces.
TEST_F(BagTest, ArmorIsWornAndTakenOffAndEachSetKeepsItsOwn) {
    OpenBag("", GiveArmor, "tabArmor");
    const auto health = [] { return StatTotals::Instance.Value(StatSource::ArmorBase, eEffectType::HpBase); };
    EXPECT_TRUE(Seen("armor/totals")) << "no piece is selected yet";
    // Piece 1 is in cell0, so a cell's number is one less than the id. The worn B vest is
    // displayed beside it for comparison.
    Press("armor/shelf/content/cell0");
    EXPECT_TRUE(Seen("armor/piece/before") && Seen("armor/piece/picture/sign"));
    ExpectViewFits("bag_armor");
    TapTwice("Bag/sheet/armor/piece/buttons/wear");  // The second tap must not take it off again.
    Run(0.35);
    EXPECT_FALSE(Seen("armor/piece/before"));
    EXPECT_EQ(health(), GetArmorHp(GoodsType::ArmorVest, 17));
    Press("takeOff");
    EXPECT_EQ(health(), 0);
    // This is piece 5, the D vest. It must still be in the first set at the end.
    Press("armor/shelf/content/cell4");
    Press("wear");

    PlayData->selectedPreset = 2;  // The third loadout. The choice of a single set deselects it.
    Press("sets/nextButton");
    // The second set has no armor yet, so the health from armor drops to 0 at once.
    EXPECT_EQ(std::pair(health(), PlayData->selectedPreset), std::pair(int64_t{0}, -1));
    Press("wearBest");
    EXPECT_EQ(health(), GetArmorHp(GoodsType::ArmorVest, 17) + GetArmorHp(GoodsType::ArmorCap, 13));
    ExpectViewFits("bag_armor_totals");
    // Exactly one label may show the number, so a value that is missing or shown twice fails.
    const auto isShown = [](int64_t value) {
        return std::ranges::count(World::Find("armor/totals")->GetAll<Label>(false),
                                  "+" + FormatString::TextInt(value), &Label::Text) == 1;
    };
    EXPECT_TRUE(isShown(GetArmorDef(GoodsType::ArmorVest, 17) + GetArmorDef(GoodsType::ArmorCap, 13)));
    EXPECT_TRUE(isShown(70)) << "the defense from an extra ability";
    Back();
    EXPECT_EQ(Toast(), "Saved!");
    ComeBack();
    EXPECT_EQ(PlayData->useArmorPreset, 1);
    // A set has six slots, and -1 is an empty one. The cap is in slot 0 and the vest in slot 4,
    // where VestSlot points.
    EXPECT_EQ(PlayData->armorPresets[0], (std::array{-1, -1, -1, -1, 5, -1}));
    EXPECT_EQ(PlayData->armorPresets[1], (std::array{2, -1, -1, -1, 1, -1}));
}

// Cap 2 wins with level 3 over level 2, although the other has two abilities. The vests all have
// level 5: vest 3 drops out without an ability, and of 4 and 5, which are equal, the earlier is
// taken, even though 5 is being worn.
TEST_F(BagTest, TheBestArmorHasTheHighestLevelThenTheMostAbilitiesAndThenCameFirst) {
    const auto piece = [](int id, int part, int level, size_t abilities) {
        // Rarity and grade are the same for all pieces, so they can't decide the order.
        return cArmor{.id = id,
                      .type = part,
                      .rarity = 1,
                      .grade = 1,
                      .lv = level,
                      .extras = std::vector(abilities, dAbility{eEffectType::AtkBuff, 450'000})};
    };
    const auto giveArmor = [&](Player& player) {
        player.play.playArmorCap = {piece(1, GoodsType::ArmorCap, 2, 2), piece(2, GoodsType::ArmorCap, 3, 0)};
        player.play.playArmorVest = {piece(3, GoodsType::ArmorVest, 5, 0),
                                     piece(4, GoodsType::ArmorVest, 5, 1),
                                     piece(5, GoodsType::ArmorVest, 5, 1)};
        player.play.playUser->armorPresets[0][VestSlot] = 5;
    };
    OpenBag("", giveArmor, "tabArmor");
    Press("wearBest");
    EXPECT_EQ(PlayData->armorPresets[0], (std::array{2, -1, -1, -1, 4, -1}));
}

TEST_F(BagTest, NewArmorKeepsItsBadgeUntilThePlayerLeavesItsTab) {
    OpenBag("");
    // The piece arrives while the bag is open on another tab, so the badge has to appear without
    // opening the screen again.
    AddArmor({.id = 1, .type = GoodsType::ArmorCap, .rarity = 1, .grade = 1, .lv = 1});
    Press("tabArmor");
    EXPECT_TRUE(Seen("tabArmor/badge") && Seen("armor/shelf/content/cell0/sign"));
    // Looking at the tab isn't enough to clear the badge. It goes when the tab is left.
    Press("tabWeapons");
    EXPECT_FALSE(Seen("tabArmor/badge"));
}

// Nothing is compared by value here. High levels and counts fill the texts of all three tabs, and
// each view is checked for whether it still fits.
TEST_F(BagTest, TheLargestNumbersFit) {
    OpenBag(
        "Weapon, 25, 1; Weapon, 28, 1; Weapon, 21, 2500; ArmorVest, 28, 1; ArmorVest, 1, 1; Box, "
        "28, 99999",
        [](Player& player) {
            PhoenixAt(249, 4)(player);
            player.play.playUser->armorPresets[0][VestSlot] = 1;  // The vest of level 28.
        });
    ExpectViewFits("bag_large_weapon");
    Press("tabArmor");
    Press("armor/shelf/content/cell1");
    ExpectViewFits("bag_large_armor");
    Press("tabItems");
    Press("items/shelf/content/cell0");
    ExpectViewFits("bag_large_items");
}

// The player has two caps, three vests and no gloves, so the number of cells tells which filter is
// on. The order of the jumps matters: the jump to the items leaves the filter of the one before,
// and the next has to replace it.
TEST_F(BagTest, ASlotOrItsJumpShowsOneKindOfArmorAndTheHeroShowsAll) {
    OpenBag("", GiveArmor);
    // The view of items hides the list of armor, which keeps its two caps.
    for (const auto& [jump, code, cells] : {std::tuple{eMoveType::ArmorCap, ArmorView, 2},
                                            {eMoveType::BagConsume, ItemsView, 2},
                                            {eMoveType::Armor, ArmorView, 5},
                                            {eMoveType::ArmorGlove, ArmorView, 0}}) {
        Router::JumpOrExplain(jump);
        Run(0.3);
        EXPECT_EQ(std::pair(Code(), Cells("armor")), std::pair(code, cells)) << int(jump);
    }
    ExpectViewFits("bag_no_gloves");
    // The worn vest is selected along with the filter, which is why it can be taken off right
    // away.
    Press("slots/slot3");  // The vest.
    EXPECT_EQ(Cells("armor"), 3);
    EXPECT_TRUE(Seen("takeOff"));
    Press("heroButton");
    EXPECT_EQ(Cells("armor"), 5);
    EXPECT_TRUE(Seen("armor/totals"));
}

// Piece 3 is both locked at first and worn in a set. The lock stops the button without a question,
// and after unlocking the question names the set.
TEST_F(BagTest, APieceIsDismantledAfterAQuestionUnlessItIsLocked) {
    OpenBag("", GiveArmor, "tabArmor");
    Press("armor/shelf/content/cell2");  // The B vest, which gives 4 blueprints.
    Press("lockButton");
    Press("dismantle");
    EXPECT_FALSE(Seen("itemUsePopup"));
    Press("lockButton");
    Press("dismantle");
    EXPECT_EQ(Says("itemUsePopup/message"), "One of your sets uses this armor. Dismantle it anyway?");
    ExpectViewFits("bag_dismantle", [this] { Back(), Press("dismantle"); });
    Press("itemUsePopup/yes");
    Back();
    // The piece is gone from the list and from the set, so the health it gave is gone too.
    EXPECT_EQ(std::tuple(PlaySupply->blueprint, PlayerTotalRecord->armorDecompCnt, Cells("armor")),
              std::tuple(4, 1, 4));
    EXPECT_EQ(StatTotals::Instance.Value(StatSource::ArmorBase, eEffectType::HpBase), 0);
    EXPECT_FALSE(Seen("dismantle")) << "a second tap must find no other piece";

    // A piece that the server no longer knows disappears from the bag and the set. The choice of another set
    // must not bring it back.
    Press("wearBest");
    // The device isn't told of this and still shows the S vest in cell0. The request to lock it is
    // the first to name the missing piece, and the answer has to clean up the list and the set.
    client.Server().EditPlayers(
        [](Player& player) { player.play.playArmorVest->erase(player.play.playArmorVest->begin()); });
    Press("armor/shelf/content/cell0");
    Press("lockButton");
    Press("sets/nextButton");
    // Of the four pieces that were left, three remain, and the slot of the vest in the first set
    // is empty.
    EXPECT_EQ(std::pair(Cells("armor"), PlayData->armorPresets[0][VestSlot]), std::pair(3, -1));
}

// The B vest is worn and therefore left out. The choice of rarities survives both a cancelled
// popup and opening it again.
TEST_F(BagTest, DismantlingAllRemembersItsRarities) {
    OpenBag("", GiveArmor, "tabArmor");
    Press("dismantleAll");
    EXPECT_EQ(Says("rarityCheckPopup/tile/countText"),
              "31");  // The pieces that aren't worn give 20, 8, 2 and 1.
    ExpectViewFits("bag_dismantle_all", [this] { Back(), Press("dismantleAll"); });
    Press("rarity4");  // Deselects A, and then S.
    Press("rarity5");
    // The popup is closed without dismantling. When it opens again, A and S must still be
    // deselected, or pieces 1 and 2 would be lost.
    Press("rarityCheckPopup/no");
    Press("dismantleAll");
    Press("rarityCheckPopup/yes");
    Back();
    EXPECT_EQ(GetArmorIds(GoodsType::Armor), (std::vector{1, 2, 3}));
    ComeBack();
    EXPECT_EQ(GetArmorIds(GoodsType::Armor), (std::vector{1, 2, 3}));
    // Only the C cap and the D vest were dismantled, for 2 + 1 blueprints.
    EXPECT_EQ(std::pair(PlaySupply->blueprint, PlayerTotalRecord->armorDecompCnt), std::pair(3, 2));
}

// The boxes are added on the device alone, so the request to open them has to work although the
// server hasn't heard of them.
TEST_F(BagTest, BoxesThatOnlyTheDeviceKnowsAreOpenedOnceEvenWhenTheAnswerGetsLost) {
    OpenBag("", {}, "tabItems");
    ExpectViewFits("bag_no_items");
    AddBox(9, 12);
    Run(1.1);
    ExpectViewFits("bag_items");
    Press("items/shelf/content/cell" + std::to_string(Cells("items") - 1));
    EXPECT_EQ(Says("items/detail/count/buttons/count/label"), "12");
    // The popup offers all 12 at first, and one less makes 11. This number is kept through the
    // refusal below and used by the second attempt.
    Press("count/buttons/fewer");
    RefuseOnce("box/open", eErrorCode::NOT_ENOUGH_CURRENCY);
    Press("use");
    Back();
    EXPECT_EQ(GetBoxCount(9), 12);

    // The server opens the boxes, but the device doesn't learn of it and has to ask again. That
    // second request must not open another 11 boxes.
    LoseAnswerOnce("box/open");
    Press("use");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 20));
    EnterAgain();
    // Each box has 88 gear stones and 49 skill stones.
    EXPECT_EQ(std::tuple(GetBoxCount(9), Goods->gearReinStone, Goods->skillReinStone),
              std::tuple(1, 11 * 88, 11 * 49));
}

TEST_F(BagTest, BoxesWithAChoiceWaitForItAndAtMost300AreOpenedAtOnce) {
    OpenBag("Box, 301, 1000", {}, "tabItems");
    // The player may own tickets already, so only the difference counts.
    const BigInt before = GetGoodsCount(GoodsType::Currency, Currency::PetTicket);
    Press("items/shelf/content/cell0");
    Press("use");
    EXPECT_EQ(Toast(), "Pick a reward first.");
    Press("rewards/content/cell2");  // 5 pet tickets.
    // The player has 1000 boxes, but the count stops at 300, which leaves 700 and gives 300 * 5 =
    // 1500 tickets.
    Press("count/buttons/most");
    ExpectViewFits("bag_choice");
    Press("use");
    EXPECT_EQ(GetBoxCount(RainbowBox), 700);
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::PetTicket), before + 300 * 5);
    // The server's own record must have the same number as the device.
    Player stored = Stored();
    EXPECT_EQ(RowWith(stored.play.playBox, RainbowBox).cnt, 700);
}

}  // namespace

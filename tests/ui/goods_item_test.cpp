/*
 * Checks how goods of different kinds are drawn, from the bare look (frame, rarity and stars) up
 * to the items that add a name, a burst or a daily claim. SetUp stores a few records with known
 * rarities and grades, and the tables of cases refer to them by type and id. Ids without a record
 * are used on purpose, to reach the neutral fallback. Most tests send several goods through one
 * item in turn, so anything left over from the previous goods shows up as a failure. TearDown
 * empties the same stores, because they are shared by all tests.
 */
#include "ui/goods/goods_item.h"

#include "data/records/currency.h"
#include "engine/draw/particles.h"
#include "store/families/armor.h"
#include "store/families/goods.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "store/families/weapons.h"
#include "tests/ui/ui_fixture.h"
#include "ui/goods/goods_attend_item.h"
#include "ui/goods/goods_item_name.h"
#include "ui/goods/goods_look.h"
#include "ui/goods/revealed_goods_item.h"

namespace {

class GoodsItemTest : public UiFixture {
protected:
    void SetUp() override {
        UiFixture::SetUp();
        // The key of a row must equal its id, since the cases below look goods up by that number.
        DataHandler::weapons.rows[9] = {.id = 9, .rarity = 3, .grade = 2};
        DataHandler::AddArmor({.id = 4, .type = GoodsType::ArmorBoot, .rarity = 6, .grade = 4});
        DataHandler::pets.rows[5] = {.id = 5, .rarity = 4};
        DataHandler::skills.activeRows[7] = {.id = 7, .rarity = 5};
        DataHandler::inventory.boxRows[1] = {.id = 1, .rarity = 5, .grade = 2};
        // This box has no rarity, so it must get the neutral frame 9 although its record exists.
        DataHandler::inventory.boxRows[2] = {.id = 2};
    }
    void TearDown() override {
        DataHandler::weapons = {};
        DataHandler::armors = {};
        DataHandler::pets = {};
        DataHandler::skills = {};
        DataHandler::inventory = {};
        UiFixture::TearDown();
    }
    static std::string Text(const GoodsItem& item, std::string_view part) {
        return item.object->Child(part)->Get<Label>()->Text();
    }
};

TEST_F(GoodsItemTest, EveryKindHasItsFrame) {
    // Grades come back as stars: weapon 9 has rarity 3 and grade 2, which gives frame 3 and two
    // stars. Skill 7 has rarity 5, so its frame is 100 + 5 = 105. Where no record is found, as for
    // weapon 99, the frame is 9 with neither rarity nor stars.
    const struct {
        int type, id;  // The weapon 0 is any weapon of the highest rarity.
        int frame;  // The rarity, or 100 more for skills; 9 is neutral, 10 is for outfits and weapon skins.
        int rarity, stars;
    } cases[] = {
        {GoodsType::AdsRemove, 0, 9, 0, 0},    {GoodsType::Currency, Currency::Gold, 9, 0, 0},
        {GoodsType::Exp, 0, 9, 0, 0},          {GoodsType::NightCoin, 0, 9, 0, 0},
        {GoodsType::Weapon, 9, 3, 3, 2},       {GoodsType::Weapon, 0, 7, 7, 0},
        {GoodsType::Weapon, 99, 9, 0, 0},                                           // No such weapon.
        {GoodsType::ArmorBoot, 4, 6, 6, 4},    {GoodsType::ArmorBoot, 5, 9, 0, 0},  // Not owned.
        {GoodsType::Supply, 0, 9, 0, 0},       {GoodsType::Treasure, 3, 9, 0, 0},
        {GoodsType::Pet, 5, 4, 4, 0},          {GoodsType::Pet, 6, 9, 0, 0},
        {GoodsType::PetSpirit, 5, 9, 0, 0},    {GoodsType::ActiveSkill, 7, 105, 5, 0},
        {GoodsType::PassiveSkill, 7, 9, 0, 0}, {GoodsType::GoldVaultTicket, 0, 9, 0, 0},
        {GoodsType::Outfit, 1, 10, 0, 0},      {GoodsType::WeaponSkin, 1, 10, 0, 0},
        {GoodsType::Box, 1, 5, 5, 2},          {GoodsType::Box, 2, 9, 0, 0},
        {GoodsType::Box, 3, 9, 0, 0},          {GoodsType::Title, 1, 9, 0, 0},
    };
    for (const auto& testCase : cases) {
        // Three checks share one case, so the trace adds the type and id to whichever of them
        // fails.
        SCOPED_TRACE(testing::Message() << testCase.type << " " << testCase.id);
        const GoodsLook look = GoodsLook::Of(testCase.type, testCase.id);
        EXPECT_EQ(look.frame, testCase.frame);
        EXPECT_EQ(look.rarity, testCase.rarity);
        EXPECT_EQ(look.stars, testCase.stars);
    }
    // Where a rarity is given, spirits show its frame. The id -1 stands for any spirit and has no frame.
    EXPECT_EQ(GoodsLook::Of(GoodsType::PetSpirit, 5, {.rarity = 4}).frame, 4);
    // Without a given rarity, spirit 5 had the neutral frame 9 in the table above. Frame 0 differs
    // from that and means no frame at all.
    EXPECT_EQ(GoodsLook::Of(GoodsType::PetSpirit, -1, {}).frame, 0);
}

TEST_F(GoodsItemTest, CountsAreWrittenByKind) {
    auto& item = Make<GoodsItem>("GoodsItem");
    // Gold and experience are shortened from a thousand on, other amounts from ten million on.
    const struct {
        // Shortened amounts keep one decimal: 1,234,567 gold is 1.2 million and reads "1.2B", and
        // 12,345 experience reads "12.3A". The same 1,234,567 is written in full for gems, as it
        // is below ten million. A count of -1 leaves the text empty, and so does a kind that has
        // no amount, such as AdsRemove.
        int type, id;
        BigInt count;
        const char* text;
    } cases[] = {{GoodsType::Currency, Currency::BoughtGems, 1234567, "1,234,567"},
                 {GoodsType::Currency, Currency::Gold, 1234567, "1.2B"},  // A means thousands, B millions.
                 {GoodsType::Currency, Currency::PetTicket, 1500, "1,500"},
                 {GoodsType::Currency, Currency::PetTicket, 12345678, "12.3B"},
                 {GoodsType::Exp, 0, 12345, "12.3A"},
                 {GoodsType::Weapon, 9, 12345, "12,345"},
                 {GoodsType::Weapon, 9, 1, "1"},
                 {GoodsType::Weapon, 9, -1, ""},
                 {GoodsType::AdsRemove, 0, 1, ""},
                 {GoodsType::ActiveSkill, 7, 3, "3"}};
    for (const auto& testCase : cases) {
        item.SetGoods(testCase.type, testCase.id, testCase.count);
        EXPECT_EQ(Text(item, "countText"), testCase.text) << testCase.type << " " << testCase.id;
    }
    // The same skill and count gave "3" in the last case, so the empty text comes from the flag
    // alone. The goods are set again after the flag changes, and the check relies on that order.
    item.SetShowsAwakening(true);
    item.SetGoods(GoodsType::ActiveSkill, 7, 3);
    EXPECT_EQ(Text(item, "countText"), "");
}

TEST_F(GoodsItemTest, AnItemCanShowOtherGoodsLater) {
    auto& item = Make<GoodsItem>("GoodsItem");
    // Counts the stars that are switched on themselves, whether or not their parents are active.
    const auto stars = [&] {
        int shown = 0;
        for (int i = 0; i < 4; ++i) shown += item.object->Find("stars")->Child(i)->IsActiveSelf();
        return shown;
    };
    item.SetGoods(GoodsType::Weapon, 9, 5);
    // The corner text doesn't belong to the goods: it must outlast SetGoods, and only SetEmpty
    // below clears it.
    item.SetCornerText("Lv.3");
    EXPECT_EQ(stars(), 2);
    item.SetGoods(GoodsType::Treasure, 1, 1);
    EXPECT_EQ(stars(), 0);
    EXPECT_EQ(Text(item, "corner"), "Lv.3");
    // Rarity and stars are passed in directly here, so the item needs no record; SetUp added only
    // armor 4, not armor 0.
    item.SetGoodsRarity(GoodsType::ArmorBoot, 0, 7, 3);
    EXPECT_EQ(stars(), 3);
    item.SetEmpty();
    EXPECT_FALSE(item.object->Find("icon")->Get<Image>()->GetSprite());
    EXPECT_EQ(stars(), 0);
    EXPECT_EQ(Text(item, "corner"), "");
}

TEST_F(GoodsItemTest, ShowsTheNameOrTheAwakeningLevels) {
    auto& item = Make<GoodsItemName>("GoodsItemName");
    // The stored level already includes the awakening that is shown. With level 3 and a count of
    // 1, the text starts at 3 - 1 = 2 and ends at 3.
    DataHandler::skills.actives[7].awakenLevel = 3;
    item.SetGoods(GoodsType::ActiveSkill, 7, 1);
    EXPECT_EQ(Text(item, "nameText"), "active7");
    item.SetShowsAwakening(true);
    item.SetGoods(GoodsType::ActiveSkill, 7, 1);
    EXPECT_EQ(Text(item, "nameText"), "2  →  <color=yellow>3</color>");
    item.ReleaseData();
    EXPECT_EQ(Text(item, "nameText"), "");
}

TEST_F(GoodsItemTest, WeaponsPetsSkillsAndTreasuresAppearWithABurst) {
    auto& item = Make<RevealedGoodsItem>("RevealedGoodsItem");
    const Object* bursts = item.object->Child("efcs");
    // Turns the visible effects into one string, such as "4 aura" for the fourth burst with the
    // aura. All active bursts are listed, so a burst left on from earlier goods would give "34"
    // instead of "4" and fail.
    const auto shown = [&] {
        std::string numbers;
        for (int i = 0; i < bursts->ChildCount(); ++i)
            if (bursts->Child(i)->IsActiveSelf()) numbers += std::to_string(i + 1);
        return numbers + (item.object->Child("rareAura")->IsActiveSelf() ? " aura" : "");
    };
    // The burst's number is the rarity of the goods. From rarity 4 on, there is an aura, too. Treasures
    // always get burst 4 and no aura.
    const struct {
        int type, id;
        const char *bursts, *count;
    } cases[] = {{GoodsType::Weapon, 9, "3", "2"},           {GoodsType::Pet, 5, "4 aura", "2"},
                 {GoodsType::ActiveSkill, 7, "5 aura", "2"}, {GoodsType::ArmorBoot, 4, "", "2"},
                 {GoodsType::Treasure, 1, "4", "2"},         {GoodsType::Box, 1, "", "2"},
                 {GoodsType::Weapon, 0, "7 aura", "2"},      {GoodsType::AdsRemove, 0, "", ""}};
    for (const auto& testCase : cases) {
        // Only the first case is new, so the later ones also prove that the mark goes away again.
        const bool isNew = testCase.id == 9;
        item.SetGoods(testCase.type, testCase.id, 2);
        item.SetNew(isNew);
        EXPECT_EQ(shown(), testCase.bursts) << testCase.type;
        EXPECT_EQ(Text(item, "countText"), testCase.count) << testCase.type;
        EXPECT_EQ(item.object->Child("newImage")->IsActiveSelf(), isNew);
    }
    // A revealed item hides a count of 1, whereas the plain item above writes "1" for the same
    // weapon.
    item.SetGoods(GoodsType::Weapon, 9, 1);
    EXPECT_EQ(Text(item, "countText"), "");
    // The limit itself still counts as few draws: the effects keep their full size there and
    // shrink to 0.7 from one draw more.
    const int maxDrawsWithLargeEffects = DataHandler::Const->secondButtonGacha;
    item.ScaleEffects(maxDrawsWithLargeEffects);
    EXPECT_FLOAT_EQ(bursts->Scale().x, 1);
    item.ScaleEffects(maxDrawsWithLargeEffects + 1);
    EXPECT_FLOAT_EQ(bursts->Scale().x, 0.7f);
}

TEST_F(GoodsItemTest, OnlyTodaysGiftCanBeClaimed) {
    auto& item = Make<GoodsAttendItem>("GoodsAttendItem");
    // For day 4, three claimed days make it the next one, so it can be claimed if claiming is
    // allowed. With five claimed days it is already ticked, and with two, day 3 comes first.
    item.SetDay(4);
    const struct {
        bool canClaimNext;
        int claimedDays;
        bool badge, ticked;
    } cases[] = {
        {true, 3, true, false}, {false, 3, false, false}, {true, 5, false, true}, {true, 2, false, false}};
    // Adding up day numbers checks both which day was claimed and how often. One claim of day 4
    // gives 4, and a second one would give 8.
    int sumOfClaimedDays = 0;
    item.onClaim = [&](int day) { sumOfClaimedDays += day; };
    for (const auto& testCase : cases) {
        EXPECT_EQ(item.ShowProgress(testCase.canClaimNext, testCase.claimedDays), testCase.badge);
        EXPECT_EQ(item.object->Child("claimed")->IsActiveSelf(), testCase.ticked);
        // Every case is tapped, but only the first may call onClaim.
        Tap(item.object);
    }
    EXPECT_EQ(sumOfClaimedDays, 4);
    item.SetClaimed();
    EXPECT_TRUE(item.object->Child("claimed")->IsActiveSelf());
    Tap(item.object);
    EXPECT_EQ(sumOfClaimedDays, 4);
}

}  // namespace

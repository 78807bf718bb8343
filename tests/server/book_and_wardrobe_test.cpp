/*
 * Sends the requests that level up book entries and book sets, wear costumes and show one player
 * to another, and compares the answers, the refusal codes and the stored player. The fixture first
 * brings the signed-in player into the needed state, by gifts or by editing the stored record, and
 * then the request under test follows. Within a test the state carries over from one request to
 * the next, so the order of the expectations matters.
 */
#include "data/records/answers/costumes.h"
#include "data/records/books.h"
#include "data/records/costumes.h"
#include "data/records/player_info.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

class BookAndWardrobeHandlersTest : public HandlerFixture {
protected:
    void ReachStage(int stage) { Give(HeadStart{.stage = stage}); }
    // Writes the level straight into the stored rows, adding a row if the book has none, so
    // neither stage nor kills are checked.
    void SetBookLevel(int book, int level) {
        Edit([=](Player& player) { FindOrAddRow(player.play.playBook, book).lv = level; });
    }
};

TEST_F(BookAndWardrobeHandlersTest, AMonsterIsRegisteredOnceItsStageIsClearedAndThenLevelsUpWithItsKills) {
    ReachStage(Data().constData->bookOpenStage - 1);
    EXPECT_EQ(Refusal(Api::UpgradeBook, {1, 0}), NOT_MATCHED_STAGE);
    // 149 means 1-49, just as 1-50 would be 150, so the player is one stage short of monster 10.
    ReachStage(149);
    EXPECT_EQ(Refusal(Api::UpgradeBook, {10, 0}), NOT_MATCHED_STAGE) << "the boss waits at 1-50";
    EXPECT_EQ(Refusal(Api::UpgradeBook, {999, 0}), INVALID_DATA);

    // The first accepted request only registers the monster: even 9000 kills give level 1.
    EXPECT_EQ(Ask(Api::UpgradeBook, {1, 9000}).lv, 1);
    EXPECT_EQ(Refusal(Api::UpgradeBook, {1, 0}), INVALID_DATA) << "kills before the first level don't count";
    // One kill below each threshold is refused, and the exact number raises the level by one, so
    // the second threshold leads to level 3. EXPECT_EQ evaluates its arguments once, which makes
    // the increment inside it reliable.
    for (int level = 1; const int kills : Data().sysBookCount->front().cnts) {
        EXPECT_EQ(Refusal(Api::UpgradeBook, {1, kills - 1}), INVALID_DATA);
        EXPECT_EQ(Ask(Api::UpgradeBook, {1, kills}).lv, ++level);
    }
    EXPECT_EQ(Refusal(Api::UpgradeBook, {1, 2'000'000}), INVALID_DATA) << "level 5 is the highest";
    EXPECT_EQ(Stored().play.playBook->at(0).lv, 5);

    SetBookLevel(10, 1);
    EXPECT_EQ(Ask(Api::UpgradeBook, {10, 1}).lv, 2)
        << "a registered boss needs only its kills, even if a newer table has moved it to a later stage";
}

TEST_F(BookAndWardrobeHandlersTest, ABookSetReachesTheLevelOfItsLowestMonster) {
    // Set 1 consists of the monsters 1 and 2.
    SetBookLevel(1, 5);
    // Monster 2 has no level yet, so the set can't reach level 1 although monster 1 is at 5.
    EXPECT_EQ(Refusal(Api::UpgradeBookSet, {1}), INVALID_DATA);
    EXPECT_EQ(Refusal(Api::UpgradeBookSet, {999}), INVALID_DATA);
    for (int level = 1; level <= 5; ++level) {
        // Monster 1 stays at 5, so monster 2 sets the limit. When it reaches 3, the set rises from
        // 2 to 3, and a second request is refused until monster 2 grows again.
        SetBookLevel(2, level);
        EXPECT_EQ(Ask(Api::UpgradeBookSet, {1}).lv, level);
        EXPECT_EQ(Refusal(Api::UpgradeBookSet, {1}), INVALID_DATA);
    }
}

TEST_F(BookAndWardrobeHandlersTest, OnlyWhatIsOwnedIsWorn) {
    Give(GoodsType::Outfit, 3, 1);
    Give(GoodsType::WeaponSkin, 4, 1);
    // The numbers are swapped on purpose: 4 is owned as a weapon skin and 3 as an outfit, so a
    // check that ignored the type would let both pass.
    EXPECT_EQ(Refusal(Api::WearOutfit, {4}), INVALID_DATA);
    EXPECT_EQ(Refusal(Api::WearWeaponSkin, {3}), INVALID_DATA);
    EXPECT_EQ(Ask(Api::WearOutfit, {3}).playCostumeInfo->weaponId, 1)
        << "the weapon keeps the look that every player begins with";
    Ask(Api::WearWeaponSkin, {4});
    EXPECT_EQ(Stored().play.playCostumeInfo->outfitId, 3);
    EXPECT_EQ(Stored().play.playCostumeInfo->weaponId, 4);
}

TEST_F(BookAndWardrobeHandlersTest, OtherPlayersSeeWhatIsEquippedInEachSlot) {
    Give(HeadStart{.rich = true});
    Edit([](Player& player) {
        cPlayData& user = *player.play.playUser;
        // -1 marks an empty slot. Armor is named by the id of the granted piece, here a vest in
        // the fifth slot.
        user.armorPresets[0] = {
            -1, -1, -1, -1, GrantArmor(player, {.type = GoodsType::ArmorVest, .lv = 7}).id, -1};
        user.petPresets[0] = {5, -1, 2};
        user.usePreset = 1;  // Selects the skill set. Armor and pets keep set 0.
        user.skillPresets[1] = {-1, 9, 3, -1, 1, 2};
    });
    // The code has to be read before bert signs in, because the fixture acts for the account that
    // signed in last.
    const std::string code = Stored().play.playUser->userCode;
    SignIn("bert");
    const nPlayerInfo anna = Ask(Api::OtherPlayer, {code});
    const auto fieldsOf = [](const auto& rows, auto field) {
        std::vector<int> values;
        for (const auto& row : rows) values.push_back(row.*field);
        return values;
    };
    // An empty slot arrives as a row with zeros instead of being left out, so positions still
    // match slots.
    EXPECT_EQ(fieldsOf(anna.playArmor, &cArmor::lv), (std::vector{0, 0, 0, 0, 7, 0}));
    EXPECT_EQ(fieldsOf(anna.playPet, &nIdLvInfo::sid), (std::vector{5, 0, 2}));
    // The first four slots are for active skills. The passive ones aren't shown.
    EXPECT_EQ(fieldsOf(anna.playSkill, &cSkill::sid), (std::vector{0, 9, 3, 0}));

    // Other players don't learn the number of copies, the sets or the account.
    EXPECT_EQ(anna.playUser->userCode, code);
    EXPECT_GT(anna.playUser->clearStage, 0);
    EXPECT_EQ(anna.playUser->petPresets, EmptyPresets<3>());
    EXPECT_EQ(fieldsOf(anna.playSkill, &cSkill::haveCnt), (std::vector{0, 0, 0, 0}));
    EXPECT_EQ(anna.playWeapon->cnt, 0);
    // Searching the whole written answer finds the account name in whatever field it might appear.
    EXPECT_EQ(Json::Write(anna).find("anna"), std::string::npos);
}

}  // namespace

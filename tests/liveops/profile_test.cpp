/*
 * Checks how titles and icons are earned, collected, worn and shown. Progress is added on the
 * device, and about a minute of play lets the badges follow. Then one button on the profile screen
 * collects, equips or takes off the selected title. Several tests leave and come back, to prove
 * that what was earned or owned is kept.
 */
#include "store/families/profile.h"

#include "engine/ui/graphics.h"
#include "server/goods.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"
#include "ui/kit/widgets/selectable_list.h"

namespace {

using namespace DataHandler;

class ProfileTest : public PlayerFixture {
protected:
    // Totals the attack bonus, which tells whether a title counts as owned even before it is worn.
    static int64_t Attack() { return StatTotals::Instance.Total(eEffectType::AtkBuff); }
    // The same button serves each state of a title, so its label tells what the next tap will do:
    // "Collect", "Equip" or "Take off".
    const std::string button = "Profile/sheet/medal/buttons/mainButton";
};

TEST_F(ProfileTest, ATitleIsCollectedWornAndTakenOff) {
    EnterAs({});
    EXPECT_FALSE(Screens::Find("Profile")->HasBadge());
    AddRecord(eCondition::MonsterCnt, 1000);  // The goal of title 1, "Monster Tickler".
    Run(61);                                  // The badges are updated every minute.
    EXPECT_TRUE(Screens::Find("Profile")->HasBadge());
    OpenScreen("Profile");
    ExpectViewFits("profile_icons");
    EXPECT_TRUE(Seen("Profile/rail/tabBattle/badge"));
    Tap("Profile/rail/tabBattle");
    Run(0.5);
    ExpectViewFits("profile_titles");

    const int64_t attack = Attack();
    EXPECT_EQ(Says(button + "/label"), "Collect");
    Tap(button);
    script.Do("tap " + button);  // The button already says "Equip", but so quick a tap doesn't mean that.
    Run(1);
    EXPECT_EQ(Says(button + "/label"), "Equip");
    EXPECT_NE(PlayData->playerTitle, 1);
    // Collecting is enough for the bonus. The title isn't equipped yet.
    EXPECT_GT(Attack(), attack);
    EXPECT_FALSE(Seen("Profile/rail/tabBattle/badge"));
    Tap(button);
    Run(1);
    EXPECT_EQ(PlayData->playerTitle, 1);
    EXPECT_EQ(Says("Profile/stage/plate/title"), "Monster Tickler");
    EXPECT_EQ(World::Find("leftTop/card/title")->Get<Label>()->Text(), "Monster Tickler");

    Tap("Profile/stage/foot/totals");
    Run(0.4);
    // Counts the lines with a percentage. Just the collected title may add one.
    int effects = 0;
    for (const Label* label : World::Find("ownedEffectsPopup")->GetAll<Label>(false))
        effects += label->Text().ends_with('%');
    EXPECT_EQ(effects, 1) << "the title that every player begins with has no bonus";
    Do("back");

    ComeBack();
    EXPECT_TRUE(GetPlayerTitle(1)->have);
    EXPECT_EQ(PlayData->playerTitle, 1);
    OpenScreen("Profile");
    Tap("Profile/rail/tabBattle");
    Run(0.5);
    EXPECT_EQ(Says(button + "/label"), "Take off");
    Tap(button);
    Run(1);
    // -1 means that no title is worn.
    EXPECT_EQ(PlayData->playerTitle, -1);
    EXPECT_EQ(Says("Profile/stage/plate/title"), "No title");
    // Title 2 is in the second row and its goal isn't met, so the tap on the button must change
    // nothing.
    Tap("Profile/sheet/titles/content/cell1");
    Tap(button);
    Run(1);
    EXPECT_FALSE(GetPlayerTitle(2)->have) << "a title that isn't earned can't be collected";
}

TEST_F(ProfileTest, TheNameOfATitleHasTheColorOfItsGrade) {
    EnterAs({});
    OpenScreen("Profile");
    Tap("Profile/rail/tabBattle");
    Run(0.5);
    auto* titles = World::Find("Profile/sheet/titles")->Get<SelectableList>();
    std::map<std::string, Color> seen;
    // Moves the list to three places and gathers the names on the way, so titles 1 to 11 needn't
    // fit on the screen together. A name met twice just overwrites its entry.
    for (const int row : {0, 5, 11}) {
        titles->SelectNearTop(row);
        Run(0.1);
        for (const Label* label : titles->object->GetAll<Label>(false))
            if (label->object->Name() == "nameText") seen[label->Text()] = label->color;
    }
    // One title of each grade.
    for (const auto& [title, hex] :
         std::map<int, uint32_t>{{1, 0xffa156}, {3, 0x76c2ff}, {6, 0xcbff96}, {8, 0xe65051}, {11, 0xfff596}})
        EXPECT_EQ(seen[FormatString::GetGoodsName(GoodsType::Title, title)], Color::Hex(hex)) << title;
}

TEST_F(ProfileTest, ATitleOfAnUnknownGradeHasTheLastColor) {
    EnterAs({});
    // The grade lies beyond those with a color of their own. The expected color is the one that
    // title 11 has in the test above.
    profile.titles.Find(1)->grade = eDifficulty{6};
    OpenScreen("Profile");
    Tap("Profile/rail/tabBattle");
    Run(0.5);
    EXPECT_EQ(World::Find("Profile/sheet/titles/content/cell0/nameText")->Get<Label>()->color,
              Color::Hex(0xfff596));
}

// Title 30 asks for pets on an expedition.
TEST_F(ProfileTest, AnEarnedTitleCanStillBeCollectedWhenItsGoalIsNoLongerMet) {
    EnterAs({});
    pets.expeditions[0].isSearching = true;
    // Lasts longer than the minute between updates, so the game notices the met goal before it is
    // undone.
    Run(61);
    pets.expeditions[0].isSearching = false;
    ComeBack();
    OpenScreen("Profile");
    Tap("Profile/rail/tabSummon");
    Run(0.5);
    EXPECT_TRUE(Seen("Profile/rail/tabSummon/badge"));
    Tap("Profile/sheet/titles/content/cell5");
    // The gauge stays full although no pet is searching any more.
    EXPECT_EQ(Says("Profile/sheet/medal/gauge/label"), "1 / 1");
    Tap(button);
    Run(1);
    EXPECT_TRUE(GetPlayerTitle(30)->have);
}

TEST_F(ProfileTest, AnIconThatComesAsGoodsIsOwnedAndOtherIconsKeepTheirBadges) {
    // This level meets the goals of some icons, which gives the test badges to compare.
    EnterAs({.level = 40});
    Run(61);
    const int badges = profile.iconBadges;
    EXPECT_GT(badges, 0);
    // The icon is granted on the server and on the device, so both agree when the player comes
    // back.
    client.Server().EditPlayers([](Player& player) { Grant(player, GoodsType::Icon, 3, 1); });
    AddGoods({{GoodsType::Icon, 3, 1}});  // The player hasn't met the goal of this icon.
    Run(1);
    EXPECT_TRUE(GetPlayerIcon(3)->have);
    // Icon 3 had no badge, so owning it must not lower the number.
    EXPECT_EQ(profile.iconBadges, badges);
    ComeBack();
    EXPECT_TRUE(GetPlayerIcon(3)->have);
    EXPECT_TRUE(GetPlayerIcon(1)->have) << "everybody begins with it";
}

}  // namespace

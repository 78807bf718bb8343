// Loadouts, and the sets that the hero uses only for one battle.

#include "core/format_string.h"
#include "data/records/save_files.h"
#include "store/derived/stat_totals.h"
#include "store/families/awakening.h"
#include "store/families/player.h"
#include "store/families/preset_session.h"
#include "tests/modes/modes_fixture.h"

namespace {

using namespace DataHandler;

// A SetChoice lists the sets of armor, skills, pets and abilities, by their indexes. Until they are changed,
// the second loadout has the second set of each kind, and the fourth one the fourth set of skills.
class LoadoutsTest : public ModesFixture {
protected:
    // Enters with something in the second set of each kind.
    void SetUp() override {
        ModesFixture::SetUp();
        EnterAs({.rich = true, .edit = [](Player& player) {
                     cPlayData& user = *player.play.playUser;
                     user.curStage = 101;
                     user.skillPresets[1] = {1, 2, 3, -1, 1, 2};
                     user.petPresets[1] = {1, 2, 3};
                     // The six parts have consecutive goods types from the cap on. front() needs
                     // at least one piece of each, which the rich player has.
                     for (size_t part = 0; part < 6; ++part)
                         user.armorPresets[1][part] =
                             ArmorOf(player, GoodsType::ArmorCap + int(part)).front().id;
                     // One awakening short of the fifth ability slot, so that a test can see this
                     // slot locked.
                     player.play.playAwaken->awaken = 4;
                     player.play.playAwaken->extras[1] = {1, 30, -1, 60, 2, -1};
                 }});
    }
    // Renames the loadout whose tab is selected, so the screen must be open. When it returns,
    // either the new name is shown or a message says why it was refused.
    void Rename(const std::string& name) {
        Tap("Presets/stage/foot/renameButton");
        Run(0.3);
        Do("type inputPopup/field " + name);
        Tap("inputPopup/yes");
        Run(0.5);
    }
};

TEST_F(LoadoutsTest, AChangedLoadoutMustBeSavedBeforeItIsApplied) {
    OpenScreen("Presets");
    EXPECT_TRUE(Seen("Presets/rail/tabSet1/applied"));
    const BigInt power = StatTotals::Instance.BattlePower();
    // Armor and pets go from index 0 to 1. The skills stay at their first set, which is empty, so
    // their slot shows no tile below.
    for (const char* row : {"armor", "pets"})
        Tap(std::string("Presets/sheet/rows/") + row + "/picker/nextButton");
    // Before the first set of abilities comes the last one, the third.
    Tap("Presets/sheet/rows/abilities/picker/previousButton");
    // The plate already shows the power of the selected sets while the hero still wears the old
    // ones. It is kept to be compared with the real power after they are applied.
    const std::string shownPower = Says("Presets/stage/plate/valueText");
    EXPECT_TRUE(Seen("Presets/sheet/rows/armor/slots/gloves/tile"));
    EXPECT_FALSE(Seen("Presets/sheet/rows/skills/slots/slot0/tile"));
    // With unsaved changes this button equips nothing, so the hero keeps the first set of each
    // kind.
    TapInFight("Presets/sheet/buttons/confirmButton");
    EXPECT_EQ(GetEquippedSets(), SetChoice{});

    RefuseOnce("user/preset/save");
    Tap("Presets/sheet/buttons/saveButton");
    Run(0.5);
    // A refused save must leave the stored loadout as it was. The selection stays on the screen,
    // so the second tap can save it without choosing again.
    EXPECT_EQ(GetLoadout(0), SetChoice{});
    Do("back");
    Run(0.3);
    Tap("Presets/sheet/buttons/saveButton");
    Run(0.5);
    EXPECT_FALSE(Seen("Presets/rail/tabSet1/applied")) << "the hero doesn't wear the saved sets yet";

    TapInFight("Presets/sheet/buttons/confirmButton");
    // The skills aren't named, so they are 0, like the row that wasn't touched.
    const SetChoice selected{.armor = 1, .pets = 1, .abilities = 2};
    EXPECT_EQ(GetEquippedSets(), selected);
    EXPECT_GT(StatTotals::Instance.BattlePower(), power);
    EXPECT_EQ(FormatString::TextBigNumber(StatTotals::Instance.BattlePower()), shownPower);
    EXPECT_TRUE(Seen("Presets/rail/tabSet1/applied"));
    // Entering again shows that the sets, the loadout and the index of the applied one were really
    // saved.
    ComeBack();
    EXPECT_EQ(GetEquippedSets(), selected);
    EXPECT_EQ(GetLoadout(0), selected);
    EXPECT_EQ(GetAppliedLoadout(), 0);

    OpenScreen("Presets");
    Tap("Presets/rail/tabSet2");
    // The second loadout has index 1 for each kind, while the hero wears abilities 2 and skills 0,
    // so applying it makes a real change.
    TapInFight("Presets/sheet/buttons/confirmButton");
    EXPECT_EQ(Toast(), "Saved!") << "the abilities have changed";
}

TEST_F(LoadoutsTest, ChangesAreNotDroppedWithoutAQuestion) {
    OpenScreen("Presets");
    Tap("Presets/sheet/rows/skills/picker/nextButton");
    Run(0.3);
    Tap("Presets/rail/tabSet4");
    EXPECT_TRUE(Heard("BtnPress"));
    Run(0.3);
    // "No" keeps both the tab and the unsaved choice, so the row still shows 2, the number of the
    // set with index 1.
    Tap("questionPopup/no");
    Run(0.3);
    EXPECT_EQ(Says("Presets/stage/top/label"), "Set 1");
    EXPECT_EQ(Says("Presets/sheet/rows/skills/picker/plate/label"), "2");
    Tap("Presets/rail/tabSet4");
    Run(0.3);
    Tap("questionPopup/yes");
    Run(0.3);
    // "Yes" drops the change and goes to the fourth loadout, whose skills are its own fourth set.
    EXPECT_EQ(Says("Presets/sheet/rows/skills/picker/plate/label"), "4");

    Tap("Presets/sheet/rows/skills/picker/nextButton");
    Tap("Presets/head/closeButton");
    Run(0.3);
    Tap("questionPopup/no");
    Run(0.3);
    // One step forward and one back end at the saved set. The screen compares the sets and not the
    // taps, so it now closes without a question.
    Tap("Presets/sheet/rows/skills/picker/previousButton");
    Tap("Presets/head/closeButton");
    EXPECT_EQ(Views::TopCode(), 0) << "the loadout is again as it was saved";
}

TEST_F(LoadoutsTest, ADefeatInTheStagesDoesntCloseTheChoiceOfSetsForABattle) {
    // There must be a running fight before Lose can end it.
    ASSERT_TRUE(Until(Fighting));
    Screens::Open("BattlePresets");
    Tap("BattlePresets/sheet/rows/skills/picker/nextButton");
    Run(0.3);
    const std::string selected = Says("BattlePresets/sheet/rows/skills/picker/plate/label");
    // Three defeats in a row let the stages start again behind the screen, which must neither
    // close, nor ask, nor lose the selection.
    for (int defeat = 0; defeat < 3; ++defeat) {
        Lose();
        Run(3);
        EXPECT_FALSE(Seen("questionPopup"));
        EXPECT_TRUE(Seen("BattlePresets/sheet/rows"));
    }
    EXPECT_EQ(Says("BattlePresets/sheet/rows/skills/picker/plate/label"), selected);
    Views::Back();
    Run(0.3);
    Tap("questionPopup/yes");
    EXPECT_TRUE(Until([] { return !Screens::IsOpen("BattlePresets"); }, 1));
}

TEST_F(LoadoutsTest, ANewNameLosesSpacesAndSymbolsAndIsThenChecked) {
    OpenScreen("Presets");
    Tap("Presets/rail/tabSet2");
    Rename("Big Boss★");
    EXPECT_EQ(Says("Presets/rail/tabSet2/label"), "BigBoss");
    for (const char* refused : {"★", "Boss!", "BigBoss"}) {  // Empty without ★, punctuation, the old name.
        Rename(refused);
        EXPECT_TRUE(Seen("messagePopup")) << refused;
        Do("back");
        Run(0.3);
    }
    // The three refused names haven't replaced the stored one. Index 1 is the loadout of the
    // second tab.
    EXPECT_EQ(Stored().play.playPreset->at(1).name, "BigBoss");

    // Ten wide characters in each of two scripts show whether a full name still fits on its tab.
    RenameLoadout(2, "가나다라마바사아자차");
    RenameLoadout(3, "WWWWWWWWWW");
    ExpectViewFits("full_sets");
    // The player has awakened four times, so the fifth slot names its condition instead of a
    // value.
    EXPECT_EQ(Says("Presets/sheet/rows/abilities/slots/slot4/nameText"), "Unlocks at awakening 5");
    EXPECT_EQ(Says("Presets/sheet/rows/abilities/slots/slot4/valueText"), "");
}

TEST_F(LoadoutsTest, ChoosingSetsForABattleReturnsThemAndEquipsNothing) {
    std::optional<std::pair<int, SetChoice>> selected;
    int canceled = 0;
    const ScreenArguments arguments{
        .jump = eMoveType::HordeNight,
        .number = 1,  // The index of the loadout that is shown first.
        .onCancel = [&] { ++canceled; },
        .onSetsSelected = [&](int loadout, const SetChoice& sets) { selected = {loadout, sets}; }};
    Screens::Open("BattlePresets", arguments);
    Run(0.3);
    EXPECT_TRUE(Seen("BattlePresets/sheet/rows/skills/overlay")) << "in Horde Night, skills come from cards";
    ExpectViewFits("battle_sets");
    Do("back");
    // Leaving without a change calls onCancel once, and no question comes first.
    EXPECT_EQ(canceled, 1);

    Screens::Open("BattlePresets", arguments);
    Run(0.3);
    Tap("BattlePresets/sheet/rows/pets/picker/nextButton");
    // A win leads to the pause between two stages, in which the confirm button is refused. The
    // empty result after ten more seconds shows that the tap wasn't merely delayed.
    Win();
    Run(1);
    Tap("BattlePresets/sheet/buttons/confirmButton");
    EXPECT_EQ(Toast(), "One moment, please!") << "no battle begins between two stages";
    Run(10);
    EXPECT_FALSE(selected);
    TapInFight("BattlePresets/sheet/buttons/confirmButton");
    // The loadout with index 1 has set 1 of each kind, and the tap on the pets made theirs 2. The
    // skills are returned as well, although their row is covered.
    EXPECT_EQ(selected, std::pair(1, SetChoice{1, 1, 2, 1}));
    EXPECT_EQ(canceled, 1);
    EXPECT_EQ(Views::TopCode(), 0);
    // The screen only reports the choice; wearing the sets is up to the caller.
    EXPECT_EQ(GetEquippedSets(), SetChoice{});
}

TEST_F(LoadoutsTest, ASetPickedInABattleIsWornAfterIt) {
    {
        PresetSession session;
        session.Equip({2, 2, 2, 2});
        OpenScreen("Bag");
        Tap("tabArmor");
        Run(0.3);
        // The bag moves on from the set of the session, so the armor goes from 2 to 3.
        Tap("Bag/stage/wardrobe/sets/nextButton");
        Run(0.3);
        EXPECT_EQ(GetEquippedSets(), (SetChoice{3, 2, 2, 2}));
        SelectSet(&SetChoice::abilities, 1);
    }
    // The end of the block ends the session. Armor and abilities were chosen by the player
    // meanwhile and stay, while skills and pets go back from 2 to 0.
    EXPECT_EQ(GetEquippedSets(), (SetChoice{3, 0, 0, 1}));
    ComeBack();
    EXPECT_EQ(GetEquippedSets(), (SetChoice{3, 0, 0, 1}));
}

TEST_F(LoadoutsTest, ASessionRestoresThePlayersSetsOnlyOnceAndIsNeverSaved) {
    EquipSets({3, 3, 3, 0});
    int skillChanges = 0;
    // Listening starts after the first EquipSets, so its own change of the skills isn't counted.
    const ListenerGuard skills = Changes::Listen(Change::Skills, [&](int) { ++skillChanges; });
    {
        PresetSession session;
        session.Equip({1, 1, 1, 1}, PresetSession::Skills::Kept);
        // The second call must not take the sets of the first for the player's own: the end has to
        // bring back 3, 3, 3, 0. The kept skills stay at 3 throughout.
        session.Equip({2, 2, 2, 2}, PresetSession::Skills::Kept);
        EXPECT_EQ(GetEquippedSets(), (SetChoice{2, 3, 2, 2}));
        EXPECT_FALSE(Screens::Open("Presets")) << "loadouts are locked while a battle has its own sets";
        Run(0.1);  // The store saves its changes in each frame.
        // The files still hold the player's sets, 3 and 0, although the hero wears set 2 of both.
        EXPECT_EQ(Saves().LoadRecord<cPlayData>(cPlayData::PrefsKey, SaveFiles::playData)->useArmorPreset, 3);
        EXPECT_EQ(Saves().LoadRecord<cAwakenData>(cAwakenData::PrefsKey, SaveFiles::awaken)->usePreset, 0);

        session.End();
        EXPECT_EQ(GetEquippedSets(), (SetChoice{3, 3, 3, 0}));
        // The session has already ended, so its destructor at the end of the block must not undo
        // this choice.
        EquipSets({4, 3, 4, 1});
    }
    EXPECT_EQ(GetEquippedSets(), (SetChoice{4, 3, 4, 1}));
    EXPECT_EQ(skillChanges, 0);
}

}  // namespace

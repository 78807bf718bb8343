/*
 * Plays the pet screen and its expedition tab through presses on named objects, then checks label
 * texts, toasts, the figures on the field and the stored player data. Each test enters the game
 * with a prepared player and works in one long sequence, so a step relies on what earlier steps
 * left in the team, the selection and the globals PlayData and Goods. Refused requests and lost
 * answers are set up just before the press that sends them. Entering again then shows what has
 * really been kept.
 */
#include "store/families/pets.h"

#include "assets/looks/avatar.h"
#include "combat/companions/follower.h"
#include "core/time_utils.h"
#include "engine/skeleton/skeleton_view.h"
#include "store/derived/stat_totals.h"
#include "store/families/stages.h"
#include "store/rows.h"
#include "tests/growth/collection_fixture.h"
#include "ui/screens/router.h"

using namespace DataHandler;

namespace {

using Team = std::array<int, 3>;

class PetScreenTest : public CollectionFixture {
protected:
    // Followers of other kinds and inactive ones are left out. Each key is followed by a space, so
    // one pet reads "pet/1 " and an empty string means that no pet is on the field.
    static std::string PetsOnTheField() {
        std::string figures;
        for (const Follower* follower : BattleManager::CurrentBattle().hero.companions.Followers())
            if (follower->object->IsActive() && follower->FigureKey().starts_with("pet"))
                figures += follower->FigureKey() + " ";
        return figures;
    }
    static bool HasBadge(int pet) { return Seen(TileOf(pet) + "/sign"); }
    // A pet of 0 or below stands for an empty spot, where the avatar's figure must hold no
    // skeleton data.
    static bool StageShowsPet(const std::string& spot, int pet) {
        const SkeletonRef shown = World::Find("team/flock/" + spot)->Get<Avatar>()->Figure().Data();
        return shown == (pet > 0 ? SkeletonData::Load(Figures::Pet(pet)) : nullptr);
    }
    static std::string DetailTexts() { return TextsBelow("Pets/sheet/collection/detail/lines"); }
};

TEST_F(PetScreenTest, AnEquippedPetFollowsAtOnceAndAShownSetIsTheOneInUse) {
    EnterAs({.goods = "Pet, 1, 1; Pet, 2, 1; Pet, 6, 3; Pet, 9, 1"});
    AddPet(10, 1);  // Marked as new, because it arrives during the game.
    OpenScreen("Pets");
    EXPECT_TRUE(Seen("tabPets/badge") && HasBadge(10));
    // Pet 3 isn't among the goods, so the first value of each line is zero and the second is what
    // owning it would bring.
    PressTile(3);
    EXPECT_EQ(DetailTexts(),
              "When on the team | Critical damage | 0.00% | 2.40% | When owned | Attack bonus | 0.00% | "
              "1.00% | Expeditions | Pet power | 0 | 66 | ");
    ExpectViewFits("pets_missing");

    // The attack has to be read before the press, because pressing a tile puts the pet into a free
    // slot at once.
    const BigInt attack = StatTotals::Instance.Attack();
    PressTile(1);
    EXPECT_EQ(PetsOnTheField(), "pet/1 ");
    EXPECT_GT(StatTotals::Instance.Attack(), attack);
    for (int id : {2, 6, 9}) PressTile(id);  // No slot is free for pet 9, which is only selected.
    EXPECT_EQ(PlayData->petPresets[0], (Team{1, 2, 6}));
    // Pet 9 is still selected from the loop above, so pressing the filled slot 1 swaps it in for
    // pet 2: {1, 2, 6} becomes {1, 9, 6}. Slots count from 0.
    PressSlot(1);
    EXPECT_EQ(PetsOnTheField(), "pet/1 pet/9 pet/6 ");
    EXPECT_TRUE(StageShowsPet("behind", 9));
    ExpectViewFits("pets_team");
    ReleaseSlot(1);
    EXPECT_TRUE(StageShowsPet("behind", -1));

    // The second set is still empty. Merely showing it puts it in use, so the field empties too.
    Press("team/sets/nextButton");
    EXPECT_EQ(PetsOnTheField(), "");
    PressTile(10);
    EXPECT_FALSE(HasBadge(10) || Seen("tabPets/badge"));
    // Pet 10 went into slot 0 when its tile was pressed and is still selected. Pressing the slot
    // that already holds the selected pet must change nothing.
    PressSlot(0);
    EXPECT_EQ(PlayData->petPresets[1], (Team{10, -1, -1})) << "the pet stays in its slot";
    ReleaseSlot(0);
    PressTile(2);
    Back();
    EXPECT_EQ(Toast(), "Saved!");
    ComeBack();
    // The first set ended as {1, -1, 6}, because releasing a slot leaves a gap and doesn't move
    // the other pets up. In the second set, pet 2 took the slot that pet 10 had left. The leading
    // 1 is the index of the second set, which was in use last.
    EXPECT_EQ(std::tuple(PlayData->usePetPreset, PlayData->petPresets[0], PlayData->petPresets[1]),
              std::tuple(1, Team{1, -1, 6}, Team{2, -1, -1}));
}

TEST_F(PetScreenTest, ANewPetKeepsItsBadgeUntilItIsSelected) {
    EnterAs({});
    for (int id = 1; id <= 4; ++id) AddPet(id, 1);
    // Each round opens the screen but selects just one pet. The badge must outlast the first three
    // rounds, which proves that opening the screen alone doesn't clear it.
    for (int id = 1; id <= 4; ++id) {
        OpenScreen("Pets");
        PressTile(id);
        Views::CloseAll();
        Run(0.3);
        EXPECT_EQ(Seen("openPets/badge"), id < 4) << "the player hasn't selected each pet yet: " << id;
    }
}

TEST_F(PetScreenTest, PuddingRaisesAPetToItsCapAndAwakeningRaisesTheCap) {
    // Reaching level 20, the first cap, costs 3,135 pudding: the sum of 15 + 2 L + L² for the levels L before
    // it. The pet's health bonus is 10'000 millionths and grows by 400 with each level. Awakening takes four
    // of its five spare copies and raises `awaken` from 1 to 2.
    EnterAs({.goods = "Pet, 1, 6; Currency, Pudding, 3200"});
    OpenScreen("Pets");
    const auto bonus = [] { return StatTotals::Instance.Value(StatSource::PetHave, eEffectType::HpBuff); };
    // The first hold meets a refusal, so level, pudding and bonus must all be back at their
    // starting values, including anything that was shown ahead of the answer.
    RefuseOnce("pet/enhance");
    HoldEnhance(0.65);
    EXPECT_EQ(std::tuple(GetPet(1)->level, Goods->pudding, bonus()), std::tuple(1, 3200, 10'000));
    Back();
    // Holding longer buys 19 levels and must stop at the cap: 3,200 - 3,135 leaves 65 pudding, and
    // the bonus becomes 17'600.
    HoldEnhance(3);
    EXPECT_EQ(std::tuple(GetPet(1)->level, Goods->pudding, bonus()), std::tuple(20, 65, 10'000 + 19 * 400));
    EXPECT_FALSE(HasButton("enhance"));

    // The toast may come late when an answer is lost, hence the wait of up to ten seconds.
    // Awakening must still count once: the checks at the end expect `awaken` at 2 and one of the
    // five spare copies left.
    LoseAnswerOnce("pet/awaken");
    Press("buttons/awaken");
    ASSERT_TRUE(Until([] { return Toast() == "Your pet has awakened!"; }, 10));
    // The button is back because the cap has risen. By the formula above, the step from level 20
    // costs 15 + 40 + 400 = 455 pudding, and only 65 are left.
    Press("collection/detail/buttons/enhance");
    EXPECT_EQ(Toast(), "Not enough: Pudding");
    EnterAgain();
    const dPet& pet = *GetPet(1);
    EXPECT_EQ(std::tuple(pet.level, pet.awaken, pet.count, Goods->pudding), std::tuple(20, 2, 1, 65));
}

TEST_F(PetScreenTest, TheLargestNumbersFitAndTheBestPetsReachTheLastArea) {
    EnterAs({.rich = true, .stage = 2050, .edit = [](Player& player) {
                 for (nIdLvInfo& pet : *player.play.playPet) {
                     // At `awaken` 10, level 200 is the last one. Pet 25 is complete and the
                     // others lack one level, so the test meets both forms of the detail pane.
                     pet.lv = pet.sid == 25 ? 200 : 199;
                     pet.awaken = 10;
                 }
                 player.play.playUser->petPresets[0] = {26, 25, 27};
             }});
    OpenScreen("Pets");
    EXPECT_TRUE(HasButton("enhance") && !HasButton("awaken")) << "one level is left";
    ExpectViewFits("pets_large");
    // List positions count from 0, so pet 25 is at 24. The list has to scroll there before the
    // tile can be pressed.
    World::Find("Pets/sheet/collection/shelf")->Get<SelectableList>()->Reveal(24);
    PressTile(25);
    EXPECT_TRUE(Seen("detail/complete") && !HasButton("enhance") && !HasButton("awaken"));
    Press("tabExpeditions");
    // The tenth row reads "Area 20", so with stage 2050 the tab opens on the second page of ten
    // areas without a press on the page buttons.
    World::Find("expeditions/areas")->Get<SelectableList>()->Reveal(9);
    Press("areas/content/cell9");
    for (int n = 0; n < 5; ++n) Press("detail/pets/content/cell" + std::to_string(n));
    EXPECT_EQ(Says("expeditions/detail/nameText"), "Area 20");
    ExpectViewFits("expeditions_large");
    Press("setOff");  // After the last area of a page, its first one is selected.
    EXPECT_EQ(Says("expeditions/detail/nameText"), "Area 11") << Toast();
}

class ExpeditionTabTest : public CollectionFixture {
protected:
    // ASSERT_TRUE returns from the function it stands in, so this helper has to stay void. The
    // wait lets the screen finish opening.
    void OpenExpeditions() {
        ASSERT_TRUE(Router::Jump(eMoveType::PetSearch));
        Run(0.4);
    }
    // The number is a position in the list as it is filtered and sorted at that moment, not a
    // pet's id.
    void SelectPet(int n) { Press("detail/pets/content/cell" + std::to_string(n)); }
    static std::string SelectedArea() { return Says("expeditions/detail/nameText"); }
    static std::string RowText(int n, const char* part) {
        return Says("areas/content/cell" + std::to_string(n) + "/" + part);
    }
    // Joins the party's power, the power asked for and the bonus, as in "184 / 250 ×1".
    static std::string PartyTexts() {
        return Says("party/power/valueText") + " " + Says("party/bonus/valueText");
    }
};

// Area 1 asks for a power of 250 and the elements of pets 1, 4 and 6. The bonus, such as ×2, counts those of
// the elements that the party has. Pet 6 has a power of 184, pets 1 and 2 have 66 each.
TEST_F(ExpeditionTabTest, APartySetsOffComesBackAfterARestartAndIsPaidOnce) {
    // Stage 150 is 1-50, which opens area 1 only. The next row stays closed until 2-50, and
    // pressing it must not move the selection.
    EnterAs({.stage = 150, .goods = "Pet, 1, 1; Pet, 2, 1; Pet, 6, 1", .edit = [](Player& player) {
                 player.play.playUser->petPresets[0] = {1, 2, 6};
             }});
    OpenExpeditions();
    EXPECT_EQ(RowText(1, "closed/label"), "Clear stage 2-50");
    Press("areas/content/cell1");
    EXPECT_EQ(SelectedArea(), "Area 1");
    // Pet 6, the strongest, is in the first cell. Its 184 alone is below 250, so setting off is
    // refused.
    SelectPet(0);
    EXPECT_EQ(PartyTexts(), "184 / 250 ×1");
    Press("setOff");
    EXPECT_EQ(Toast(), "This area needs a pet power of 250.");
    // This adds pet 2: 184 + 66 is exactly the 250 needed. The bonus stays at ×1, because area 1
    // doesn't ask for this pet's element.
    SelectPet(2);
    EXPECT_EQ(PartyTexts(), "250 / 250 ×1");
    // Pressing a filled party slot takes pet 2 out again, which makes room for pet 1. That one has
    // the same power but an element that counts, so the bonus rises to ×2.
    Press("party/slots/slot1");
    Press("filters/content/tab2");
    EXPECT_EQ(Says("detail/pets/content/cell0/countText"), "66")
        << "pet 2, whose element the area doesn't ask for";
    Press("filters/content/tab4");
    EXPECT_TRUE(Seen("detail/pets/empty"));
    ExpectViewFits("expeditions_nobody");
    Press("filters/content/tab1");
    SelectPet(0);
    EXPECT_EQ(PartyTexts(), "250 / 250 ×2");
    Press("filters/content/tabAll");
    ExpectViewFits("expeditions_party");

    RefuseOnce("pet/search/start");
    Press("setOff");
    Back();
    EXPECT_EQ(PartyTexts(), "250 / 250 ×2") << "the party stays together";
    TimeUtils::SetServerTime(TimeUtils::Now().AddSeconds(-2));  // The game's clock is behind the server's.
    Press("setOff");
    EXPECT_EQ(RowText(0, "note"), "00:30:00")
        << "the countdown starts at the duration that the button showed";
    Press("party/slots/slot0");
    EXPECT_EQ(PartyTexts(), "250 / 250 ×2");
    EXPECT_EQ(Toast(), "The pets are still out exploring.");
    // After three seconds about 00:29:57 is left. Comparing only up to the tens of seconds leaves
    // room for small differences between the clocks.
    Run(3);
    EXPECT_TRUE(RowText(0, "note").starts_with("00:29:5")) << RowText(0, "note");
    ExpectViewFits("expeditions_away");
    EXPECT_EQ(Says("detail/pets/content/cell0/away/label"), "Exploring");

    client.Close();
    // These 29 minutes pass while the game is closed. With the three seconds before and the 60
    // after entering, just over the 30 minutes have gone by.
    Clock::Advance(29 * 60);
    EnterAgain();
    Views::CloseAll();
    Run(60);  // The expedition ends.
    OpenExpeditions();
    ExpectViewFits("expeditions_back");
    EXPECT_EQ(Says("detail/pets/content/cell0/away/label"), "Back home!");
    Press("party/slots/slot0");
    EXPECT_EQ(Toast(), "Some pets are back. Claim their rewards first.");
    // In a paused battle the hero earns no gold.
    const auto pause = BattleManager::CurrentBattle().combat.field.pause.Acquire();
    // Read after the pause began, so nothing but the claim can change the gold before it is
    // compared.
    const BigInt gold = Goods->gold;
    PlayData->playerLv = 900;  // So the expedition's experience brings no new level.
    PlayData->playerExp = 0;
    const int boxes = GetBoxCount(2), petBoxes = GetBoxCount(101);
    // The answer to the claim gets lost, and the exact amounts below show that the rewards are
    // still paid just once.
    LoseAnswerOnce("pet/search/complete");
    Press("claim");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 10));
    // Areas are looked up by the stage that opens them, so 150 is area 1.
    EXPECT_EQ(Goods->gold - gold, GetArea(150).gold * Const->petSearchReward);
    EXPECT_EQ(PlayData->playerExp, GetArea(150).exp * Const->petSearchReward);
    // The area gives two boxes, and a pet box for each of the two elements that the party had.
    EXPECT_EQ(std::pair(GetBoxCount(2) - boxes, GetBoxCount(101) - petBoxes), std::pair(2, 2));
    Back();
    EXPECT_TRUE(Seen("setOff"));
}

TEST_F(ExpeditionTabTest, AtMostThreePartiesExploreAndTheirAreasAreListedFirst) {
    EnterAs({.rich = true, .stage = 1050});
    OpenExpeditions();
    EXPECT_EQ(Says("pages/plate/label"), "Areas 1–10");
    Press("areas/content/cell3");
    SelectPet(0);
    Press("setOff");
    EXPECT_EQ(SelectedArea(), "Area 5");
    SelectPet(0);
    EXPECT_EQ(Toast(), "The pets are still out exploring.");
    Press("areas/content/cell1");
    // The first round sends a party from Area 2, after which the selection moves on to Area 3 for
    // the second. It then reaches Area 4, whose party is already out, so there is no button to set
    // off.
    for (int n : {1, 2}) {
        SelectPet(n);
        Press("setOff");
    }
    EXPECT_EQ(SelectedArea(), "Area 4");
    EXPECT_FALSE(Seen("setOff"));
    Press("areas/content/cell0");
    // Six cells are pressed, and the sixth pet is turned away. The party of five is then refused
    // as well, because three are already out.
    for (int n = 3; n <= 8; ++n) SelectPet(n);
    EXPECT_EQ(Toast(), "Up to five pets can go together.");
    Press("setOff");
    EXPECT_EQ(Toast(), "All teams are out exploring.");

    Press("pages/nextButton");
    // Stage 1050 is 10-50, so the first area of this page is still closed.
    Press("setOff");
    EXPECT_EQ(Toast(), "Unlocks after stage 11-50.");
    Press("pages/nextButton");  // Back to the first page, which lists its areas anew.
    // The busy areas come in the order in which their parties set off, 4, 2 and 3, followed by the
    // free ones.
    EXPECT_EQ(
        RowText(0, "nameText") + RowText(1, "nameText") + RowText(2, "nameText") + RowText(3, "nameText"),
        "Area 4Area 2Area 3Area 1");
    ExpectViewFits("expeditions_many");
    ExpectHelpFits("Pets", "expeditions_help");
    Press("areas/content/cell0");
    Press("callBack");
    EXPECT_TRUE(GetExpeditionStates()[0].isSearching) << "the game asks first";
    ExpectViewFits("expeditions_call_back");
    Press("questionPopup/yes");
    EXPECT_FALSE(GetExpeditionStates()[0].isSearching);

    Clock::Advance(36 * 60);  // Area 2 takes 35 minutes and gets selected then. Area 3 takes 40.
    Run(1.1);
    EXPECT_EQ(std::pair(SelectedArea(), RowText(1, "note")),
              std::pair(std::string("Area 2"), std::string("Back home!")));
    // Selecting another row first makes sure that returning to the tab picks Area 2 anew, rather
    // than keeping an old selection.
    Press("areas/content/cell0");
    Press("tabPets");
    Press("tabExpeditions");
    EXPECT_EQ(SelectedArea(), "Area 2") << "its rewards still wait";
    Press("areas/content/cell3");
    SelectPet(8);
    Press("setOff");
    Clock::Advance(36 * 60);  // Now all three teams are back.
    Run(1.1);
    Press("areas/content/cell2");
    Press("setOff");
    EXPECT_EQ(Toast(), "Some pets are back. Claim their rewards first.");
    EnterAgain();
    // A party that has returned keeps `isSearching` until its rewards are claimed, so all three
    // still count.
    EXPECT_EQ(CountIf(GetExpeditionStates(), [](const cPetSearch& party) { return party.isSearching; }), 3);
}

}  // namespace

/*
 * Plays the wardrobe screen by pressing widgets named by their paths, then compares the figure on
 * the stage, the texts and badges, and the looks stored for the hero. Selecting a tile dresses the
 * figure on the stage, while HeroLooks::OfPlayer() changes after a successful apply. Each test
 * starts with EnterAs, which sets the goods the player owns, and the later steps of a test build
 * on the looks left by the earlier ones.
 */
#include "store/families/wardrobe.h"
#include "assets/looks/avatar.h"
#include "engine/draw/camera.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/canvas.h"
#include "tests/growth/screen_text_fixture.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/screens/router.h"

namespace {

constexpr int WeaponSkinsView = 43100;

class WardrobeTest : public ScreenTextFixture {
protected:
    // Selects the outfit or weapon skin with this id. Each set has two.
    void SelectTile(int id) {
        // Ids start at 1 and fill the cells in pairs. Id 3 gives (3 - 1) / 2 = 1 and (3 - 1) % 2 =
        // 0, so cell1/tile0; id 12 gives cell5/tile1.
        Press("Wardrobe/sheet/sets/content/cell" + std::to_string((id - 1) / 2) + "/pieces/tile" +
              std::to_string((id - 1) % 2));
    }
    static bool StageShowsOutfit(int outfit) {
        const SkeletonView& figure = World::Find("Wardrobe/stage/avatar")->Get<Avatar>()->Figure();
        return figure.Outfit() == SkeletonData::Load("outfit/" + std::to_string(outfit));
    }
};

// While the hero tries clothes on, the battle's fighters and effects are hidden. Its background stays.
TEST_F(WardrobeTest, TheHeroIsAloneOnTheStage) {
    EnterAs({});
    const auto sees = [](const char* layer) { return (Camera::Main()->layerMask & LayerMask(layer)) != 0; };
    // The order matters: the second pass goes back from the screen that the first pass opened, and
    // expects each layer to return.
    for (const bool open : {true, false}) {
        if (open)
            OpenScreen("Wardrobe");
        else
            Back();
        EXPECT_TRUE(sees("BG"));
        for (const char* layer : {"Character", "Hero", "Effect"}) EXPECT_EQ(sees(layer), !open) << layer;
        EXPECT_EQ(World::Find("overField")->Get<Canvas>()->IsEnabled(), !open);
    }
}

TEST_F(WardrobeTest, TheHeroTriesOnAnythingAndKeepsOnlyWhatIsApplied) {
    EnterAs({.goods = "Outfit, 2, 1; Outfit, 4, 1; WeaponSkin, 3, 1"});
    OpenScreen("Wardrobe");
    Press("apply");
    EXPECT_EQ(Toast(), "You're already wearing this.");
    SelectTile(3);
    EXPECT_TRUE(StageShowsOutfit(3));
    Press("apply");
    EXPECT_EQ(Toast(), "You don't have this one yet.");

    SelectTile(4);
    EXPECT_READS("Wardrobe/sheet/detail/lines", "Health bonus|+3.00%|Set bonus 1 / 2|Health bonus|+10.00%|");
    ExpectViewFits("wardrobe_outfits");
    // The server refuses the first apply, so the stored looks must still be the default ones. The
    // second apply goes through and moves the tick from outfit 1 to outfit 4.
    RefuseOnce("costume/outfit");
    Press("apply");
    Back();
    EXPECT_EQ(HeroLooks::OfPlayer(), HeroLooks{});
    Press("apply");
    EXPECT_TRUE(Seen("sets/content/cell1/pieces/tile1/tick") &&
                !Seen("sets/content/cell0/pieces/tile0/tick"));

    // Outfit 2 is owned but not applied. Changing the tab drops it, and the stage returns to
    // outfit 4.
    SelectTile(2);
    Press("tabWeaponSkins");
    EXPECT_TRUE(StageShowsOutfit(4));
    SelectTile(3);
    ExpectViewFits("wardrobe_weapons");
    // The answer to this request gets lost, so the looks are awaited instead of being checked
    // right after the press.
    LoseAnswerOnce("costume/weapon");
    Press("apply");
    EXPECT_TRUE(Until([] { return HeroLooks::OfPlayer() == HeroLooks{4, 3}; }));

    // Outfits 2 and 4 and weapon skin 3 give 1 + 3 + 2 % of attack. The outfits also give 1 + 3 % of health,
    // and the set of outfits 1 and 2 gives 5 %.
    Press("totalsButton");
    ExpectViewFits("wardrobe_totals", [this] {
        Back();
        Press("totalsButton");
    });
    EXPECT_READS("popups", "Attack bonus|+6.00%|Health bonus|+9.00%|");
    ComeBack();
    EXPECT_EQ(HeroLooks::OfPlayer(), (HeroLooks{4, 3}));
}

TEST_F(WardrobeTest, BadgesLeadToWhatIsNewUntilItWasTriedOn) {
    EnterAs({});
    DataHandler::wardrobe.weaponSkins.Add(12);
    GameScreen& wardrobe = *Screens::Find("Wardrobe");
    EXPECT_TRUE(wardrobe.HasBadge());
    Router::Jump(eMoveType::CostumeCloth);
    Run(0.4);
    EXPECT_TRUE(Seen("tabWeaponSkins/badge") && !Seen("tabOutfits/badge"));
    Router::Jump(eMoveType::CostumeWeapon);
    Run(0.4);
    EXPECT_EQ(wardrobe.TopViewCode(), WeaponSkinsView);
    // Skin 12 lies in cell5, so the list has to be moved there before its tile can be seen or
    // pressed. This is repeated after each return to the tab.
    const auto scroll = [] { World::Find("Wardrobe/sheet/sets")->Get<RecyclingView>()->JumpTo(5); };
    scroll();
    EXPECT_TRUE(Seen("sets/content/cell5/pieces/tile1/sign"));
    Press("tabOutfits");
    // Seeing the sign on the tile isn't enough to clear the badge. It goes once skin 12 is
    // selected.
    EXPECT_TRUE(wardrobe.HasBadge());
    Press("tabWeaponSkins");
    scroll();
    SelectTile(12);
    EXPECT_FALSE(wardrobe.HasBadge());
}

}  // namespace

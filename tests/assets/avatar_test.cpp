/*
 * Checks how avatars get their looks, play gestures and walk about, and how levels map to masks
 * and robots. The first test drives the shared loader alone and answers its requests by hand. The
 * others put an avatar into an empty scene, change its looks or the player's data, and let time
 * pass with Step before they look at the figure, because looks load over some frames.
 */
#include "assets/looks/avatar.h"
#include "assets/looks/dresser.h"
#include "assets/looks/wandering_avatar.h"
#include "engine/skeleton/skeleton_view.h"
#include "store/families/masks.h"
#include "store/families/wardrobe.h"
#include "store/upkeep/loading.h"
#include "tests/engine/empty_game_fixture.h"

namespace {

// Holds the unanswered requests in the order they were made, so that the test can answer them late
// or in another order.
std::vector<SharedLoader<std::string>::Callback> requests;

TEST(SharedLoaderTest, LoadsOnceAndCallsOnlyThoseThatKeepTheirGuard) {
    using Loads = SharedLoader<std::string>;
    Loads loads([](int, Loads::Callback done) { requests.push_back(std::move(done)); });
    std::string log;
    const auto logWith = [&log](const char* name) {
        return [&log, name](const std::string& look) { log += name + look; };
    };
    // Both ask for look 3 while it is loading, so they share one request.
    Loads::Guard a = loads.Load(3, logWith("a")), b = loads.Load(3, logWith("b"));
    ASSERT_EQ(requests.size(), 1u);
    // Assigning the new guard drops the old one, and with it the callback of "a" for look 3. The
    // answers then come in reverse order, and the log gets "a4" and then just "b3".
    a = loads.Load(4, logWith("a"));  // Asks for another look before look 3 has loaded.
    requests[1]("4");
    requests[0]("3");
    EXPECT_EQ(log, "a4b3");

    // Look 3 is still held by "b", so "a" is called at once and no request is made.
    a = loads.Load(3, logWith("a"));
    EXPECT_EQ(log, "a4b3a3");
    EXPECT_EQ(requests.size(), 2u);
    b = loads.Load(4, logWith("b"));  // Look 4 was dropped with its last guard.
    EXPECT_EQ(requests.size(), 3u);
    EXPECT_TRUE(b.IsLoading());
    // Dropping the guard during the load cancels the callback: the answer below must leave the log
    // unchanged.
    b = {};
    requests[2]("4");
    EXPECT_EQ(log, "a4b3a3");
}

class AvatarTest : public EmptyGameFixture {
protected:
    void SetUp() override {
        EmptyGameFixture::SetUp();
        DataHandler::LoadMakeupTable(dMakeup::BuiltIn(), {});
        // The first list holds outfits and the second weapons. Number 99 is in both so that a test
        // can ask for looks that fail to load.
        DataHandler::LoadCostumeTable({{.id = 1}, {.id = 4}, {.id = 99}}, {{.id = 1}, {.id = 5}, {.id = 99}});
        avatar = World::SceneRoot()->AddChild("avatar")->Add<Avatar>();
        Step(0.1);
    }
    void TearDown() override {
        EmptyGameFixture::TearDown();
        // The tables are shared by all tests in the process, so they are emptied for the next one.
        DataHandler::ResetAll();
    }
    std::string Clip() { return avatar->Figure().Data()->ClipName(avatar->Figure().Clip()); }
    std::string SpriteIn(const char* slot) {
        const SpriteRef sprite = avatar->Figure().SlotSprite(avatar->Figure().Data()->FindSlot(slot));
        return sprite ? sprite->name : "";
    }

    Avatar* avatar = nullptr;
};

TEST_F(AvatarTest, ShowsThePlayersLooksUntilItIsGivenOthers) {
    EXPECT_EQ(SpriteIn("mask"), "");
    DataHandler::WearSkins(4, 5);
    DataHandler::SetMakeupState(cMakeup{.lv = 11});  // The second mask is worn from level 11.
    Step(0.1);
    EXPECT_EQ(avatar->Figure().Outfit(), SkeletonData::Load("outfit/4"));
    EXPECT_TRUE(avatar->HeroDresser()->Describe().starts_with("outfit 4: on, loading false, worn by 1\n"));
    EXPECT_EQ(SpriteIn("weapon"), "w5");
    EXPECT_EQ(SpriteIn("mask"), "2");

    avatar->Show({.outfit = 1, .weapon = 1});
    // The player's skins are put on again to show that the avatar no longer follows them after
    // Show.
    DataHandler::WearSkins(4, 5);
    Step(0.1);
    EXPECT_EQ(avatar->Figure().Outfit(), SkeletonData::Load("outfit/1"));
    EXPECT_EQ(SpriteIn("weapon"), "w1");
    EXPECT_EQ(SpriteIn("mask"), "");
}

TEST_F(AvatarTest, KeepsItsLooksWhenALoadFailsOrIsOutdated) {
    avatar->Show({.outfit = 4, .weapon = 5});
    Step(0.1);
    // No time passes between these two calls, so look 1 is outdated before it can appear. Look 99
    // then fails, and the avatar counts as wearing 99 while its figure still shows outfit 4 and
    // weapon 5.
    avatar->Show({.outfit = 1, .weapon = 1});
    avatar->Show({.outfit = 99, .weapon = 99});  // There are no pictures of these.
    Step(0.1);
    const std::string looks = avatar->HeroDresser()->Describe();
    EXPECT_TRUE(looks.starts_with("outfit 99: on, loading false")) << looks;
    EXPECT_NE(looks.find("\nweapon 99: on, loading false"), std::string::npos) << looks;
    EXPECT_EQ(avatar->Figure().Outfit(), SkeletonData::Load("outfit/4"));
    EXPECT_EQ(SpriteIn("weapon"), "w5");

    avatar->Show({.outfit = 1, .weapon = 1});
    // The figure changes while outfit 1 is still wanted. The pet must not get the outfit when that
    // load ends.
    avatar->ShowFigure(Figures::Pet(3));
    Step(0.1);
    EXPECT_EQ(avatar->Figure().Data(), SkeletonData::Load("pet/3"));
    EXPECT_EQ(avatar->Figure().Outfit(), nullptr);
}

TEST_F(AvatarTest, FinishesEveryGestureWhileGameTimeStandsStill) {
    // At scale 0 a gesture that ran on game time would never end.
    Time::SetScale(0);
    using enum Avatar::Gesture;
    for (const auto& [gesture, clip] :
         {std::pair{Enter, "warp_in"}, {Pose, "ceremony"}, {MaskSlip, "mask_slip"}, {Hop, "idle"}}) {
        avatar->Play(gesture);
        Step(0.1);
        EXPECT_EQ(Clip(), clip);
        // Hop has no clip of its own and stays in "idle", so its glow is what shows that it plays.
        EXPECT_EQ(avatar->Figure().glow.a > 0, gesture == Hop);
        Step(1.5);
        EXPECT_EQ(Clip(), "idle");
        EXPECT_EQ(avatar->Figure().glow.a, 0);
    }
    // The scale is global and would otherwise stop time for later tests.
    Time::SetScale(1);
}

TEST_F(AvatarTest, WalksFromEdgeToEdgeAndTalksNowAndThen) {
    Object* square = World::SceneRoot()->AddChild("square");
    Object* bystander = square->AddChild("bystander");
    avatar->object->SetParent(square);
    auto* wanderer = avatar->object->Add<WanderingAvatar>();
    int talks = 0;
    wanderer->onTalk = [&talks] { ++talks; };
    const Rect area{-150, -40, 300, 80};
    wanderer->MoveTo({0, 1});
    wanderer->WalkAbout(area);

    int walks = 0;
    for (int tenth = 0; tenth < 1200; ++tenth) {  // Tenths of a second.
        const Vec2 before = avatar->object->AnchoredPosition();
        const bool walked = Clip() == "move";
        Step(0.1);
        const Vec2 position = avatar->object->AnchoredPosition();
        ASSERT_TRUE(area.Contains(position));
        // A step of 0.1 seconds allows 230 * 0.1 = 23 points, and the remaining 0.1 is for
        // rounding.
        ASSERT_LE((position - before).Length(), 23.1f);  // It walks 230 points a second.
        if (position.y != 0) {                           // The one that stands lower is drawn in front.
            ASSERT_EQ(avatar->object->Index() > bystander->Index(), position.y < 0);
        }
        // A walk is counted in the step in which the clip changes from "move" to another.
        if (!walked || Clip() == "move") continue;
        ++walks;
        // A walk ends on the border of the area, which runs from -150 to -150 + 300 = 150 across
        // and from -40 to -40 + 80 = 40 upwards.
        EXPECT_TRUE(std::abs(position.x) == 150 || std::abs(position.y) == 40);
    }
    // These are the counts for two minutes. The avatar rests for one to five seconds between walks. Every
    // four to seven seconds it gets a chance to talk, and uses two of three.
    EXPECT_NEAR(walks, 32, 10);
    EXPECT_NEAR(talks, 12, 6);

    wanderer->StopWalking();
    const Vec2 position = avatar->object->AnchoredPosition();
    const int before = talks;
    Step(20);
    wanderer->Talk();
    EXPECT_EQ(avatar->object->AnchoredPosition(), position);
    // The one talk comes from the direct call, so this also shows that the 20 seconds after
    // StopWalking brought none.
    EXPECT_EQ(talks, before + 1);
}

// Level 10 is the last for mask 1, level 11 the first for mask 2, and beyond level 50 it stays at
// 5. The looks of robots are numbered on: robot 2 starts at 5, and level 15 adds 15 / 5 = 3, which
// gives 8.
TEST_F(AvatarTest, MasksAndRobotsChangeWithTheirLevels) {
    // There are five masks, for ten levels each.
    for (const auto& [level, mask] : {std::pair{0, 0}, {1, 1}, {10, 1}, {11, 2}, {50, 5}, {999, 5}})
        EXPECT_EQ(Figures::MaskOfLevel(level), mask) << level;
    // Each robot has four looks, and gets the next one every five levels.
    for (const auto& [robot, level, look] :
         {std::tuple{1, 0, 1}, {1, 4, 1}, {1, 5, 2}, {1, 15, 4}, {2, 0, 5}, {2, 15, 8}})
        EXPECT_EQ(Figures::Robot(robot, level), "guardian/" + std::to_string(look));
}

}  // namespace

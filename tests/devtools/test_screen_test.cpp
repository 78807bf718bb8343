/*
 * Tests the developers' screens in a running game, from the test window with its buttons to the
 * damage table and the color sheet. A test enters as a player, opens the window through OpenTools,
 * presses buttons and then compares the store's globals or the labels on the screen. Some tests
 * make the server refuse a request or lose its answer, to see that the game recovers. The first
 * test turns the release option on and checks that players get none of these tools.
 */
#include "assets/looks/avatar.h"
#include "data/records/answers/player.h"
#include "data/records/common_records.h"
#include "data/records/player.h"
#include "data/records/test_api.h"
#include "devtools/test_overlay.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "tests/devtools/color_counter.h"
#include "tests/modes/modes_fixture.h"
#include "ui/popups/toast.h"

using namespace DataHandler;

namespace {

// Runs the game as a developers' build, because the tools don't exist in a release.
class DeveloperToolsTest : public ModesFixture {
protected:
    void SetUp() override {
        ModesFixture::SetUp();
        // Has to be set before a test enters the game, as the option decides whether the tools are
        // there.
        options.isRelease = false;
    }
    void OpenTools(HeadStart player = {}) {
        EnterAs(std::move(player));
        OpenScreen("Test");
    }
    // Being static, it can be called from lambdas that capture nothing, such as the one given to
    // Until.
    static bool Paused() { return BattleManager::CurrentBattle().combat.field.IsPaused(); }
};

// Sends a request that only a developers' server answers.
class Intruder : public GameScreen {
public:
    // Keeps this value until an answer has arrived, so a request that is still under way can't
    // pass for a refused one.
    eErrorCode refusal = eErrorCode::NONE;
    // A coroutine: it waits at co_await, and the caller gets control back before the answer is
    // there. The test must let the game run before it reads the refusal.
    Routine Ask() {
        Request request(*this);
        const auto answer = co_await request.Send(TestApi::ResetAllGoods, {});
        refusal = request.Error().code;
    }
};

TEST_F(DeveloperToolsTest, PlayersReachNoneOfThem) {
    options.isRelease = true;
    EnterAs({.goods = "Currency, FreeGems, 100"});
    const ScreenId tools[] = {"Test", "Colors"};
    for (const ScreenId tool : tools) EXPECT_FALSE(Screens::Find(tool)) << tool.Row().name;
    EXPECT_FALSE(World::FindFirst<TestOverlay>());
    EXPECT_FALSE(BattleManager::CurrentBattle().combat.meter.enabled);
    Tap("openMenu");
    EXPECT_FALSE(Seen("openTest"));
    EXPECT_TRUE(Seen("openSettings"));

    // Sends the request without any button, since hiding the tools alone wouldn't keep the server
    // from answering.
    auto* intruder = World::SceneRoot()->AddChild("intruder")->Add<Intruder>();
    intruder->Ask();
    Run(1);
    EXPECT_EQ(intruder->refusal, eErrorCode::NO_SUCH_PATH);
    // The refused request must not have reset anything, so the gems from the start are still
    // there.
    EXPECT_GE(Goods->diaFree, 100);
    client.Close();

    // A scene is refused with or without its folder in the name.
    for (const char* scene : {"platformer", "devtools/platformer", "tint"}) {
        std::string error;
        options.firstScene = scene;
        EXPECT_FALSE(client.Start(options, error)) << scene;
        EXPECT_NE(error.find("is for developers"), std::string::npos) << error;
    }
    // The options still name "tint", the last scene of the loop. The same start that was refused
    // in a release now succeeds.
    options.isRelease = false;
    std::string error;
    EXPECT_TRUE(client.Start(options, error)) << error;
    Run(0.5);
    EXPECT_TRUE(World::Find("buttons/plume"));  // Developers can open the last scene, "tint".
}

TEST_F(DeveloperToolsTest, ButtonsShowStatisticsAndOutfitsAndHideTheInterface) {
    OpenTools();
    Press("Test/window/statistics");
    EXPECT_EQ(Toast(), "Test Mode On");
    Press("hideInterface");
    // Shifts the bit of the object's layer down to the lowest place and tests it. For layer 5 that
    // is bit 5 of the visible layers.
    const auto drawn = [](const char* path) { return Canvas::visibleLayers >> World::Find(path)->layer & 1; };
    EXPECT_FALSE(drawn("Test/window") || drawn("openMenu"));
    // With the interface hidden, going back shows it again and leaves the test window open.
    Back();
    EXPECT_TRUE(drawn("Test/window") && Seen("Test/window"));
    Press("costume");
    EXPECT_TRUE(Says("messagePopup/message").starts_with("outfit 1: on"));
    Press("messagePopup/yes");
    Back();
    // The statistics stay on the screen after the window is closed, until the button is pressed a
    // second time.
    EXPECT_TRUE(Seen("statistics/frames") && Seen("openMenu"));
    OpenScreen("Test");
    Press("Test/window/statistics");
    EXPECT_EQ(Toast(), "Test Mode Off");
    Back();
    EXPECT_FALSE(Seen("statistics/frames"));
}

TEST_F(DeveloperToolsTest, CurrenciesCanBeResetTogetherOrOneByOneAndStayReset) {
    OpenTools({.goods = "Currency, FreeGems, 100; Currency, Pudding, 50; Currency, LevelPoint, 9"});
    AddGold(5000);
    Press("noGold");
    EXPECT_EQ(Toast(), "Reset Complete");
    EXPECT_LT(Goods->gold, 5000);  // The battle goes on and may have earned some again.
    // The answer to the first attempt gets lost, so the gems can only become 0 here if the game
    // copes with that within the second that follows.
    LoseAnswerOnce("test/resetpropertybyid");
    Press("currencies/content/cell0");  // Resets the free gems only.
    Run(1);
    EXPECT_EQ(std::pair(Goods->diaFree, Goods->pudding >= 50), std::pair(0, true));

    // A refused request must leave the goods alone and tell the player about it.
    RefuseOnce("test/resetproperty");
    Press("resetGoods");
    EXPECT_GE(Goods->pudding, 50);
    EXPECT_TRUE(IsShown("Test Property Fail."));
    while (Seen("popups/messagePopup") || Seen("popups/messagePopup (1)")) Back();
    // Far more than the battle can earn in the meantime, so any smaller amount later on proves
    // that the gold was reset.
    AddGold(5'000'000);
    // Removes older toasts, as the "Reset Complete" of an earlier press would end the wait below
    // too soon.
    Toast::CloseAll();
    LoseAnswerOnce("test/resetproperty");
    Press("resetGoods");
    ASSERT_TRUE(Until([] { return Toast() == "Reset Complete"; }, 5))
        << "the request is repeated after its answer was lost";
    EXPECT_EQ(std::pair(Goods->pudding, Goods->point), std::pair(0, 0));
    EXPECT_LT(Goods->gold, 5'000'000);
    // After coming back the amounts must still be reset, not only in the store of the session that
    // asked for it.
    ComeBack();
    EXPECT_EQ(Goods->pudding, 0);
    EXPECT_LT(Goods->gold, 5'000'000);
}

TEST_F(DeveloperToolsTest, MissionsBeginAnewAndAFailedRequestLetsTheBattleGoOn) {
    OpenTools();
    ComeBack();
    // Edits the player on the server. The game's own store learns of it only by coming back, which
    // the ASSERT below confirms.
    client.Server().EditPlayers([](Player& player) { player.play.playRecordTotal->missionLv = 7; });
    ComeBack();
    ASSERT_EQ(PlayerTotalRecord->missionLv, 7);
    OpenScreen("Test");
    RefuseOnce("test/resetmission");
    Press("resetMissions");
    EXPECT_TRUE(IsShown("Reset Mission Fail."));
    while (Seen("popups/messagePopup") || Seen("popups/messagePopup (1)")) Back();
    // The request pauses the battle, so a refusal has to let it go on.
    EXPECT_TRUE(Until([] { return !Paused(); }, 5));

    AddGold(1'000'000);
    LoseAnswerOnce("test/resetmission");
    Press("resetMissions");
    // After a success the battle stays paused, and confirming the message quits the game. The new
    // missions are there on the next entry.
    EXPECT_TRUE(Paused());
    Press("messagePopup/yes");
    EXPECT_TRUE(World::IsQuitting());
    EnterAgain();
    EXPECT_LT(PlayerTotalRecord->missionLv, 2);
    EXPECT_GE(Goods->gold, 1'000'000) << "everything else is saved before the missions are reset";
}

TEST_F(DeveloperToolsTest, TheTableShowsWhatEachSkillHasDone) {
    OpenTools({.rich = true});
    Press("Test/window/statistics");
    Back();
    Press("meter");
    Combat& combat = BattleManager::CurrentBattle().combat;
    // Puts skills 1, 2 and 3 into the first three slots of the preset in use, so that the battle
    // has something to measure.
    for (const int slot : {0, 1, 2}) FillSkillSlot(PlayData->usePreset, slot, slot + 1);
    // The call only toggles, so it would turn automatic use off if it were already on.
    if (!combat.skills.IsAutomatic()) combat.skills.ToggleAutomatic();
    const DamageMeter& meter = combat.meter;
    // Skills need time to hit, so this waits up to 120 seconds for the first entry with a hit. The
    // ASSERT keeps the code below from reading an empty list.
    ASSERT_TRUE(Until([&] { return !meter.Skills().empty() && meter.Skills()[0].hits > 0; }, 120));
    // Gives the table time to show the newest numbers before they are compared.
    Run(0.1);
    // A reference to the live totals, not a copy. No time may pass between here and the
    // comparisons, or the labels could lag behind.
    const SkillTotals& totals = meter.Skills()[0];
    // Rows are found by the skill's slot and not by its place in the list of totals.
    const auto value = [&](int column) {
        const Object* found = World::Find("table/rows")->Child(totals.slot)->Child("values")->Child(column);
        return found->Get<Label>()->Text();
    };
    EXPECT_EQ(value(2), std::to_string(totals.uses));
    EXPECT_EQ(value(5), std::to_string(totals.hits));
    EXPECT_NE(value(0), "") << "the total damage is missing";
    EXPECT_LT(World::Find("TestOverlay/table")->WorldRect().Top(),
              World::Find("openQuests/label")->WorldRect().y)
        << "the table mustn't cover the quest button's label";
    ExpectViewFits("damage_meter");
}

TEST_F(DeveloperToolsTest, ColorsReturnToTheAppliedOnes) {
    OpenTools();
    Press("openColors");
    EXPECT_EQ(Says("plume/red/value") + " " + Says("plume/green/value") + " " + Says("eyes/blue/value"),
              "165 150 206")
        << "the initial colors";
    const auto scarfParts = [](uint32_t color) {
        return ColorCounter::In(World::Find("Colors/stage/avatar")->Get<Avatar>()->Figure(), color);
    };
    EXPECT_EQ(scarfParts(0xff7cc0), 3);
    // Half of 255 is 127.5, which is shown as 128, or 80 in hexadecimal. The scarf's green goes
    // from 7c to 80 and its three parts change at once, before anything is applied.
    World::Find("scarf/green/slider")->Get<Slider>()->Set(0.5f);
    EXPECT_EQ(Says("scarf/green/value"), "128");
    EXPECT_EQ(scarfParts(0xff80c0), 3);
    Press("Colors/sheet/apply");
    // This change is never applied, so leaving the screen must drop it. Opened again, the sheet
    // shows 128 and not 255.
    World::Find("scarf/green/slider")->Get<Slider>()->Set(1);
    EXPECT_EQ(Says("scarf/green/value"), "255");
    ExpectViewFits("colors");
    Back();
    EXPECT_TRUE(Seen("Test/window"));
    ExpectViewFits("tools");
    Press("openColors");
    EXPECT_EQ(Says("scarf/green/value"), "128");
}

}  // namespace

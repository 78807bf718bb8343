/*
 * Fills the data, opens the holdings screen by name and follows taps on tiles, a tab and the close
 * button through to the detail's name.
 */
#include "data/store/goods.h"
#include "data/store/loading.h"
#include "tests/ui/ui_fixture.h"
#include "ui/screens/screens.h"

TEST_F(UiFixture, HoldingsShowWhatIsHeldAndWhatIsChosen) {
    DataHandler::FillFromBuiltIn();
    DataHandler::AddGold(1234);
    const Object* window = ScreenFile::Load("screens/holdings", World::Root())->Child("window");
    const auto name = [&] { return window->Find("detail/name")->Get<Label>()->Key(); };
    // Tiles are looked up anew on each call, so the same paths serve both tabs.
    const auto part = [&](const std::string& path) { return window->Find("goods/content/" + path); };
    Screens::Open("Holdings");
    Step();
    EXPECT_EQ(name(), "currency3");
    EXPECT_TRUE(part("tile0/none")->Active());  // no gems
    EXPECT_FALSE(part("tile1/none")->Active());
    EXPECT_TRUE(Tap(part("tile1")));
    EXPECT_EQ(name(), "currency11");
    EXPECT_FALSE(part("tile0/select")->Active());
    EXPECT_TRUE(part("tile1/select")->Active());

    EXPECT_TRUE(Tap(window->Find("tabs/tickets")));
    EXPECT_EQ(name(), "item301");
    // Six tickets fill tile0 to tile5, so tile6 is the first one without goods.
    EXPECT_FALSE(part("tile6")->Active());
    EXPECT_TRUE(Tap(part("tile5")));
    EXPECT_EQ(name(), "item350");
    EXPECT_TRUE(Tap(window->Child("close")));
    EXPECT_FALSE(Screens::IsOpen("Holdings"));
    // The data is shared, and this test has no TearDown of its own to clear it.
    DataHandler::ResetAll();
}

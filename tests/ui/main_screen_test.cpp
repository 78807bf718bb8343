/*
 * Tests the main screen by driving the real popups, router and HUD together with sample screens
 * that stand in for the game's own. The fixture loads the battlefield and then the main screen,
 * and each test opens views through their static Open functions or by tapping objects found by
 * path. Results are mostly read back as view codes: Views::TopCode tells what lies on top, and
 * Views::Back closes one view and returns its code, or 0 if there was nothing to close. The store,
 * the router's hooks, the log sink and the visible layers are static, so what a test changes there
 * has to be put back by the test or by TearDown.
 */
#include "core/format_string.h"
#include "data/records/armor.h"
#include "data/records/boxes.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "engine/ui/graphics.h"
#include "main_layer/hud.h"
#include "main_layer/quit_popup.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/upkeep/loading.h"
#include "tests/ui/sample_screen.h"
#include "tests/ui/ui_fixture.h"
#include "ui/kit/developer_log.h"
#include "ui/kit/effects/fade.h"
#include "ui/popups/goods_info_popup.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/help_popup.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/item_buy_popup.h"
#include "ui/popups/item_use_popup.h"
#include "ui/popups/materials_popup.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/odds_popup.h"
#include "ui/popups/offline_popup.h"
#include "ui/popups/owned_effects_popup.h"
#include "ui/popups/popup_layer.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/rank_reward_popup.h"
#include "ui/popups/rarity_check_popup.h"
#include "ui/popups/rarity_rate_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/router.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/views.h"

// Codes of views.
constexpr int Sleep = 2, Help = 3, Message = 11, Question = 12, Quit = 99, Bag = 30100, Pass = 50000;

// The whole main screen over an empty battlefield.
class MainScreenTest : public UiFixture {
protected:
    // The assertions matter for more than the report: Get dereferences main unchecked, and
    // googletest skips the test body after a fatal failure in SetUp.
    void SetUp() override {
        UiFixture::SetUp();
        DataHandler::FillMissingFromBuiltIn();
        ASSERT_TRUE(ScreenFile::Load("field", World::SceneRoot()));  // Some buttons need the battle.
        main = ScreenFile::Load("main", World::SceneRoot());
        ASSERT_TRUE(main);
        Step();
    }
    // The fixture is torn down first and the store reset after it. Tests write straight into the
    // store, for example usePreset, the gold or the opening gift, and the next test must not
    // inherit that.
    void TearDown() override {
        UiFixture::TearDown();
        DataHandler::ResetAll();
    }

    // Looks the path up from main. A wrong path throws with the path in its text, so the test
    // fails with a readable reason instead of a null access. With T left out it returns the object
    // itself; otherwise T must be a component that the object has.
    template <class T = Object>
    T& Get(std::string_view path) {
        Object* object = main->Find(path);
        if (!object) throw std::runtime_error("no " + std::string(path));
        if constexpr (std::is_same_v<T, Object>)
            return *object;
        else
            return *object->Get<T>();
    }
    std::string Text(std::string_view path) { return Get<Label>(path).Text(); }
    bool IsPopupLayerDrawn() { return Get<Canvas>("popups").IsEnabled(); }

    Object* main = nullptr;
};

// Opens 19 views in a mixed order and closes them one by one. The help popup opens before the
// other popups and yet closes first, while the quit popup opens second and closes after all
// others, since the order on the screen decides and not the order of opening.
TEST_F(MainScreenTest, TheBackKeyClosesFromTheTopDown) {
    SampleScreen::Add("Shop").Open();
    SampleScreen::Add("Mail").Open();
    const nGoods gold(GoodsType::Currency, Currency::Gold, 5), box(GoodsType::Box, 1, 1);
    const cArmor cap{.id = 1, .type = GoodsType::ArmorCap, .rarity = 1, .lv = 1};
    Screens::Open("Menu");
    HelpPopup::Open("…");
    QuitPopup::Open();
    OfflinePopup::Open(100, {gold});
    OwnedEffectsPopup::Open("", {});
    RarityRatePopup::Open();
    OddsPopup::Open({.getPage = [](int) { return OddsPage(); }});
    RarityCheckPopup::Open({}, {});
    ItemBuyPopup::Open({.goods = {box}, .price = gold, .countRange = CountRange{}});
    MaterialsPopup::Open({gold, box}, {});
    ItemUsePopup::Open({.armor = cap, .results = {box}}, {});
    InputPopup::Open({}, {});
    RankRewardPopup::Open("", 1, {gold});
    GoodsPopup::Open({gold});
    GoodsInfoPopup::Open(GoodsType::Currency, Currency::Gold);
    QuestionPopup::Open({.message = "?"});
    // Two questions can be open at the same time, which is why code 12 comes twice in the list
    // below.
    QuestionPopup::Open({.message = "??"});
    MessagePopup::Open({.message = "!"});

    // The codes of all these views except the menu, from the top down. Popups keep their order on the screen,
    // whichever opened first.
    for (int code : {3, 11, 12, 12, 21, 22, 23, 24, 32, 34, 36, 41, 42, 43, 44, 98, 99, 48000, 90000}) {
        // TopCode has to be read first, because Back closes the view it reports.
        EXPECT_EQ(Views::TopCode(), code);
        EXPECT_EQ(Views::Back(), code);
    }
    EXPECT_FALSE(IsPopupLayerDrawn());
    EXPECT_EQ(Views::TopCode(), 0);  // It ignores the open menu.
    EXPECT_EQ(Views::Back(), 1);     // The back key closes the menu all the same.
    EXPECT_EQ(Views::Back(), 0);
}

// Back returns the code of the view it dealt with, whether or not that view closed. The four calls
// here return 30102 and then 30100 three times, and only the last one closes the bag, so IsOpen
// has to be checked separately.
TEST_F(MainScreenTest, AScreenClosesItsInnerViewFirstAndOpensAndClosesOnlyIfItMay) {
    SampleScreen& bag = SampleScreen::Add("Bag");
    bag.Open();
    // A code other than the bag's own shows which of the two Back has dealt with.
    constexpr int innerView = Bag + 2;
    bag.innerView = innerView;
    EXPECT_EQ(Views::Back(), innerView);
    // While the bag holds this token it counts as busy and can't be closed. Release ends that,
    // after which canClose alone decides.
    bag.work = bag.KeepBusy();
    EXPECT_EQ(Views::Back(), Bag);  // Back returns the code of the bag, which stays open.
    bag.work.Release();
    bag.canClose = false;
    EXPECT_EQ(Views::Back(), Bag);
    bag.canClose = true;
    EXPECT_EQ(Views::Back(), Bag);
    EXPECT_FALSE(bag.IsOpen());

    // A lock text refuses the opening, and the player gets to see that very text in the upper
    // toast.
    bag.lock = "Clear stage 1-5.";
    EXPECT_FALSE(Screens::Open("Bag"));
    EXPECT_EQ(Text("popups/toastTop/message"), bag.lock);
    EXPECT_FALSE(Screens::Open("Pets"));  // This test has no such screen.
}

TEST_F(MainScreenTest, AnOpenedScreenIsDrawnOnTop) {
    SampleScreen &info = SampleScreen::Add("PlayerInfo"), &summon = SampleScreen::Add("Summon"),
                 &bag = SampleScreen::Add("Bag"), &mail = SampleScreen::Add("Mail");
    // Open and drawn are separate states: a screen that is covered completely stays open, but its
    // canvas is switched off.
    const auto drawn = [](const SampleScreen& screen) { return screen.object->Get<Canvas>()->IsEnabled(); };
    const auto order = [](const SampleScreen& screen) { return screen.object->Get<Canvas>()->Order(); };
    info.Open();
    bag.Open();  // The player info lies above the bag, and closes so that the bag can be seen.
    EXPECT_FALSE(info.IsOpen());
    summon.Open();
    mail.Open();
    Step();
    // The summon screen covers the bag, whereas the mail is only a window over the summon screen.
    EXPECT_TRUE(bag.IsOpen() && !drawn(bag));
    EXPECT_TRUE(drawn(summon) && drawn(mail));  // A window leaves the screen below it in sight.
    EXPECT_GT(order(mail), order(summon));
    EXPECT_FALSE(Get<Canvas>("hudRight").IsEnabled());

    // These two calls close the mail and the summon screen, which brings the bag back into sight.
    // The third call closes the bag, and then the right part of the HUD returns.
    Views::Back();
    Views::Back();
    EXPECT_TRUE(drawn(bag));
    Views::Back();
    Step();
    EXPECT_TRUE(Get<Canvas>("hudRight").IsEnabled());
}

TEST_F(MainScreenTest, AScreenMissingFromTheTableIsLoggedByName) {
    // Static, so that the sink below can write to it without a capture.
    static std::string logged;
    Log::SetSink([](LogLevel, std::string_view text) { logged = text; });
    EXPECT_FALSE(SampleScreen::Add("Casino").Open());
    // The sink is taken away before the check, so no later message can overwrite the text or end
    // up in this test's sink.
    Log::SetSink(nullptr);
    EXPECT_NE(logged.find("Casino"), logged.npos);
    ++errors_;  // This error was expected.
}

TEST_F(MainScreenTest, ABattleIsLeftThroughItsOwnQuestionAndNotByAJump) {
    // Static, so that the hook below can count without a capture.
    static int questions;
    SampleScreen& bag = SampleScreen::Add("Bag");
    // std::exchange installs the test's hook and hands back the old one, which is needed again
    // further down. With these two hooks the router believes that a pet dungeon is being fought.
    const auto oldBattle = std::exchange(Router::currentBattle, [] { return eBattleType::PetDungeon; });
    const auto oldConfirm = std::exchange(Router::confirmLeaveBattle, [] { ++questions; });
    HelpPopup::Open("…");
    EXPECT_FALSE(Router::Jump(eMoveType::Armor));
    EXPECT_EQ(Views::Back(), Help);
    EXPECT_FALSE(bag.IsOpen());
    GoodsInfoPopup::Open(GoodsType::Currency, Currency::Gold);
    Step(1);
    // The button tries another jump, which the battle refuses as well. Afterwards exactly one
    // message is open and the goods popup is gone, so refusals don't pile up.
    EXPECT_TRUE(Tap(&Get("popups/goodsInfoPopup/detail/ways/way/go")));
    EXPECT_EQ(Views::Back(), Message) << "only the refusal is left";
    EXPECT_EQ(Views::TopCode(), 0);
    // During a battle the question is left to the hook, so the count goes up and no popup opens.
    // With the old hooks back in place, the same call opens the quit popup.
    Hud::ConfirmLeave();
    EXPECT_EQ(questions, 1);
    EXPECT_EQ(Views::TopCode(), 0);
    Router::currentBattle = oldBattle;
    Router::confirmLeaveBattle = oldConfirm;
    Hud::ConfirmLeave();
    EXPECT_EQ(Views::TopCode(), Quit);
}

// An accepted press starts a short pause in which further presses do nothing. The second press in
// a row therefore leaves the quit popup open; had it counted, it would have closed the popup and
// returned 0.
TEST_F(MainScreenTest, TheBackKeyIsIgnoredForAMomentAfterAPress) {
    // The step lets a frame handle the key before the result is read.
    auto press = [] {
        Input::PressBack();
        Step();
        return Views::TopCode();
    };
    EXPECT_EQ(press(), 0);  // The key is ignored in the scene's first second.
    Step(1);
    EXPECT_EQ(press(), Quit);
    EXPECT_EQ(press(), Quit);
    Step(0.2);
    {
        // The cover lasts until the end of this block, so the press after the block is the first
        // that can count again.
        auto cover = InputCover::Show();
        EXPECT_EQ(press(), Quit);
    }
    EXPECT_EQ(press(), 0);  // A press that the cover refused starts no new pause.
}

// CloseAll works from the top down and gives up at the first view that remains, so views below
// that one stay open too. The test removes one obstacle after the other and calls it again each
// time.
TEST_F(MainScreenTest, CloseAllStopsAtAViewThatStaysOpen) {
    SampleScreen &notices = SampleScreen::Add("Notices"), &pass = SampleScreen::Add("Pass"),
                 &book = SampleScreen::Add("Book");
    for (SampleScreen* screen : {&book, &pass, &notices}) screen->Open();
    pass.work = pass.KeepBusy();
    // With closesOnYes off, the message stays even when it is confirmed. Only ConfirmGroup gets
    // rid of it, here through the group of popups that were given none.
    MessagePopup::Open({.message = "stays"}, {.closesOnYes = false});
    Views::CloseAll();
    EXPECT_EQ(Views::TopCode(), Message);

    constexpr int noGroup = -1;
    MessagePopup::ConfirmGroup(noGroup);
    Views::CloseAll();
    EXPECT_FALSE(notices.IsOpen());
    EXPECT_EQ(Views::TopCode(), Pass);

    // Back and CloseAll can't close a busy screen, but ForceClose can.
    pass.ForceClose();
    QuestionPopup::Open({.no = [] { QuestionPopup::Open({.message = "Sure?"}); }});
    Views::CloseAll();  // Answers the first question with "no", and stops at the new one.
    EXPECT_EQ(Views::TopCode(), Question);
    EXPECT_TRUE(book.IsOpen());

    // Clears away the question that is still open, so that the next part starts without popups.
    QuestionPopup::DeclineGroup(noGroup);
    // Each of these two popups opens the other when it is declined. CloseAll must not go on for ever.
    std::function<void()> first = [&] {
        ItemBuyPopup::Open({}, {.no = [&] { QuestionPopup::Open({.no = first}); }});
    };
    // Opens the buy popup. Declining it brings up a question whose "no" would run first again, so
    // reaching the check below at all shows that CloseAll ends.
    first();
    Views::CloseAll();
    EXPECT_EQ(Views::TopCode(), Question);
}

TEST_F(MainScreenTest, AmountsFollowTheStoreAndToastsBlockNoTouches) {
    const char* gold = "hudRight/rightTop/amounts/gold/goodsText";
    DataHandler::AddGold(1'234'567);
    Step(1);
    EXPECT_EQ(Text(gold), "1.2B");  // B stands for millions, and A for thousands.
    DataHandler::SpendGold(1'000'000);
    // 234,567 is left. The digits are cut and not rounded, as rounding would give 234.6A. The text
    // is read without a step in between, so spending must update it at once.
    EXPECT_EQ(Text(gold), "234.5A");
    Toast::Open("one");
    // The toast is still showing, and the tap must reach the button all the same.
    EXPECT_TRUE(Tap(&Get("hudRight/rightTop/openMenu")));
}

// A button shows only if its screen exists and the current layout includes it. The menu button
// gathers the badges of the screens inside the menu and keeps its own badge until the last of them
// is gone.
TEST_F(MainScreenTest, AButtonNeedsItsScreenAndBadgesInTheMenuShowOnItsButton) {
    Object& shop = Get("hudRight/rightTop/entries/openShop");
    EXPECT_FALSE(shop.IsActive());
    SampleScreen::Add("Shop");
    Step();
    EXPECT_TRUE(shop.IsActive());
    Hud::SetLayout(HudLayouts::Dungeon);
    EXPECT_FALSE(shop.IsActive());
    Hud::SetLayout(HudLayouts::Stage);

    SampleScreen &book = SampleScreen::Add("Book"), &profile = SampleScreen::Add("Profile");
    book.badge = profile.badge = true;
    ScreenButton::RefreshAll();
    EXPECT_TRUE(Get("hudRight/rightTop/openMenu/badge").IsActive());
    Tap(&Get("hudRight/rightTop/openMenu"));
    Step(0.3);
    // Choosing an entry opens its screen and closes the menu in one go.
    EXPECT_TRUE(Tap(&Get("Menu/rightTop/menu/openBook")));
    EXPECT_TRUE(book.IsOpen());
    EXPECT_FALSE(Screens::IsOpen("Menu"));
    book.badge = false;
    ScreenButton::RefreshAll();
    EXPECT_TRUE(Get("hudRight/rightTop/openMenu/badge").IsActive()) << "a title or an icon can be claimed";
    profile.badge = false;
    ScreenButton::RefreshAll();
    EXPECT_FALSE(Get("hudRight/rightTop/openMenu/badge").IsActive());
}

TEST_F(MainScreenTest, BattlesLockTheOtherSkillSetsAndAClaimedGiftHasNoButton) {
    // Set 2 is in use, so in a dungeon the other five tabs must be locked.
    DataHandler::PlayData->usePreset = 2;
    Hud::SetLayout(HudLayouts::Dungeon);
    for (int i : {0, 1, 2, 3, 4, 5}) {
        // The first tab has no number in its name, and the others are called "skillSet (1)" to
        // "skillSet (5)".
        std::string tab = i ? "skillSet (" + std::to_string(i) + ")" : "skillSet";
        EXPECT_EQ(Get("hudRight/skillBar/sets/" + tab + "/locked").IsActive(), i != 2) << i;
    }
    Step();
    int presses = 0;
    // Replaces the tab's own action by a counter, so the taps change nothing in the store.
    Get<Button>("hudRight/skillBar/sets/skillSet").onClick = [&] { ++presses; };
    Tap(&Get("hudRight/skillBar/sets/skillSet"));
    EXPECT_EQ(presses, 0);
    DataHandler::PlayData->usePreset = 0;  // After a battle, the player's own set is equipped again.
    Hud::SetLayout(HudLayouts::Stage);
    Tap(&Get("hudRight/skillBar/sets/skillSet"));
    EXPECT_EQ(presses, 1);

    SampleScreen::Add("OpeningGift");
    // The latest possible end keeps the gift from running out during the test.
    DataHandler::events.openingGift = dRewardEvent{.id = 1, .endAt = DateTime::Max()};
    Hud::SetLayout(HudLayouts::Stage);
    EXPECT_TRUE(Get("hudRight/rightTop/entries/openOpeningGift").IsActive());
    DataHandler::events.openingGiftState = cRewardEvent{.sid = 1};  // Gift 1 is claimed.
    // The layout stays the same, but setting it again makes the HUD decide anew which entries to
    // show. The gift is now claimed, because the sid of the state equals the id of the event.
    Hud::SetLayout(HudLayouts::Stage);
    EXPECT_FALSE(Get("hudRight/rightTop/entries/openOpeningGift").IsActive());
}

TEST_F(MainScreenTest, TheDeveloperLogKeepsItsLatestLinesAndCanBeShownAlone) {
    DeveloperLog::Print("PAUSE");
    DeveloperLog::Print("REPLAY");
    EXPECT_EQ(Text("effects/log"), "\nPAUSE\nREPLAY");
    // Each line takes five characters with its line break, so a thousand of them make 5000, far
    // over the limit of 1000. The oldest lines are dropped whole, which is why the text still
    // starts with a complete line.
    for (int i = 0; i < 1000; ++i) DeveloperLog::Print("line");
    EXPECT_LE(Text("effects/log").size(), 1000u);
    EXPECT_TRUE(Text("effects/log").starts_with("\nline\n"));
    // The shift binds tighter than the &, so this picks the one bit of the object's layer.
    const auto drawn = [&](std::string_view path) { return Canvas::visibleLayers >> Get(path).layer & 1; };
    EXPECT_FALSE(drawn("effects/log"));
    // Ending with false matters: the visible layers are static, and the main screen would
    // otherwise stay hidden.
    for (bool alone : {true, false}) {
        DeveloperLog::ShowAlone(alone);
        EXPECT_EQ(drawn("effects/log"), alone);
        EXPECT_EQ(drawn("hudRight/rightTop/openMenu"), !alone);
    }
}

TEST_F(MainScreenTest, ANewFadeReplacesTheOneBefore) {
    auto& sheet = Get<Image>("fade/sheet");
    auto freeze = Time::Freeze();  // Fades run in real time.
    Fade::SetColor({1, 0, 0, 0});
    Fade::Out(0.5f);
    Step(0.6);
    EXPECT_FLOAT_EQ(sheet.color.a, 1);
    // While the sheet covers everything, Back closes nothing and returns a code of its own.
    EXPECT_EQ(Views::Back(), Views::CoveredCode);
    Fade::In(0.5f);
    Step(0.3);
    // Starts after 0.3 of the 0.5 seconds of fading in. The full second that follows goes well
    // past the end of the replaced fade, which must no longer switch the canvas off or change the
    // color.
    Fade::Out(0.5f);
    Step(1);
    EXPECT_TRUE(Get<Canvas>("fade").IsEnabled());
    EXPECT_FLOAT_EQ(sheet.color.a, 1);
    Fade::In(0.5f);
    Step(0.6);
    EXPECT_FALSE(Fade::IsOn());
    Fade::In(0.5f);
    Fade::SetColor({0, 0, 0, 0});  // No invisible sheet remains.
    EXPECT_FALSE(Fade::IsOn());

    Fade::OutIn(0.5f, 1);  // Covers the view in half a second, and uncovers it in one.
    // A quarter of a second is half of the way out, so alpha is near 0.5. After another 0.75
    // seconds, one second has passed and half of the way back in is done, so it is near 0.5 again.
    // The whole fade ends after 1.5 seconds.
    Step(0.25);
    EXPECT_NEAR(sheet.color.a, 0.5f, 0.05f);
    Step(0.75);
    EXPECT_NEAR(sheet.color.a, 0.5f, 0.05f);
    EXPECT_TRUE(Fade::IsOn());
    Step(0.6);
    EXPECT_FALSE(Fade::IsOn());
}

TEST_F(MainScreenTest, TheButtonBesideAWindowsAmountsOpensTheMailOverIt) {
    SampleScreen &buffs = SampleScreen::Add("AdBuffs"), &mail = SampleScreen::Add("Mail");
    // The window hangs below the sample screen's object, so it is shown as a part of that screen.
    const Object* window = ScreenFile::MakeFromTemplate("AmountsWindow", buffs.object);
    buffs.Open();
    Step();
    EXPECT_TRUE(Tap(window->Child("openMail")));
    EXPECT_TRUE(mail.IsOpen() && buffs.IsOpen());
}

TEST_F(MainScreenTest, SleepClosesTheOfflineRewardAndTheQuestionWhetherToQuit) {
    DataHandler::Const->offlineTimeMax = 12 * 60 * 60;
    // 100,000 seconds would be 27:46:40, and the limit of 12 hours cuts that down.
    OfflinePopup::Open(100000, {{GoodsType::Currency, Currency::Gold, 5}, {GoodsType::Exp, 0, 6}});
    EXPECT_EQ(Text("popups/offlinePopup/time"), "12:00:00") << "no reward is for longer than offlineTimeMax";
    QuitPopup::Open();
    HelpPopup::Open("…");
    // The real sleep screen hides the popups while it is open.
    PopupLayer::SetVisible(false);
    // Hiding the layer must not close what is open in it, as the help popup has to be found again
    // below.
    PopupLayer::SetVisible(true);
    SampleScreen& sleep = SampleScreen::Add("Sleep");
    sleep.Open();
    // Sleep lies on top, then comes the help, and then nothing: opening the sleep screen has
    // closed the two other popups without a press of the back key.
    EXPECT_EQ(Views::Back(), Sleep);
    EXPECT_EQ(Views::Back(), Help);
    EXPECT_EQ(Views::Back(), 0);
}

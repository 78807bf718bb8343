#include "core/format_string.h"
#include "data/records/armor.h"
#include "data/records/boxes.h"
#include "data/records/goods.h"
#include "data/store/events.h"
#include "data/store/goods.h"
#include "data/store/loading.h"
#include "data/store/player.h"
#include "engine/ui/graphics.h"
#include "tests/ui/test_screen.h"
#include "tests/ui/ui_fixture.h"
#include "ui/kit/fade.h"
#include "ui/main/game_ui_mgr.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/item_popup.h"
#include "ui/popups/popup_layer.h"

// The whole main screen over a field on which nothing happens.
class MainScreen : public UiFixture {
protected:
    void SetUp() override {
        UiFixture::SetUp();
        DataHandler::FillFromBuiltIn();
        DataHandler::LoadWhereToGet();
        ASSERT_TRUE(ScreenFile::Load("field", World::Root()));  // some buttons are the battle's
        main = ScreenFile::Load("main", World::Root());
        ASSERT_TRUE(main);
        Step();
    }
    void TearDown() override {
        UiFixture::TearDown();
        DataHandler::ResetAll();
    }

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
    bool LayerOn() { return Get<Canvas>("canvasPopup").Enabled(); }

    Object* main = nullptr;
};

TEST_F(MainScreen, TheBackKeyClosesFromTheTopDown) {
    TestScreen::Add("Shop").Open();
    TestScreen::Add("Mail").Open();
    const nGoods gold(cGoods::TCurrency, cGoods::CGold, 5), box(cGoods::TBox, 1, 1);
    const cArmor cap{.id = 1, .type = cGoods::TArmorCap, .rarity = 1, .lv = 1};
    Screens::Open("Menu");
    GameUIMgr::SOpenPopupItemSelectSimple({{}, {}}, {});
    EXPECT_FALSE(LayerOn());  // it has a canvas of its own
    GameUIMgr::SOpenPopupOffline(100, {gold});
    GameUIMgr::SOpenPopupCompare(0, cap, cap, {});
    GameUIMgr::SOpenPopupHaveEfc("", {});
    GameUIMgr::SOpenPopupRarityRate();
    GameUIMgr::SOpenPopupRarityRate2({}, {});
    GameUIMgr::SOpenPopupRarityCheck(gold, 0, {}, {});
    GameUIMgr::SOpenPopupItemBuyCount(box, gold, {}, {});
    GameUIMgr::SOpenPopupItemBuy(box, gold, {});
    GameUIMgr::SOpenPopupItemsUseTo({gold, gold}, gold, box, {});
    GameUIMgr::SOpenPopupItemUseTo(gold, box, {}, {});
    GameUIMgr::SOpenPopupItemUseToSimple(cap, box, {});
    GameUIMgr::SOpenPopupItemUse(gold, {}, {});
    GameUIMgr::SOpenPopup2ButtonInputField({});
    GameUIMgr::SOpenPopupRankRew("", 1, {gold});
    GameUIMgr::SOpenPopupGoods(std::vector{gold}, {});
    GameUIMgr::SOpenGoodsInfoPopup(cGoods::TCurrency, cGoods::CGold);
    GameUIMgr::SOpenPopup2Button({.message = "?"});
    GameUIMgr::SOpenPopup2Button({.message = "??"});
    GameUIMgr::SOpenPopup1Button({.message = "!"});
    GameUIMgr::SOpenHelp("…");
    EXPECT_TRUE(LayerOn());

    for (int code :
         {3, 11, 12, 12, 21, 22, 23, 24, 31, 32, 33, 34, 35, 36, 41, 42, 43, 44, 45, 98, 46, 48000, 90000}) {
        EXPECT_EQ(GameUIMgr::SGetOpenMenu(), code);
        EXPECT_EQ(GameUIMgr::SbtnBack(true), code);
    }
    EXPECT_FALSE(LayerOn());
    EXPECT_EQ(GameUIMgr::SGetOpenMenu(), 0);  // the menu isn't asked about …
    EXPECT_EQ(GameUIMgr::SbtnBack(true), 1);  // … but closes
    EXPECT_EQ(GameUIMgr::SbtnBack(false), 0);
    EXPECT_EQ(GameUIMgr::SGetOpenMenu(), 0);
    EXPECT_EQ(GameUIMgr::SbtnBack(true), 0);  // asks whether to quit
    EXPECT_EQ(GameUIMgr::SbtnBack(true), 99);
    EXPECT_FALSE(LayerOn());
}

TEST_F(MainScreen, TheKeyWaitsBetweenTwoPresses) {
    auto press = [] {
        Input::PressBack();
        Step();
        return GameUIMgr::SGetOpenMenu();
    };
    EXPECT_EQ(press(), 0);  // the first second belongs to the scene's start
    Step(1);
    EXPECT_EQ(press(), 99);
    EXPECT_EQ(press(), 99);
    Step(0.2);
    {
        auto cover = InputCover::Take();
        EXPECT_EQ(press(), 99);
    }
    EXPECT_EQ(press(), 0);  // what the cover refused cost no time
}

TEST_F(MainScreen, TellsNobodyTwiceAtOnce) {
    int answers = 0;
    for (int i = 0; i < 2; ++i) {
        GameUIMgr::SOpenPopup1Button({.message = "The connection is shaky."});
        GameUIMgr::SOpenPopup1Button({.message = "Go on?", .yes = [&] { ++answers; }});
    }
    int read = 0;
    for (; GameUIMgr::SGetOpenMenu() == 11; ++read) GameUIMgr::SbtnBack(true);
    EXPECT_EQ(read, 3);
    EXPECT_EQ(answers, 2);  // what something waits for is always asked
}

TEST_F(MainScreen, ClosingEverythingEndsAtWhatStaysOpen) {
    TestScreen &notices = TestScreen::Add("Notices"), &pass = TestScreen::Add("Pass"),
               &book = TestScreen::Add("Book");
    for (TestScreen* screen : {&book, &pass, &notices}) screen->Open();
    pass.busy = 1;
    GameUIMgr::SOpenPopup1Button({.message = "stays"}, {.close = false});
    GameUIMgr::SbtnBackAll(false);
    EXPECT_EQ(GameUIMgr::SGetOpenMenu(), 11);

    GameUIMgr::SClosePopup1Button(-1);
    main->Find("canvasPopup/popup1Buttons/popup1Button")->SetActive(false);
    GameUIMgr::SbtnBackAll(false);
    EXPECT_FALSE(notices.IsOpen());
    EXPECT_EQ(GameUIMgr::SGetOpenMenu(), 50000);

    pass.Shut();
    GameUIMgr::SOpenPopup2Button({.no = [] { GameUIMgr::SOpenPopup2Button({.message = "Sure?"}); }});
    GameUIMgr::SbtnBackAll(false);  // the question is the player's
    EXPECT_EQ(GameUIMgr::SGetOpenMenu(), 12);
    EXPECT_TRUE(book.IsOpen());

    // Two that lead to each other.
    GameUIMgr::SClosePopup2Button(-1);
    std::function<void()> first = [&] {
        GameUIMgr::SOpenPopupItemBuy({}, {}, {.no = [&] { GameUIMgr::SOpenPopup2Button({.no = first}); }});
    };
    first();
    GameUIMgr::SbtnBackAll(false);
    EXPECT_EQ(GameUIMgr::SGetOpenMenu(), 12);
}

TEST_F(MainScreen, MessagesTakeTheFirstFreePopupAndLeaveByTheirGroup) {
    int answers = 0;
    for (int i = 0; i < 9; ++i) GameUIMgr::SOpenPopup2Button({.no = [&] { ++answers; }}, i % 2 ? 973 : -1);
    GameUIMgr::SClosePopup2Button(973);
    EXPECT_EQ(answers, 1);  // three there are: the others were dropped
    EXPECT_TRUE(LayerOn());
    GameUIMgr::SClosePopup2Button(-1);
    EXPECT_EQ(answers, 3);
    EXPECT_FALSE(LayerOn());
}

TEST_F(MainScreen, ToastsKeepTheLayerOnAndTheGameInReach) {
    GameUIMgr::SOpenToast("one", 2, 1);
    Step(1);
    GameUIMgr::SOpenToast("two", 2, 1);
    GameUIMgr::SOpenToast("low", 1, -1);
    EXPECT_EQ(Text("canvasPopup/toastTop/txtMsg"), "two");
    EXPECT_TRUE(Tap(&Get("canvasRight/RT/btnMenu")));
    Step(1.9);
    EXPECT_TRUE(Get("canvasPopup/toastTop").ActiveSelf());
    EXPECT_FALSE(Get("canvasPopup/toastBottom").ActiveSelf());
    Step(0.5);
    EXPECT_FALSE(LayerOn());
}

TEST_F(MainScreen, AmountsFollowTheStore) {
    const char* const gold[] = {"canvasRight/RT/goodsgold/txtGoods",
                                "canvasUpUI/RT/upGoods/goodsgold/txtGoods",
                                "canvasUpUI/C/leftGoods/goodsgold/txtGoods"};
    DataHandler::AddGold(1'234'567);
    Step(1);
    for (const char* path : gold) EXPECT_EQ(Text(path), "1.2B") << path;
    DataHandler::SpendGold(1'000'000);
    for (const char* path : gold) EXPECT_EQ(Text(path), "234.5A") << path;

    const int before = DataHandler::Goods->bolt;
    DataHandler::AddCurrency(cGoods::CBolt, 1000);
    EXPECT_EQ(Text("canvasUpUI/C/leftGoods/goodsbolt/txtGoods"), FormatString::TextInt(before + 1000));

    GameUIMgr::SSetPvpTicket(5);
    GameUIMgr::SSetGoods();
    EXPECT_EQ(Text("canvasUpUI/RT/upGoods/goodspvp/txtGoods"), "5");
}

TEST_F(MainScreen, OnePanelOfAmountsShowsAtATime) {
    GameUIMgr::SOpenLeftPanel({Counter::Gems, Counter::Bolts});
    EXPECT_TRUE(Get("canvasUpUI/C/leftGoods/goodsbolt").Active());
    EXPECT_FALSE(Get("canvasUpUI/C/leftGoods/goodsgold").Active());
    GameUIMgr::SOpenUpPanel({Counter::Gems, Counter::Mail}, true, 30);
    EXPECT_FALSE(Get("canvasUpUI/C/leftGoods").Active());
    EXPECT_EQ(Get("canvasUpUI/RT/upGoods").Anchored(), Vec2(-120, 10));
    GameUIMgr::SOpenUpPanel({}, false, 30);
    EXPECT_EQ(Get("canvasUpUI/RT/upGoods").Anchored(), Vec2(-120, -44));
    GameUIMgr::SCloseLeftPanel();
    EXPECT_FALSE(Get<Canvas>("canvasUpUI").Enabled());
}

TEST_F(MainScreen, ButtonsComeWithTheirScreens) {
    Object& shop = Get("canvasRight/RT/entries/openShop");
    EXPECT_FALSE(shop.Active());
    TestScreen::Add("Shop");
    Step();
    EXPECT_TRUE(shop.Active());
    GameUIMgr::SSetHud(HudLayouts::Dungeon);
    EXPECT_FALSE(shop.Active());
    GameUIMgr::SSetHud(HudLayouts::Lobby);

    TestScreen& mail = TestScreen::Add("Mail");
    mail.badge = true;
    GameUIMgr::SCheckMenuBadge();
    EXPECT_TRUE(Get("canvasRight/RT/btnMenu/badge").Active());
    Tap(&Get("canvasRight/RT/btnMenu"));
    Step(0.3);
    EXPECT_TRUE(Tap(&Get("Menu/RT/menu/openMail")));
    EXPECT_TRUE(mail.IsOpen());
    EXPECT_FALSE(Screens::IsOpen("Menu"));
    mail.badge = false;
    GameUIMgr::SCheckMenuBadge();
    EXPECT_FALSE(Get("canvasRight/RT/btnMenu/badge").Active());
}

TEST_F(MainScreen, BattlesLockTheOtherSkillSetsAndKeepTheGiftTaken) {
    DataHandler::PlayData->usePreset = 2;
    GameUIMgr::SSetHud(HudLayouts::Dungeon, true);
    EXPECT_FALSE(Get("canvasRight/RB").Active());  // there are no skills yet
    TestScreen::Add("Skills");
    GameUIMgr::SSetHud(HudLayouts::Dungeon, true);
    for (int i : {0, 1, 2, 3, 4, 5}) {
        std::string tab = i ? "tabSkill (" + std::to_string(i) + ")" : "tabSkill";
        EXPECT_EQ(Get("canvasRight/RB/" + tab + "/tabSkillDisable").Active(), i != 2) << i;
    }
    EXPECT_TRUE(Get<Toggle>("canvasRight/RT/CheckBox/txtCheckBox/CheckBoxToggle").On());

    TestScreen::Add("OpeningGift");
    GameUIMgr::SSetHud(HudLayouts::Lobby);
    EXPECT_TRUE(Get("canvasLeft/LT/btnOpenRewardEvent").Active());
    DataHandler::events.giftPlay = cRewardEvent{.sid = 1};
    GameUIMgr::SCloseRewardEvent();
    GameUIMgr::SSetHud(HudLayouts::Lobby);
    EXPECT_FALSE(Get("canvasLeft/LT/btnOpenRewardEvent").Active());
}

TEST_F(MainScreen, DevelopersReadTheirLogWithoutTheInterface) {
    GameUIMgr::SPrintTestLog("PAUSE");
    GameUIMgr::SPrintTestLog("REPLAY");
    EXPECT_EQ(Text("canvasEffects/txtTestLog"), "\nPAUSE\nREPLAY");
    for (int i = 0; i < 1000; ++i) GameUIMgr::SPrintTestLog("line");
    EXPECT_LE(Text("canvasEffects/txtTestLog").size(), 1000u);
    EXPECT_TRUE(Text("canvasEffects/txtTestLog").starts_with("\nline\n"));
    const auto drawn = [&](std::string_view path) { return Canvas::layers >> Get(path).layer & 1; };
    EXPECT_FALSE(drawn("canvasEffects/txtTestLog"));
    for (bool hidden : {true, false}) {
        GameUIMgr::SEnableCameraUi(hidden);
        EXPECT_EQ(drawn("canvasEffects/txtTestLog"), hidden);
        EXPECT_EQ(drawn("canvasRight/RT/btnMenu"), !hidden);
    }
}

TEST_F(MainScreen, TheNewestFadeDecides) {
    auto& sheet = Get<Image>("canvasFullBlack/sheet");
    auto freeze = Time::Freeze::Hold();  // fades run on real time
    GameUIMgr::SSetColorFullBack({1, 0, 0, 1}, 0);
    GameUIMgr::SFadeOutFullBack(0.5f);
    Step(0.6);
    EXPECT_FLOAT_EQ(sheet.color.a, 1);
    EXPECT_EQ(GameUIMgr::SbtnBack(true), 1);
    GameUIMgr::SFadeInFullBack(0.5f);
    Step(0.3);
    GameUIMgr::SFadeOutFullBack(0.5f);
    Step(1);
    EXPECT_TRUE(Get<Canvas>("canvasFullBlack").Enabled());
    EXPECT_FLOAT_EQ(sheet.color.a, 1);
    GameUIMgr::SFadeInFullBack(0.5f);
    Step(0.6);
    EXPECT_FALSE(Get<Canvas>("canvasFullBlack").Enabled());
}

TEST_F(MainScreen, BannersTakeTurns) {
    const DateTime now = Clock::UtcNow(), day = now + TimeSpan::Days(1);
    DataHandler::LoadBanners(
        {{1, "shop", eMoveType::ShopDia, now, day}, {2, "pass", eMoveType::Pass, now, day}});
    GameUIMgr::SSetMainBanner();
    Object& first = Get("canvasLeft/LT/Banner/banner");
    EXPECT_FALSE(first.Active());  // neither screen is there
    TestScreen::Add("Shop");
    TestScreen::Add("Pass");
    GameUIMgr::SSetMainBanner();
    EXPECT_TRUE(first.Active());
    EXPECT_EQ(first.Anchored(), Vec2());
    Step(4.2);
    EXPECT_LT(first.Anchored().x, 0);  // slides away
    Step(0.3);
    EXPECT_EQ(first.Anchored(), Vec2());
    DataHandler::LoadBanners({});
    GameUIMgr::SSetMainBanner();
    EXPECT_FALSE(first.Active());
}

TEST_F(MainScreen, OwnPopupsShowWhatTheyAreGiven) {
    OrderedMap<eEffectType, int64_t> effects;
    effects[static_cast<eEffectType>(11)] = 5000;
    effects[static_cast<eEffectType>(3)] = 0;
    effects[static_cast<eEffectType>(13)] = 300;
    GameUIMgr::SOpenPopupHaveEfc("All", effects);
    auto rows = [&] {
        int active = 0;
        for (Label* label : Get("canvasPopup/popupHaveEfc/Sv").All<Label>(false))
            active += !label->Text().empty();
        return active / 2;
    };
    EXPECT_EQ(rows(), 2);
    effects[static_cast<eEffectType>(3)] = 1;
    GameUIMgr::SOpenPopupHaveEfc("All", effects);
    EXPECT_EQ(rows(), 3);
    effects.Clear();
    GameUIMgr::SOpenPopupHaveEfc("All", effects);
    EXPECT_EQ(rows(), 0);

    GameUIMgr::SOpenPopupOffline(100000, {{100, 11, 5}, {101, 0, 6}});
    EXPECT_EQ(Text("canvasPopup/popupOffline/txtTime"), "24:00:00");
    EXPECT_TRUE(Get("canvasPopup/popupOffline/wrapper/goods (1)").Active());
    EXPECT_FALSE(Get("canvasPopup/popupOffline/wrapper/goods (2)").Active());
    GameUIMgr::SSetPopupUiOn(false);
    EXPECT_FALSE(Get("canvasPopup/popupOffline").Active());
    EXPECT_TRUE(Get("canvasPopup/popupHaveEfc").ActiveSelf());
    EXPECT_FALSE(LayerOn());
    GameUIMgr::SSetPopupUiOn(true);
    EXPECT_TRUE(LayerOn());
}

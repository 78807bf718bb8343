/*
 * Operates the settings screen as a player would, by pressing, dragging and typing on widgets
 * found by their paths, and compares what it shows with the state behind it. Preferences, mixer,
 * camera and the current fight tell whether a setting works at once; EnterAgain and Reopen tell
 * whether it lasts. For names, coupons and deletions, the tests also look at the gems, at the
 * server's players and at the files in the device's save folder. The order of the presses matters,
 * because a popup has to be answered before the widgets behind it are used again.
 */
#include "assets/mixer.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/field/battle_camera.h"
#include "combat/fighters/hero.h"
#include "core/preferences.h"
#include "data/records/save_files.h"
#include "data/records/server_error.h"
#include "engine/base/files.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "platform/platform_account.h"
#include "server/player.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/settings/settings_fixture.h"
#include "ui/popups/message_popup.h"

namespace {

using DataHandler::PlayData;
using LocalizationText::GetText;

class SettingsTest : public SettingsFixture {
protected:
    static constexpr int GameTab = 200300, AccountTab = 200400, LanguagePopup = 200411;  // Codes of views.

    void Enter(HeadStart player = {}) {
        EnterAs(std::move(player));
        OpenScreen("Settings");
    }
    void OpenAccount(HeadStart player = {}) {
        Enter(std::move(player));
        Tap("tabAccount");
        Run(0.2);
    }
    // Replaces the whole text without submitting it, so callers press a button afterwards.
    static void Fill(const char* field, const std::string& text) {
        World::Find(field)->Get<TextField>()->SetText(text);
    }
    // Gives 0 once the screen is closed, which the test of the back key relies on.
    static int TopView() { return Screens::Find("Settings")->TopViewCode(); }
    static std::string Message() { return Says("messagePopup/message"); }
    static Combat& CurrentCombat() { return BattleManager::CurrentBattle().combat; }

    // Holds one entry for each player on the server, so a comparison with {1} checks both that a
    // single hero is left and where it lives.
    std::vector<int> ServersWithAHero() {
        std::vector<int> servers;
        client.Server().EditPlayers([&](Player& player) { servers.push_back(player.play.playUser->server); });
        return servers;
    }
    // Writes pending saves first. Otherwise the list could miss a file that is about to appear,
    // and a check that files are gone would prove little.
    std::vector<std::string> SaveFiles() {
        Saves().Flush();
        return Files::List(folder / "device/saves");
    }
};

TEST_F(SettingsTest, SwitchesWorkAtOnceAndAfterARestart) {
    Enter();
    // The switches don't need to share a default: the test remembers each position and later
    // expects its opposite.
    std::vector<bool> before;
    for (const SwitchRow& row : SwitchTable) before.push_back(Preferences::IsOn(row.id));
    EXPECT_TRUE(CurrentCombat().numbers.enabled && CurrentCombat().showsSkillEffects);
    EXPECT_EQ(GameLoop::FrameRate(), 60);
    for (const SwitchRow& row : SwitchTable) Tap(std::string("switches/content/") + row.saveKey);

    // The first pass checks the effect of the taps, the second what is left of it after
    // EnterAgain. Nothing is tapped in between, so both passes expect the same.
    for (const bool restarted : {false, true}) {
        SCOPED_TRACE(restarted);
        for (size_t i = 0; i < before.size(); ++i) {
            const SwitchRow& row = SwitchTable[i];
            EXPECT_NE(Preferences::IsOn(row.id), before[i]) << row.saveKey;
            EXPECT_NE(World::Find(std::string("content/") + row.saveKey)->Get<Toggle>()->IsOn(), before[i]);
        }
        EXPECT_FALSE(CurrentCombat().numbers.enabled || CurrentCombat().showsSkillEffects);
        EXPECT_EQ(GameLoop::FrameRate(), 30);
        Run(1);
        // The comparison below is exact, so the camera must have come to rest before its position
        // is taken.
        const Vec2 rest = Camera::Main()->object->Position().XY();
        BattleCamera::Shake(1, 5, 30);
        Run(0.1);
        EXPECT_EQ(Camera::Main()->object->Position().XY(), rest) << "shaking is switched off";
        EnterAgain();
        OpenScreen("Settings");
    }
}

TEST_F(SettingsTest, VolumesAndZoomChangeAtOnceAndStay) {
    Enter();
    // Both drags go far enough to reach an end of the slider: -80 decibels on the left, 0 on the
    // right.
    Do("drag effects/slider -400 0");
    Do("drag voices/slider 400 0");
    // Taken before the button is pressed, because only the change counts: a larger half height
    // shows more of the field.
    const float height = Camera::Main()->halfHeight;
    Press("foot/far");
    for (const bool restarted : {false, true}) {
        SCOPED_TRACE(restarted);
        // The slider for effects also sets the sounds of the interface.
        EXPECT_NEAR(Mixer::Decibels(Channel::Interface), -80, 0.01);
        EXPECT_NEAR(Mixer::Decibels(Channel::Voices), 0, 0.01);
        // Nobody dragged this slider, so it also shows that the other two leave it alone.
        EXPECT_FLOAT_EQ(World::Find("music/slider")->Get<Slider>()->Value(), 0.75f) << "the default";
        EXPECT_GT(Camera::Main()->halfHeight, height);
        EnterAgain();
        OpenScreen("Settings");
    }
}

TEST_F(SettingsTest, TheHeroFightsBesideTheSheet) {
    Enter();
    // A function rather than a value, because the hero's place on the screen has to be measured
    // anew after the camera has moved.
    const auto heroX = [] {
        return Camera::Main()->ToScreen(CurrentCombat().hero.object->WorldPosition()).x;
    };
    Run(1);
    constexpr float stageLeft = 180, stageRight = 492;  // The plan's stage, beside the sheet.
    // The middle of the stage is (180 + 492) / 2 = 336, so the hero may stand anywhere from 296 to
    // 376.
    EXPECT_NEAR(heroX(), (stageLeft + stageRight) / 2, 40);
    EXPECT_TRUE(Camera::Main()->layerMask & LayerMask("Hero"));
    Press("Settings/head/closeButton");
    Run(1);
    // Without the sheet the view moves back, and the hero stands farther right than the stage
    // reaches.
    EXPECT_GT(heroX(), stageRight);
}

// The top view goes from the popup (200411) to the game tab (200300) and then to 0, one step for
// each press of the back key. The jump at the end must open the account tab directly, not the tab
// that a plain opening shows.
TEST_F(SettingsTest, TheBackKeyClosesPopupsFirstAndJumpsFindTheirTab) {
    Enter();
    Press("links/language");
    Press("languagePopup/yes");
    EXPECT_EQ(TopView(), LanguagePopup) << "this language is in use already";
    Do("back");
    EXPECT_EQ(TopView(), GameTab);
    Run(0.5);
    Do("back");
    EXPECT_EQ(TopView(), 0) << "the screen is closed";
    Screens::Open("Settings", {.jump = eMoveType::SettingId});
    EXPECT_EQ(TopView(), AccountTab);
}

TEST_F(SettingsTest, ButtonsWorkAndFitInEveryLanguage) {
    Enter({.rich = true});
    ExpectViewFits("settings_game");
    for (const auto& [toggle, code] :
         {std::pair{"korean", "KO"}, {"japanese", "JA"}, {"chinese", "TW"}, {"english", "EN"}}) {
        // Names the language in the output if one of the many checks below fails.
        SCOPED_TRACE(code);
        Press("links/language");
        // This only selects a language. It takes effect with the popup's button, so the checks of
        // the language come after that.
        Tap(std::string("languages/") + toggle);
        EXPECT_TRUE(Heard("BtnPress"));
        Press("languagePopup/yes");
        // Stops the test on failure, since the texts compared below would be in the wrong
        // language.
        ASSERT_EQ(LocalizationText::GetLanguage(), code);
        // The saved choice is checked besides the current one, because a restart depends on it.
        EXPECT_EQ(LocalizationText::LanguageCode(int(Language::Saved())), code);
        EXPECT_EQ(Says("Settings/head/label"), GetText("setting_title"));

        for (const char* link : {"links/community", "links/review", "links/help"})
            EXPECT_FALSE(Seen(link)) << "there is no such page yet";
        for (const char* path : {"tabAccount", "left/copy"}) Press(path);
        EXPECT_FALSE(Seen("right/terms"));
        EXPECT_FALSE(Seen("right/signOut")) << "nobody is signed in";
        // The exchange empties the clipboard, so the next language can't pass with the code that
        // was copied in this round.
        EXPECT_EQ(std::exchange(device->clipboard, {}), PlayData->userCode);
        // Each press needs the view that the one before it leaves. The hero's deletion is canceled
        // at its first question and the account's at its second, so both ways out are tried. The
        // last press saves the game, which brings the message checked below.
        for (const char* path : {"deleteHero", "questionPopup/no", "deleteAccount", "questionPopup/yes",
                                 "questionPopup/no", "left/rename", "namePopup/no", "tabGame", "links/save"})
            Press(path);
        EXPECT_EQ(Message(), GetText("msg_saved"));
        Press("messagePopup/yes");
    }
    Press("links/language");
    ExpectViewFits("settings_language");
    Do("back");
    Press("tabAccount");
    ExpectViewFits("settings_account");
    Press("left/rename");
    ExpectViewFits("settings_name");
    EXPECT_EQ(ServersWithAHero(), std::vector{1}) << "every deletion was canceled";
}

TEST_F(SettingsTest, LongMessagesFitTheirPopup) {
    EnterAs({});
    // ExpectViewFits gets a function that opens the message itself. It closes all views first, so
    // that popups don't pile up from one message to the next.
    for (const char* key : {"msg_answerlost", "msg_outofstep", "msg_diskfull", "msg_accountlost",
                            "msg_playergone", "error_damagedplayer", "delete_acc_sure"})
        ExpectViewFits(key, [key] {
            Views::CloseAll();
            // One of the messages contains the hero's name and code.
            MessagePopup::Open({.message = Text::Format(GetText(key), "Eightsig", "0123ABCD")});
        });
}

TEST_F(SettingsTest, ANameIsCheckedPaidAndKept) {
    OpenAccount({.goods = "Currency, FreeGems, 5000"});
    // The price is kept here because the test changes the constant further down and still needs
    // the old value at the end.
    const int gems = DataHandler::GetGems(), price = DataHandler::Const->nameChangePrice;
    Press("left/rename");
    // These are refused without a server error being set up. "N" is one character too short and
    // "Longfellow1", with 11, one too long; "xBiTchx" shows that neither case nor surrounding
    // letters hide a bad word. The last one is the name that the player already has.
    const std::pair<std::string, const char*> refused[] = {
        {"  ", "setname_con1"}, {"Nemo!", "setname_wrong"},      {"xBiTchx", "setname_wrong"},
        {"N", "setname_short"}, {"Longfellow1", "setname_long"}, {PlayData->playerName, "error_applied"}};
    EXPECT_EQ(Says("namePopup/field/label"), PlayData->playerName);
    for (const auto& [name, key] : refused) {
        Fill("namePopup/field", name);
        Press("namePopup/yes");
        // Some of the messages say that names have 2 to 10 characters.
        EXPECT_EQ(Message(), Text::Format(GetText(key), 2, 10)) << name;
        Press("messagePopup/yes");
    }
    // Only the server can know that a name is taken, so its refusal is staged for a single
    // request.
    RefuseOnce("user/rename", eErrorCode::DUPLICATED_NAME);
    Fill("namePopup/field", "Anna");
    Press("namePopup/yes");
    EXPECT_TRUE(Message().ends_with(GetText("error_usedname")));
    Press("messagePopup/yes");
    // The blank inside the name is dropped instead of being refused, as the next check shows.
    Fill("namePopup/field", "ね こ猫");
    Press("namePopup/yes");
    EXPECT_EQ(Says("account/left/name"), "ねこ猫");
    // The failed attempt with "Anna" came before this, so it also shows that a refusal doesn't use
    // up the free change.
    EXPECT_EQ(DataHandler::GetGems(), gems) << "the first change is free";

    Press("left/rename");
    Fill("namePopup/field", "용사");
    Press("namePopup/yes");
    EXPECT_EQ(DataHandler::GetGems(), gems - price);
    // Makes the next change cost exactly one gem more than the player has left.
    DataHandler::Const->nameChangePrice = gems - price + 1;
    Press("tabGame");
    Press("tabAccount");
    Press("left/rename");
    EXPECT_FALSE(Seen("namePopup")) << "the player can't pay for another change";
    // Entering again shows that the name and the payment were kept and not just displayed.
    EnterAgain();
    EXPECT_EQ(PlayData->playerName, "용사");
    EXPECT_EQ(DataHandler::GetGems(), gems - price);
}

TEST_F(SettingsTest, ACouponPaysOnce) {
    OpenAccount();
    const int gems = DataHandler::GetGems();
    // The field is still empty, so the button explains coupons instead of redeeming one.
    Press("left/redeem");
    EXPECT_EQ(Message(), GetText("setting_coupondesc"));
    Press("messagePopup/yes");
    // The line break at the end submits the code, so no button is pressed here.
    Do("type left/coupon hello hero\\n");  // Blanks and case don't matter.
    Run(1);
    EXPECT_EQ(DataHandler::GetGems(), gems + 500);
    Press("goodsPopup/yes");
    // The same coupon in its plain form. It must count as used although it was typed differently
    // the first time.
    Fill("left/coupon", "HELLOHERO");
    Press("left/redeem");
    EXPECT_TRUE(Message().ends_with(GetText("setting_couponfail")));
    EXPECT_EQ(DataHandler::GetGems(), gems + 500);
}

TEST_F(SettingsTest, SigningOutOnlyEndsThePlatformsSignIn) {
    EnterAs({});
    // The result is read right after SignIn returns, so this works only because the test's
    // platform answers within the call.
    const auto isSignedIn = [](PlatformAccount::SignInMode mode) {
        SignInResult result;
        Service<PlatformAccount>::Get().SignIn(mode, [&](const SignInResult& answer) { result = answer; });
        return result.state == SignInResult::Done;
    };
    // The order matters: a silent sign-in succeeds only after an interactive one. Later checks use
    // the silent mode, because the interactive one would sign the player in again.
    ASSERT_TRUE(isSignedIn(PlatformAccount::SignInMode::Interactive));
    ASSERT_TRUE(isSignedIn(PlatformAccount::SignInMode::Silent));
    // Opened after the sign-in, since the button for signing out is shown only to a player who is
    // signed in.
    OpenScreen("Settings");
    Press("tabAccount");
    Press("right/signOut");
    EXPECT_FALSE(isSignedIn(PlatformAccount::SignInMode::Silent));
    EXPECT_FALSE(Seen("right/signOut"));
    EXPECT_EQ(TopView(), AccountTab);
}

TEST_F(SettingsTest, DeletingTheHeroLeavesThoseOfOtherServers) {
    // This hero lives on server 2 and must survive the deletion of the other one.
    EnterNew(2);
    Reopen();  // The player then creates another hero, on server 1.
    for (const char* path : {"main/changeServer", "servers/server", "serverChoice/confirm", "main/start"})
        Tap(path);
    ASSERT_TRUE(Until(InGame));
    Run(0.6);
    Press("controls/skip");
    Run(1);
    // The code and the million of gold mark this hero. After the deletion, a different code and
    // less gold prove that the game began with a new one.
    const std::string code = PlayData->userCode;
    DataHandler::AddGold(1'000'000);
    OpenScreen("Settings");
    // The deletion is confirmed twice, as there are two questions.
    for (const char* path : {"tabAccount", "deleteHero", "questionPopup/yes", "questionPopup/yes"})
        Press(path);
    EXPECT_EQ(ServersWithAHero(), std::vector{2});
    Tap("messagePopup/yes");
    EXPECT_TRUE(World::IsQuitting());
    Reopen();
    Tap("main/start");
    ASSERT_TRUE(Until(InGame));
    EXPECT_NE(PlayData->userCode, code);
    EXPECT_LT(DataHandler::Goods->gold, 1'000'000);
    EXPECT_EQ(std::ranges::count(SaveFiles(), "pd2.save"), 1) << "the file of the hero on server 2";
}

TEST_F(SettingsTest, DeletingTheAccountLeavesNoHeroAndEndsTheGame) {
    OpenAccount();
    // Makes the first deletion fail, so the last press in the list below closes the error message.
    // The second attempt reaches the server normally.
    RefuseOnce("game/removeaccount");
    for (const char* path : {"deleteAccount", "questionPopup/yes", "questionPopup/yes", "messagePopup/yes"})
        Press(path);
    EXPECT_EQ(ServersWithAHero(), std::vector{1}) << "a deletion that fails deletes nothing";

    for (const char* path : {"deleteAccount", "questionPopup/yes", "questionPopup/yes"}) Press(path);
    EXPECT_EQ(Message(), GetText("delete_acc_all_confirm"));
    // These are 1,200 steps of 0.05 seconds. A save that came due in this time could bring back
    // the hero or its files, which the next two checks would notice.
    GameLoop::StepVirtual(60, 0.05f);  // The fight goes on behind the message, but mustn't be saved.
    EXPECT_EQ(ServersWithAHero(), std::vector<int>());
    EXPECT_EQ(SaveFiles(), std::vector<std::string>{"default.save"}) << "the device's settings stay";
    Tap("messagePopup/yes");
    EXPECT_TRUE(World::IsQuitting());
    Reopen();
    // The terms have to be accepted again and a server chosen, as on a first start.
    for (const char* path : {"terms/acceptAll", "terms/confirm", "main/firstStart", "serverChoice/confirm"})
        Tap(path);
    ASSERT_TRUE(Until(InGame));
    EXPECT_EQ(PlayData->playerLv, 1);
}

}  // namespace

/*
 * Leads the player from the title to the loading of the game. Started restores the saved choices
 * and starts Begin, which fetches the texts and the version record and lets LetIn decide whether
 * to go on. Once the login buttons show, a press signs in through Session, and SPlatformLoginSucc
 * continues with the server list or directly with Login, which hands over to DataLoading. `view_`
 * holds the current state: Show sets what is visible for it, and the button handlers check it
 * before they act.
 */
#include "app/startup/main_mgr.h"

#include <algorithm>

#include "app/net/request.h"
#include "app/session/single_mgr.h"
#include "app/startup/data_loading.h"
#include "app/startup/terms_window.h"
#include "assets/addressable_mgr.h"
#include "assets/sound_mgr.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/constants.h"
#include "data/records/player.h"
#include "data/store/notices.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/save_store.h"
#include "engine/scene/tween.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "platform/analytics.h"
#include "ui/cover_camera.h"
#include "ui/part_of.h"
#include "ui/qz_pp_toast.h"
#include "ui/touch_viewer.h"

REGISTER_COMPONENT(MainMgr)

namespace {

constexpr const char* serverKey = "Server";
constexpr const char* firstLoginKey = "FirstLogin";
constexpr const char* termsKey = "Terms";

// Begin and LoadBanWords don't wait for a sign-in, so their requests go without one.
constexpr RequestOptions notSignedIn{.retries = 2, .login = false};

// The texts that would explain it are what is missing.
const PopupText noContent = {.message =
                                 "Failed to connect to server. Please restart the game.\n"
                                 "If the same problem repeats, please check the network connection.",
                             .yes = SingleMgr::GameFinishOnly,
                             .title = "Confirm",
                             .yesText = "OK"};

template <class T>
T LoadOrKeep(const char* key, T missing) {
    // The default is written the first time, so the key exists from then on and the stored value
    // wins.
    if (!Saves().KeyExists(key, Global::ES3_StartMain)) Saves().Save(key, missing, Global::ES3_StartMain);
    return Saves().Load(key, missing, Global::ES3_StartMain);
}

void Press() {
    SoundMgr::PlaySfxUi(SoundName::BtnPress);
}

std::string ServerName(int server) {
    return Text::Format(LocalizationText::GetText("server_num"), server);
}

}  // namespace

void MainMgr::SOpenPopup1Button(PopupText text, PopupRules rules) {
    if (!curMgr) return;
    // Several of these popups can be open at once, and a message takes the first closed one. If
    // none is closed, the message is dropped.
    const auto free = std::ranges::find_if(curMgr->pp1Buttons, [](auto* popup) { return !popup->IsOpen(); });
    if (free != curMgr->pp1Buttons.end()) (*free)->Open(std::move(text), rules);
}
void MainMgr::SOpenPopup2Button(PopupText text) {
    if (curMgr) curMgr->pp2Button->Open(std::move(text));
}
void MainMgr::SOpenPopupCheckNet(PopupText text) {
    // While one such message is open, further ones are dropped.
    if (curMgr && !curMgr->checkNet->IsOpen()) curMgr->checkNet->Open(std::move(text));
}
void MainMgr::SOpenToast(std::string message, float seconds) {
    if (curMgr) curMgr->toastTop->Open(std::move(message), seconds);
}

void MainMgr::SSetLoginUi() {
    if (curMgr) curMgr->SetLoginUi();
}
void MainMgr::SPlatformLoginSucc() {
    if (!curMgr) return;
    // The list comes first for a player who has never confirmed a server, and for one who asked
    // for it through OpenSelectServerWindow.
    if (curMgr->isFirstLogin || curMgr->choosesServer_)
        curMgr->OpenServers();
    else
        curMgr->Login();
}
void MainMgr::SLoginFail() {
    if (!curMgr) return;
    // Otherwise the wish would outlast the failed sign-in, and the next plain start would open the
    // server list.
    curMgr->choosesServer_ = false;
    curMgr->Show(View::Ready);
}

void MainMgr::Bind(Binder& bind) {
    bind.Part("main/title", imgMainTitle);
    bind.Part("main/txtMainVer", txtMainVer);
    bind.Part("main/txtMainMsg", txtMainMsg);
    bind.Part("main/groupLogin/btnStart/txtMainStart", txtMainStart);
    bind.Part("main/loadingBar", loadingBar);
    bind.Part("main/groupLogin", groupLogin);
    bind.Part("main/objGuestLogin", objGuestLogin);
    bind.Part("main/btnSelectServer", btnSelectServer);
    bind.Part("main/btnSelectServer/txt", txtMainServer);
    bind.Part("main", loading);
    bind.Part("main/objTerms", terms);
    bind.Part("main/groupServer", groupServer);
    bind.Parts("main/groupServer/servers", btnSvSelect);
    // Names and infos are added in the order of the buttons, so one index means the same server in
    // all three lists. Index 0 is server 1.
    for (Button* server : btnSvSelect) {
        txtSvNames.push_back(&PartOf<Label>(*server->object, "txtName"));
        txtSvInfos.push_back(&PartOf<Label>(*server->object, "txtInfo"));
    }
    bind.Parts("popups/popup1Buttons", pp1Buttons);
    bind.Part("popups/popup2Button", pp2Button);
    bind.Part("popups/CheckNetwork/[0]", checkNet);
    bind.Part("popups/toastTop", toastTop);

    bind.On("BtnLoginPress", this, &MainMgr::BtnLoginPress);
    bind.On("OpenSelectServerWindow", this, &MainMgr::OpenSelectServerWindow);
    bind.On("SelectServerToggle", this, &MainMgr::SelectServerToggle);
    bind.On("ConfirmServer", this, &MainMgr::ConfirmServer);
}

void MainMgr::Started() {
    CoverCamera::Init();
    TouchViewer::Init();
    SingleMgr::Init();
    // Servers count from 1. With three buttons, a stored 7 becomes 3. The inner max keeps the
    // upper bound at 1 even without buttons, because clamp needs a range that isn't reversed.
    iServer = std::clamp(LoadOrKeep(serverKey, 1), 1, std::max<int>(1, btnSvSelect.size()));
    isFirstLogin = LoadOrKeep(firstLoginKey, true);
    termsAgree = LoadOrKeep(termsKey, false);
    txtMainVer->SetText(Global::AppVersion());
    if (LocalizationText::GetLanguage() == "KO") imgMainTitle->SetSprite("titleko");
    ShowServer();
    Tween::Fade(txtMainStart->object, 0.4f, 0.9f).With(Ease::InOutSine).Loop(-1, true).OnRealTime();
    terms->onAccepted = [this] {
        Saves().Save(termsKey, termsAgree = true, Global::ES3_StartMain);
        Show(View::Busy, "loading_now");
        SetLoginUi();
    };
    SingleMgr::InitializeSDK();
    // A provisional time, which Begin replaces with the server's.
    TimeUtils::SetNetworkTime(Clock::UtcNow(), true);
    Show(View::Busy, "loading_now");
    Begin();
}

// Sets every part for the new view, on or off, so callers needn't know which view came before. A
// null message leaves the last text in place.
void MainMgr::Show(View view, const char* message) {
    view_ = view;
    const bool ready = view == View::Ready;
    txtMainMsg->object->SetActive(view == View::Busy || view == View::Loading);
    if (message) txtMainMsg->SetKey(message);
    // Ready has two forms: objGuestLogin alone at the first login, groupLogin with btnSelectServer
    // afterwards.
    groupLogin->SetActive(ready && !isFirstLogin);
    objGuestLogin->SetActive(ready && isFirstLogin);
    btnSelectServer->SetActive(ready && !isFirstLogin);
    groupServer->SetActive(view == View::Servers);
    loadingBar->SetActive(view == View::Loading);
    terms->object->SetActive(view == View::Terms);
}

void MainMgr::ShowServer() {
    txtMainServer->SetText(ServerName(iServer));
}

Routine MainMgr::Begin() {
    Request request(iLoading, notSignedIn);
    const auto texts = co_await request.GetFile(UrlApi::AsLocalize);
    if (!texts || texts->empty()) {
        Log::Error("LocalizationText load fail.");
        SOpenPopup1Button(noContent);
        co_return;
    }
    request.Finish();
    if (LocalizationText::CreateContent(*texts)) Label::RefreshAll();
    // Started wrote the server's name before these texts had arrived, so it is written again.
    ShowServer();

    // Whoever has read the message about what went wrong tries again.
    std::optional<dGame> game;
    // Asks until an answer comes. After a failure it waits as long as a one-button popup is open
    // and then one more second, so that requests don't follow each other without a pause when no
    // popup appeared.
    while (!game) {
        Show(View::Busy, "checking_ver");
        Request check(iLoading, notSignedIn);
        game = co_await check.Get<dGame>(UrlApi::GameVer);
        check.Finish();
        while (!game && AnyPopupOpen()) co_await NextFrame();
        if (!game) co_await RealSeconds(1);
    }
    // Comes before LetIn, because OpenInspectPopup compares the current time with the hours of the
    // maintenance.
    TimeUtils::SetNetworkTime(game->serverTime, true);
    // A refusal has already shown its popup. Begin then ends without its call of SetLoginUi.
    if (!LetIn(*game)) co_return;

    SoundMgr::SPlayBgm(1);
    LoadBanWords();
    DataHandler::SetUpdateNoticeInfo(game->isNotice, game->updateStartAt, game->updateMsg);
    Show(View::Busy, "loading_now");
    if (termsAgree)
        SetLoginUi();
    else
        Show(View::Terms);
    Service<Analytics>::Get().Event("open_app");
}

// Maintenance turns everybody away, whatever the version. Otherwise, with aosMin 12 and aosMax 14,
// a GameVer of 11 has to update, 12 to 14 go on normally, and 15 goes on with the Dev addresses
// and "-D" behind its version.
bool MainMgr::LetIn(const dGame& game) {
    if (game.isUpdate) {
        OpenInspectPopup(game);
        return false;
    }
    if (game.aosMin > Global::GameVer) {
        Show(View::Busy, "error_newclient");
        const std::string update = LocalizationText::GetText("all_update");
        SOpenPopup1Button({.message = LocalizationText::GetText("error_newclient"),
                           .yes = SingleMgr::GameUpdate,
                           .title = update,
                           .yesText = update},
                          {.close = false});
        return false;
    }
    const bool newer = game.aosMax < Global::GameVer;
    if (newer) {
        UrlApi::PreUrl = UrlApi::PreUrlDev;
        UrlApi::AsPreUrl = UrlApi::AsPreUrlDev;
        txtMainVer->SetText(Global::AppVersion() + "-D");
    }
    AddressableMgr::Init(newer ? 0 : Global::ServerAddressable);
    return true;
}

void MainMgr::OpenInspectPopup(const dGame& game) {
    Show(View::Busy, "exc_inspectmsg");
    std::string message = LocalizationText::GetText("exc_inspectmsg");
    // The hours are added only if the current time lies between them, both ends included. Outside
    // them the plain message stays.
    if (TimeUtils::DT_Now >= game.updateStartAt && TimeUtils::DT_Now <= game.updateEndAt)
        message += "\n" + Text::Format(LocalizationText::GetText("exc_inspect"),
                                       TimeUtils::ToShowTime(game.updateStartAt),
                                       TimeUtils::ToShowTime(game.updateEndAt));
    SOpenPopup1Button({.message = message, .yes = SingleMgr::GameFinishOnly});
}

// Beside everything else: nobody chats before the game scene.
Routine MainMgr::LoadBanWords() {
    // `banWords_` is the counter for this request, `banWords` the text it brings. A counter apart
    // from iLoading keeps this load separate from the requests that run meanwhile.
    Request request(banWords_, notSignedIn);
    const auto words = co_await request.GetFile(UrlApi::AsBanWord);
    if (words && !words->empty()) {
        banWords = *words;
        co_return;
    }
    Log::Error("BanWord load fail.");
    SOpenPopup1Button({.message = noContent.message, .yes = noContent.yes});
}

bool MainMgr::AnyPopupOpen() const {
    return std::ranges::any_of(pp1Buttons, &QZPp1Button::IsOpen);
}

void MainMgr::SetLoginUi() {
    // The buttons need two calls: one comes from Begin, or from the terms once they are accepted,
    // and another can come through SSetLoginUi. The order doesn't matter. Each call after the
    // second switches to Ready as well, whatever view is showing.
    if (++signals_ >= 2) Show(View::Ready);
}

void MainMgr::BtnLoginPress() {
    // Show(View::Busy) below leaves Ready, so a second tap ends here and doesn't start another
    // sign-in.
    if (view_ != View::Ready) return;
    Press();
    Show(View::Busy, "checking_user");
    SingleMgr::User().AuthAnonymous();
}

void MainMgr::OpenSelectServerWindow() {
    // Outside Ready, BtnLoginPress does nothing, so the wish isn't kept either. From Ready the
    // sign-in runs first, and SPlatformLoginSucc then opens the list.
    choosesServer_ = view_ == View::Ready;
    BtnLoginPress();
}

Routine MainMgr::OpenServers() {
    Show(View::Busy, "checking_account");
    Request request(iLoading, {.retries = 1, .server = 0});
    const nToken token{SingleMgr::User().token};
    const auto account = co_await request.Post<nMasterData>(UrlApi::MasterLogin, token);
    if (!account) {
        choosesServer_ = false;
        Show(View::Ready);
        co_return;
    }
    // All slots are reset before the account's players are filled in, so nothing remains from an
    // earlier opening of the list.
    for (size_t i = 0; i < btnSvSelect.size(); ++i) {
        txtSvNames[i]->SetText(ServerName(static_cast<int>(i) + 1));
        txtSvInfos[i]->SetText(LocalizationText::GetText("server_empty"));
    }
    for (const cPlayData& player : account->user) {
        // Server 1 is slot 0. A server of 0 wraps round to the largest size_t and fails the range
        // test below, as does a number beyond the last button.
        const size_t slot = static_cast<size_t>(player.server) - 1;
        if (!player.userCode.empty() && slot < txtSvInfos.size())
            txtSvInfos[slot]->SetText(FormatString::TextLvName(player.playerLv, player.playerName));
    }
    MarkServer();
    Show(View::Servers);
}

// The chosen one can't be pressed again, and looks so.
void MainMgr::MarkServer() {
    for (size_t i = 0; i < btnSvSelect.size(); ++i)
        btnSvSelect[i]->SetInteractable(static_cast<int>(i) + 1 != iServer);
}

void MainMgr::SelectServerToggle(int server) {
    Press();
    // The choice counts at once, but only ConfirmServer saves it and shows it on the title.
    iServer = server;
    MarkServer();
}

void MainMgr::ConfirmServer() {
    if (view_ != View::Servers) return;
    Press();
    ShowServer();
    Saves().Save(serverKey, iServer, Global::ES3_StartMain);
    choosesServer_ = false;
    // The flag is cleared before Show or Login runs, since Show reads it to pick the buttons. A
    // returning player goes back to Ready and has to press start again; a new one goes straight on
    // to Login.
    if (!std::exchange(isFirstLogin, false)) return Show(View::Ready);
    Saves().Save(firstLoginKey, false, Global::ES3_StartMain);
    Login();
}

Routine MainMgr::Login() {
    Show(View::Busy, "checking_server");
    Request request(iLoading, {.retries = 1, .server = iServer});
    const nToken token{SingleMgr::User().token, iServer};
    const auto answer = co_await request.Post<nIdLv>(UrlApi::Login, token);
    if (!answer) {
        // Back to Ready, so that the player can press start again.
        Show(View::Ready);
        co_return;
    }
    request.Finish();
    Show(View::Loading);
    // Nothing waits for this: Login ends here, while DataLoading::Run moves the bar and opens the
    // game scene.
    loading->Run(iServer);
}

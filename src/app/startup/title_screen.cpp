#include "app/startup/title_screen.h"

#include <algorithm>

#include "app/net/request.h"
#include "app/session/single_mgr.h"
#include "app/startup/data_loading.h"
#include "app/startup/terms_window.h"
#include "assets/assets.h"
#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/api.h"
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
#include "ui/kit/input_cover.h"
#include "ui/kit/part_of.h"
#include "ui/main/touch_viewer.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(TitleScreen)

namespace {

constexpr const char* serverKey = "Server";
constexpr const char* firstLoginKey = "FirstLogin";
constexpr const char* termsKey = "Terms";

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
    if (!Saves().KeyExists(key, Global::StartFile)) Saves().Save(key, missing, Global::StartFile);
    return Saves().Load(key, missing, Global::StartFile);
}

void Press() {
    Sounds::PlayInterface(SoundName::BtnPress);
}

std::string ServerName(int server) {
    return Text::Format(LocalizationText::GetText("server_num"), server);
}

}  // namespace

void TitleScreen::SOpenPopup1Button(PopupText text, PopupRules rules) {
    if (!current) return;
    const auto free = std::ranges::find_if(current->pp1Buttons, [](auto* popup) { return !popup->IsOpen(); });
    if (free != current->pp1Buttons.end()) (*free)->Open(std::move(text), rules);
}
void TitleScreen::SOpenPopup2Button(PopupText text) {
    if (current) current->pp2Button->Open(std::move(text));
}
void TitleScreen::SOpenPopupCheckNet(PopupText text) {
    if (current && !current->checkNet->IsOpen()) current->checkNet->Open(std::move(text));
}
void TitleScreen::SOpenToast(std::string message, float seconds) {
    if (current) current->toastTop->Open(std::move(message), seconds);
}

void TitleScreen::SSetLoginUi() {
    if (current) current->SetLoginUi();
}
void TitleScreen::SPlatformLoginSucc() {
    if (!current) return;
    if (current->isFirstLogin || current->choosesServer_)
        current->OpenServers();
    else
        current->Login();
}
void TitleScreen::SLoginFail() {
    if (!current) return;
    current->choosesServer_ = false;
    current->Show(View::Ready);
}

void TitleScreen::Bind(Binder& bind) {
    bind.Part("main/title", imgMainTitle);
    bind.Part("main/txtMainVer", txtMainVer);
    bind.Part("main/txtMainMsg", txtMainMsg);
    bind.Part("main/groupLogin/btnStart/txtMainStart", txtMainStart);
    bind.Part("main/loadingBar", loadingBar);
    bind.Part("main/groupLogin", groupLogin);
    bind.Part("main/objGuestLogin", objGuestLogin);
    bind.Part("main/btnSelectServer", btnSelectServer);
    bind.Part("main/btnSelectServer/txt", txtMainServer);
    bind.Part("main", dataLoading);
    bind.Part("main/objTerms", terms);
    bind.Part("main/groupServer", groupServer);
    bind.Parts("main/groupServer/servers", btnSvSelect);
    for (Button* server : btnSvSelect) {
        txtSvNames.push_back(&PartOf<Label>(*server->object, "txtName"));
        txtSvInfos.push_back(&PartOf<Label>(*server->object, "txtInfo"));
    }
    bind.Parts("popups/popup1Buttons", pp1Buttons);
    bind.Part("popups/popup2Button", pp2Button);
    bind.Part("popups/CheckNetwork/[0]", checkNet);
    bind.Part("popups/toastTop", toastTop);

    bind.On("BtnLoginPress", this, &TitleScreen::BtnLoginPress);
    bind.On("OpenSelectServerWindow", this, &TitleScreen::OpenSelectServerWindow);
    bind.On("SelectServerToggle", this, &TitleScreen::SelectServerToggle);
    bind.On("ConfirmServer", this, &TitleScreen::ConfirmServer);
}

void TitleScreen::Started() {
    InputCover::Init();
    TouchViewer::Init();
    SingleMgr::Init();
    iServer = std::clamp(LoadOrKeep(serverKey, 1), 1, std::max<int>(1, btnSvSelect.size()));
    isFirstLogin = LoadOrKeep(firstLoginKey, true);
    termsAgree = LoadOrKeep(termsKey, false);
    txtMainVer->SetText(Global::AppVersion());
    if (LocalizationText::GetLanguage() == "KO") imgMainTitle->SetSprite("titleko");
    ShowServer();
    Tween::Fade(txtMainStart->object, 0.4f, 0.9f).With(Ease::InOutSine).Loop(-1, true).OnRealTime();
    terms->onAccepted = [this] {
        Saves().Save(termsKey, termsAgree = true, Global::StartFile);
        Show(View::Busy, "loading_now");
        SetLoginUi();
    };
    SingleMgr::InitializeSDK();
    TimeUtils::SetNetworkTime(Clock::UtcNow(), true);
    Show(View::Busy, "loading_now");
    Begin();
}

void TitleScreen::Show(View view, const char* message) {
    view_ = view;
    const bool ready = view == View::Ready;
    txtMainMsg->object->SetActive(view == View::Busy || view == View::Loading);
    if (message) txtMainMsg->SetKey(message);
    groupLogin->SetActive(ready && !isFirstLogin);
    objGuestLogin->SetActive(ready && isFirstLogin);
    btnSelectServer->SetActive(ready && !isFirstLogin);
    groupServer->SetActive(view == View::Servers);
    loadingBar->SetActive(view == View::Loading);
    terms->object->SetActive(view == View::Terms);
}

void TitleScreen::ShowServer() {
    txtMainServer->SetText(ServerName(iServer));
}

Routine TitleScreen::Begin() {
    Request request(loading, notSignedIn);
    const auto texts = co_await request.GetFile(UrlApi::TextsFile);
    if (!texts || texts->empty()) {
        Log::Error("LocalizationText load fail.");
        SOpenPopup1Button(noContent);
        co_return;
    }
    request.Finish();
    if (LocalizationText::CreateContent(*texts)) Label::RefreshAll();
    ShowServer();

    // Whoever has read the message about what went wrong tries again.
    std::optional<dGame> game;
    while (!game) {
        Show(View::Busy, "checking_ver");
        Request check(loading, notSignedIn);
        game = co_await check.Send(Api::GameInfo);
        check.Finish();
        while (!game && AnyPopupOpen()) co_await NextFrame();
        if (!game) co_await RealSeconds(1);
    }
    TimeUtils::SetNetworkTime(game->serverTime, true);
    if (!LetIn(*game)) co_return;

    Sounds::PlayMusic(1);
    LoadBanWords();
    DataHandler::SetUpdateNoticeInfo(game->isNotice, game->updateStartAt, game->updateMsg);
    Show(View::Busy, "loading_now");
    if (termsAgree)
        SetLoginUi();
    else
        Show(View::Terms);
    Service<Analytics>::Get().Event("open_app");
}

bool TitleScreen::LetIn(const dGame& game) {
    if (game.isUpdate) {
        OpenInspectPopup(game);
        return false;
    }
    if (game.aosMin > Global::GameVersion) {
        Show(View::Busy, "error_newclient");
        const std::string update = LocalizationText::GetText("all_update");
        SOpenPopup1Button({.message = LocalizationText::GetText("error_newclient"),
                           .yes = SingleMgr::GameUpdate,
                           .title = update,
                           .yesText = update},
                          {.close = false});
        return false;
    }
    const bool newer = game.aosMax < Global::GameVersion;
    if (newer) {
        UrlApi::apiAddress = UrlApi::developmentApi;
        UrlApi::bucketAddress = UrlApi::developmentBucket;
        txtMainVer->SetText(Global::AppVersion() + "-D");
    }
    Assets::Init(newer ? 0 : Global::CatalogueServer);
    return true;
}

void TitleScreen::OpenInspectPopup(const dGame& game) {
    Show(View::Busy, "exc_inspectmsg");
    std::string message = LocalizationText::GetText("exc_inspectmsg");
    if (TimeUtils::Now() >= game.updateStartAt && TimeUtils::Now() <= game.updateEndAt)
        message += "\n" + Text::Format(LocalizationText::GetText("exc_inspect"),
                                       TimeUtils::ToShowTime(game.updateStartAt),
                                       TimeUtils::ToShowTime(game.updateEndAt));
    SOpenPopup1Button({.message = message, .yes = SingleMgr::GameFinishOnly});
}

// Beside everything else: nobody chats before the game scene.
Routine TitleScreen::LoadBanWords() {
    Request request(banWords_, notSignedIn);
    const auto words = co_await request.GetFile(UrlApi::BannedWordsFile);
    if (words && !words->empty()) {
        banWords = *words;
        co_return;
    }
    Log::Error("BanWord load fail.");
    SOpenPopup1Button({.message = noContent.message, .yes = noContent.yes});
}

bool TitleScreen::AnyPopupOpen() const {
    return std::ranges::any_of(pp1Buttons, &MessagePopup::IsOpen);
}

void TitleScreen::SetLoginUi() {
    if (++signals_ >= 2) Show(View::Ready);
}

void TitleScreen::BtnLoginPress() {
    if (view_ != View::Ready) return;
    Press();
    Show(View::Busy, "checking_user");
    SingleMgr::User().AuthAnonymous();
}

void TitleScreen::OpenSelectServerWindow() {
    choosesServer_ = view_ == View::Ready;
    BtnLoginPress();
}

Routine TitleScreen::OpenServers() {
    Show(View::Busy, "checking_account");
    Request request(loading, {.retries = 1, .server = 0});
    const nToken token{SingleMgr::User().token};
    const auto account = co_await request.Send(Api::MasterLogin, token);
    if (!account) {
        choosesServer_ = false;
        Show(View::Ready);
        co_return;
    }
    for (size_t i = 0; i < btnSvSelect.size(); ++i) {
        txtSvNames[i]->SetText(ServerName(static_cast<int>(i) + 1));
        txtSvInfos[i]->SetText(LocalizationText::GetText("server_empty"));
    }
    for (const cPlayData& player : account->user) {
        const size_t slot = static_cast<size_t>(player.server) - 1;
        if (!player.userCode.empty() && slot < txtSvInfos.size())
            txtSvInfos[slot]->SetText(FormatString::TextLevelName(player.playerLv, player.playerName));
    }
    MarkServer();
    Show(View::Servers);
}

// The chosen one can't be pressed again, and looks so.
void TitleScreen::MarkServer() {
    for (size_t i = 0; i < btnSvSelect.size(); ++i)
        btnSvSelect[i]->SetInteractable(static_cast<int>(i) + 1 != iServer);
}

void TitleScreen::SelectServerToggle(int server) {
    Press();
    iServer = server;
    MarkServer();
}

void TitleScreen::ConfirmServer() {
    if (view_ != View::Servers) return;
    Press();
    ShowServer();
    Saves().Save(serverKey, iServer, Global::StartFile);
    choosesServer_ = false;
    if (!std::exchange(isFirstLogin, false)) return Show(View::Ready);
    Saves().Save(firstLoginKey, false, Global::StartFile);
    Login();
}

Routine TitleScreen::Login() {
    Show(View::Busy, "checking_server");
    Request request(loading, {.retries = 1, .server = iServer});
    const nToken token{SingleMgr::User().token, iServer};
    const auto answer = co_await request.Send(Api::Login, token);
    if (!answer) {
        Show(View::Ready);
        co_return;
    }
    request.Finish();
    Show(View::Loading);
    dataLoading->Run(iServer);
}

/*
 * Takes the player from the first frame to the loading of the game data. Started reads the saved
 * choices and starts two things side by side: the session's service and Connect, which fetches
 * texts, checks the client and asks for the terms. Both paths end in FinishPreparation, and the
 * second call makes the screen Ready. From there SignIn leads to Login, directly or through the
 * choice of a server, and Login hands over to DataLoading. Show sets the state that decides which
 * controls are visible, and a failed sign-in or login goes back to Ready for another try.
 */
#include "app/startup/title_screen.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/startup/data_loading.h"
#include "app/startup/splash_screen.h"
#include "app/startup/terms_popup.h"
#include "assets/assets.h"
#include "assets/mixer.h"
#include "assets/sounds.h"
#include "core/banned_words.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/api.h"
#include "data/records/constants.h"
#include "data/records/player.h"
#include "data/records/stages.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/save_store.h"
#include "engine/input/input.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "platform/analytics.h"
#include "session/heartbeat.h"
#include "session/language.h"
#include "session/net/request.h"
#include "session/quit.h"
#include "session/services/disk_watch.h"
#include "session/services/frame_rate.h"
#include "session/services/minimized_mute.h"
#include "session/services/reminders.h"
#include "session/services/rewarded_ad.h"
#include "session/services/usage.h"
#include "session/session.h"
#include "store/families/notices.h"
#include "store/upkeep/device_copy.h"
#include "ui/kit/effects/touch_viewer.h"
#include "ui/kit/input_cover.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/question_popup.h"
#include "ui/screens/views.h"

REGISTER_COMPONENT(TitleScreen)

namespace {

constexpr const char* ServerKey = "Server";
constexpr const char* FirstLoginKey = "FirstLogin";
constexpr const char* TermsKey = "Terms";
constexpr float BlinkSeconds = 1.8f;

// For requests that can be sent before the player has signed in.
constexpr RequestOptions NotSignedIn{.retries = 2, .needsSignIn = false};
// Without the input cover, the player can press Esc while the server is slow.
constexpr RequestOptions Uncovered{.coversInput = false, .retries = 2, .needsSignIn = false};

// Returns the server's address without the path.
std::string ServerAddress() {
    // The search for the slash starts behind "://", so the slashes of the scheme don't count. If
    // no path follows, find returns npos and substr keeps the whole string.
    const std::string& url = Addresses::current.api;
    return url.substr(0, url.find('/', url.find("://") + 3));
}

// Reports that the server can't be reached. If the texts are missing, too, the message is in English.
void ShowServerError() {
    // GetText gives back the key itself when it has no text for it, and the comparison relies on
    // that.
    constexpr const char* key = "error_noserver";
    if (const std::string message = LocalizationText::GetText(key); message != key)
        return MessagePopup::Open({.message = Text::Format(message, ServerAddress()), .yes = Quit::Now});
    MessagePopup::Open({.message = "Failed to connect to server. Please restart the game.\n"
                                   "If the same problem repeats, please check the network connection.",
                        .yes = Quit::Now,
                        .title = "Confirm",
                        .yesText = "OK"});
}

template <class T>
T LoadOrSaveDefault(const char* key, T defaultValue) {
    // The default is written at once, so that later loads of the same key, as in
    // CloseServerChoice, find a stored value.
    if (!Saves().HasKey(key, Global::StartFile)) Saves().Save(key, defaultValue, Global::StartFile);
    return Saves().Load(key, defaultValue, Global::StartFile);
}

std::string ServerName(int server) {
    return Text::Format(LocalizationText::GetText("server_num"), server);
}

}  // namespace

void TitleScreen::Bind(Binder& bind) {
    bind.Part("main", loading_);
    bind.Part("main/picture", picture_);
    bind.Part("main/version", version_);
    bind.Part("main/status", status_);
    bind.Part("main/loadingBar", bar_);
    bind.Part("main/start", start_);
    bind.Part("main/start/invitation", tapToStart_);
    bind.Part("main/firstStart", firstStart_);
    bind.Part("main/changeServer", changeServer_);
    bind.Part("main/changeServer/label", serverName_);
    bind.Part("main/terms", terms_);
    bind.Part("main/serverChoice", serverChoice_);
    bind.Parts("main/serverChoice/servers", serverButtons_);

    constexpr bool choosesServer = true;
    // At the first login the player also chooses a server.
    bind.On("Begin", [this](const HandlerValue&) { SignIn(firstLogin_); });
    bind.On("ChangeServer", [this](const HandlerValue&) { SignIn(choosesServer); });
    bind.On("ChooseServer", this, &TitleScreen::SelectServer);
    bind.On("ConfirmServer", this, &TitleScreen::ConfirmServer);
}

// The saved choices are read before the first call of Show, because the buttons for Ready depend
// on firstLogin_.
void TitleScreen::Started() {
    InputCover::Init();
    TouchViewer::Init();
    FrameRate::Apply();
    Mixer::Apply();
    Heartbeat::SetPlaying(false);  // Creates the heartbeat, whose clock runs from now on.
    Language::Apply(Language::Saved());
    // Servers are numbered from 1, one for each button. With 4 buttons a saved 7 becomes 4.
    // Without buttons the upper bound is still 1, because clamp needs a range that isn't reversed.
    server_ = std::clamp(LoadOrSaveDefault(ServerKey, 1), 1, std::max(1, int(serverButtons_.size())));
    firstLogin_ = LoadOrSaveDefault(FirstLoginKey, true);
    termsAccepted_ = LoadOrSaveDefault(TermsKey, false);
    version_->SetText(Global::AppVersion());
    picture_->SetSprite(SplashScreen::TitlePicture());
    ShowServer();
    // The opacity starts at 1, falls to 0.4 at half of the progress and is back at 1 at the end,
    // so the loop repeats without a jump.
    const auto blink = [this](float progress) {
        tapToStart_->color.a = 0.7f + 0.3f * std::cos(2 * std::numbers::pi_v<float> * progress);
    };
    Tween::Run(tapToStart_->object, BlinkSeconds, blink).SetEase(Ease::Linear).Loop().UseRealTime();
    // Set before Connect can show the terms. The popup gives way to the busy text here, because
    // FinishPreparation changes nothing on the screen if the session's service isn't ready yet.
    terms_->onAccepted = [this] {
        Saves().Save(TermsKey, termsAccepted_ = true, Global::StartFile);
        Show(State::Busy, "loading_now");
        FinishPreparation();
    };
    Service<Analytics>::Get().Connect();
    Reminders::Start();
    DiskWatch::Instance();
    MinimizedMute::Instance();
    // The callback can come after the screen is gone, so it holds a Ref and checks it instead of
    // using this.
    Session::Instance().Start([title = Ref<TitleScreen>(this)] {
        if (title) title->FinishPreparation();
    });
    RewardedAd::Start();
    TimeUtils::SetServerTime(Clock::SteadyNow());  // Used until the server sends its time.
    // Clients of a shared server get random delays, so that they don't all send requests in the same second
    // when a day begins. A local server has only one client.
    const int delaySeconds = GameRandom().IntInclusive(1, 9);
    TimeUtils::SetDayDelay(DataHandler::serverAddress.empty() ? 0 : delaySeconds);
    Show(State::Busy, "loading_now");
    Connect();
}

// The back key closes the open popup or the choice of servers. If nothing is open, it asks the player whether
// to quit.
void TitleScreen::Frame() {
    // The order matters: a popup that lies over the choice of servers closes first, and the choice
    // itself needs another press.
    if (!Input::IsBackPressed() || Views::Back() != 0) return;
    if (state_ == State::ServerChoice) return CloseServerChoice();
    QuestionPopup::Open({.message = LocalizationText::GetText("msg_exit"),
                         .yes = Quit::Now,
                         .yesText = LocalizationText::GetText("all_quit"),
                         .noText = LocalizationText::GetText("all_cancel")});
}

// Sets every state-dependent control from the state alone, so callers don't have to hide what the
// earlier state showed. Without a text key the status label keeps its last text, as when Login
// goes on to Loading.
void TitleScreen::Show(State state, const char* textKey) {
    state_ = state;
    const bool ready = state == State::Ready;
    status_->object->SetActive(state == State::Busy || state == State::Loading);
    if (textKey) status_->SetKey(textKey);
    // At the first login only firstStart_ is offered. Later the player gets the normal start and
    // the button that changes the server.
    start_->SetActive(ready && !firstLogin_);
    firstStart_->SetActive(ready && firstLogin_);
    changeServer_->SetActive(ready && !firstLogin_);
    serverChoice_->SetActive(state == State::ServerChoice);
    bar_->SetActive(state == State::Loading);
    terms_->object->SetActive(state == State::Terms);
}

void TitleScreen::ShowServer() {
    serverName_->SetText(ServerName(server_));
}

// Runs once from Started. It gives up for good when the texts are missing or the client is
// refused, and then the screen never becomes Ready.
Routine TitleScreen::Connect() {
    Request request(Uncovered);
    const auto texts = co_await request.GetFile(Addresses::TextsFile);
    if (!texts || texts->empty()) {
        Log::Error("LocalizationText load fail.");
        status_->object->SetActive(false);
        ShowServerError();
        co_return;
    }
    request.Finish();
    if (LocalizationText::CreateContent(*texts)) Label::RefreshAll();
    // The server's name is formatted from a text and not set by key, so it is built again now that
    // the texts are here.
    ShowServer();

    // Retries after the player has closed the error message.
    std::optional<dGame> game;
    // A failed check waits until no message is open and then one more second, so that the server
    // isn't asked again in every frame.
    while (!game) {
        Show(State::Busy, "checking_ver");
        Request check(Uncovered);
        game = co_await check.Send(Api::GameInfo);
        check.Finish();
        while (!game && MessagePopup::IsAnyOpen()) co_await NextFrame();
        if (!game) co_await RealSeconds(1);
    }
    // This has to come before CheckClient, because ShowMaintenance compares the current time with
    // the period of the update.
    TimeUtils::SetServerTime(game->serverTime);
    if (!CheckClient(*game)) co_return;

    loading_->PrepareFigures();
    Sounds::PlayMusic(BGM::intro);
    LoadBanWords();
    DataHandler::SetUpdateNoticeInfo(game->isNotice, game->updateStartAt, game->updateMsg);
    Show(State::Busy, "loading_now");
    // Without open terms this is Connect's own call of FinishPreparation. Otherwise the call comes
    // from onAccepted, so there is one on either path.
    if (termsAccepted_ || Global::SkipTitle)
        FinishPreparation();
    else
        Show(State::Terms);
    Usage::ReportStart();
}

// Maintenance is tested first and stops even a client that is also too old. For a client of
// version 120, a minimum of 121 refuses it, while a maximum of 119 makes it unreleased.
bool TitleScreen::CheckClient(const dGame& game) {
    if (game.isUpdate) {
        ShowMaintenance(game);
        return false;
    }
    if (game.aosMin > Global::GameVersion) {
        Show(State::Busy, "error_newclient");
        Quit::ShowUpdatePopup(LocalizationText::GetText("error_newclient"));
        return false;
    }
    // A client that isn't released yet uses the development server, and downloads assets from server 0.
    const bool unreleased = game.aosMax < Global::GameVersion;
    // Requests that read Addresses::current from here on go to the development server, so the
    // switch is made before the player can sign in.
    if (unreleased) {
        Addresses::current = Addresses::development;
        version_->SetText(Global::AppVersion() + "-D");
    }
    // Assets::Init ignores a second call, so the server for the downloads must be settled by now.
    // A refused client returns earlier and downloads nothing.
    Assets::Init(unreleased ? 0 : Global::CatalogServer);
    return true;
}

void TitleScreen::ShowMaintenance(const dGame& game) {
    Show(State::Busy, "exc_inspectmsg");
    std::string message = LocalizationText::GetText("exc_inspectmsg");
    // The period is added only while it is running. Before its start or after its end the player
    // sees just the general message.
    if (TimeUtils::Now() >= game.updateStartAt && TimeUtils::Now() <= game.updateEndAt)
        message += "\n" + Text::Format(LocalizationText::GetText("exc_inspect"),
                                       TimeUtils::ToShowTime(game.updateStartAt),
                                       TimeUtils::ToShowTime(game.updateEndAt));
    MessagePopup::Open({.message = message, .yes = Quit::Now});
}

// Nothing waits for this, because only the game scene uses the words.
Routine TitleScreen::LoadBanWords() {
    Request request(NotSignedIn);
    const auto words = co_await request.GetFile(Addresses::BannedWordsFile);
    // A file that arrives but can't be loaded counts as a failure, too. The message then offers
    // only to quit, although nothing waits for the words.
    if (words && BannedWords::Load(*words)) co_return;
    Log::Error("BanWord load fail.");
    ShowServerError();
}

// The two calls can come in either order. The first one only raises the count and leaves the
// screen as it is.
void TitleScreen::FinishPreparation() {
    ++finishedPreparations_;
    if (finishedPreparations_ < 2) return;  // Waits for both the sign-in service and the terms.
    Show(State::Ready);
    // SignIn does nothing unless the state is Ready, so this has to follow Show.
    if (Global::SkipTitle) SignIn(false);
}

void TitleScreen::SignIn(bool choosesServer) {
    // A second tap finds the state Busy and is dropped, so only one sign-in runs at a time.
    if (state_ != State::Ready) return;
    ButtonSound::Play();
    Show(State::Busy, "checking_user");
    Session::Instance().SignIn([title = Ref<TitleScreen>(this), choosesServer](bool signedIn) {
        if (!title) return;
        if (!signedIn)
            title->Show(State::Ready);
        else if (choosesServer)
            title->OpenServerChoice();
        else
            title->Login("checking_account");
    });
}

// Asks for the account's players on all servers at once, to show on each button who is already
// there.
Routine TitleScreen::OpenServerChoice() {
    Show(State::Busy, "checking_account");
    Request request({.retries = 1, .serverNumber = RequestOptions::AllServers});
    const nToken token{Session::Instance().token};
    const auto account = co_await request.Send(Api::MasterLogin, token);
    if (!account) {
        Show(State::Ready);
        co_return;
    }
    // Each button is first marked as empty, so that nothing stays from an earlier opening. The
    // next loop overwrites the servers on which the account has a player.
    for (size_t i = 0; i < serverButtons_.size(); ++i) {
        PartOf<Label>(*serverButtons_[i]->object, "name").SetText(ServerName(int(i) + 1));
        PartOf<Label>(*serverButtons_[i]->object, "hero").SetText(LocalizationText::GetText("server_empty"));
    }
    for (const cPlayData& player : account->user) {
        // Server 3 has index 2. A server number of 0 wraps round to a huge index, which the
        // comparison with the number of buttons rejects.
        const size_t index = size_t(player.server) - 1;
        if (!player.userCode.empty() && index < serverButtons_.size())
            PartOf<Label>(*serverButtons_[index]->object, "hero")
                .SetText(FormatString::TextLevelName(player.playerLv, player.playerName));
    }
    UpdateServerButtons();
    Show(State::ServerChoice);
}

// Disables the button of the selected server.
void TitleScreen::UpdateServerButtons() {
    // The button at index i stands for server i + 1, so with server 2 selected the button at index
    // 1 is disabled.
    for (size_t i = 0; i < serverButtons_.size(); ++i)
        serverButtons_[i]->SetInteractable(int(i) + 1 != server_);
}

// Changes the selection only in memory. ConfirmServer saves it, and CloseServerChoice takes it
// back.
void TitleScreen::SelectServer(int server) {
    ButtonSound::Play();
    server_ = server;
    UpdateServerButtons();
}

void TitleScreen::ConfirmServer() {
    if (state_ != State::ServerChoice) return;
    ButtonSound::Play();
    ShowServer();
    Saves().Save(ServerKey, server_, Global::StartFile);
    // After the first login a new choice only returns to the start button, and the player logs in
    // with a tap. The first login goes straight on. The flag is cleared before Login, so a failed
    // login leads to the normal start button.
    if (!firstLogin_) return Show(State::Ready);
    firstLogin_ = false;
    Saves().Save(FirstLoginKey, false, Global::StartFile);
    Login("checking_server");
}

void TitleScreen::CloseServerChoice() {
    ButtonSound::Play();
    // SelectServer may have changed server_, so the saved number is read again. The label needs no
    // update, because only ConfirmServer would have changed it.
    server_ = Saves().Load(ServerKey, 1, Global::StartFile);
    Show(State::Ready);
}

// The server's number goes into both the request and the token, so server_ has to be final before
// this is called.
Routine TitleScreen::Login(const char* statusKey) {
    Show(State::Busy, statusKey);
    Request request({.retries = 1, .serverNumber = server_});
    const nToken token{Session::Instance().token, server_};
    const auto answer = co_await request.Send(Api::Login, token);
    if (!answer) {
        Show(State::Ready);
        co_return;
    }
    request.Finish();
    Show(State::Loading);
    loading_->Run(server_);
}

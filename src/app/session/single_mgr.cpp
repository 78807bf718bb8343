/*
 * Gives the game static functions that pass their work on to one object's components, or to
 * Dialogs, Router and Quit. Functions that go through Instance() make the object if it isn't
 * there, while those that test `instance` first do nothing, or answer false, without it. Init and
 * InitializeSDK guard themselves with a flag each. ResetAll forgets the player and clears only
 * Init's flag, so the language is set up again but the services aren't started twice.
 */
#include "app/session/single_mgr.h"

#include <algorithm>

#include "app/session/dialogs.h"
#include "app/session/heartbeat.h"
#include "app/session/quit.h"
#include "app/session/router.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/language.h"
#include "engine/base/log.h"
#include "engine/base/save_store.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"
#include "platform/advertisements.h"
#include "platform/analytics.h"
#include "platform/device.h"
#include "platform/notifications.h"
#include "ui/kit/play_listener.h"

namespace {

// What the device's language begins with.
constexpr std::pair<std::string_view, eLanguage> languages[] = {
    {"ja", eLanguage::Japanese},
    {"ko", eLanguage::Korean},
    {"zh_TW", eLanguage::ChineseTraditional},
    {"zh_HK", eLanguage::ChineseTraditional},
};

}  // namespace

SingleMgr& SingleMgr::Instance() {
    // The constructor sets `instance`, so the result of Add isn't needed and the pointer is valid
    // on the next line.
    if (!instance) World::Persistent()->AddChild("SingleManager")->Add<SingleMgr>();
    return *instance;
}

bool SingleMgr::IsNull() {
    return instance == nullptr;
}

SingleMgr::SingleMgr() {
    instance = this;
}

SingleMgr::~SingleMgr() {
    // If another object has taken over the pointer since, it has to stay.
    if (instance == this) instance = nullptr;
}

void SingleMgr::Created() {
    session_ = object->Add<Session>();
    saving_ = object->Add<SaveService>();
    // The heartbeat is given the save service, which therefore has to be added before it.
    heartbeat_ = object->Add<Heartbeat>(*saving_);
    quit_ = object->Add<Quit>();
}

void SingleMgr::Init() {
    SingleMgr& self = Instance();
    // The flag is set before the work begins, so a call from within it would end here too.
    if (std::exchange(self.started_, true)) return;
    GameLoop::SetRate(60);
    TimeUtils::OnNewDay(ProcessNewDay);
    SetLanguage(GetSavedLanguage());
}

void SingleMgr::InitializeSDK() {
    SingleMgr& self = Instance();
    if (std::exchange(self.servicesStarted_, true)) return;
    Service<Analytics>::Get().Start();
    self.session_->Start();
    Service<Advertisements>::Get().Start();
}

void SingleMgr::ResetAll() {
    if (!instance) return;
    instance->session_->Forget();
    instance->heartbeat_->playing = false;
    instance->started_ = false;
}

Session& SingleMgr::User() {
    return *Instance().session_;
}

int SingleMgr::GetSavedLanguage() {
    // -1 means that nothing has been saved yet; numbers from 0 up are taken as they are.
    int language = Saves().Load(Global::LanguageKey, -1);
    if (language >= 0) return language;
    const std::string device = Service<Device>::Get().Language();
    // The start of the device's language is enough, and the first match wins: "ja_JP" gives
    // Japanese, while "zh_CN" fits no entry and becomes English. The result is saved, so the
    // device isn't asked again while that entry exists.
    const auto* found =
        std::ranges::find_if(languages, [&](const auto& known) { return device.starts_with(known.first); });
    language = static_cast<int>(found == std::end(languages) ? eLanguage::English : found->second);
    Saves().Save(Global::LanguageKey, language);
    return language;
}

void SingleMgr::SetLanguage(int language) {
    const std::string_view code = LocalizationText::CodeOf(language);
    // Texts and fonts change before the labels are refreshed and the listeners told, so that both
    // already find the new language.
    LocalizationText::SetLanguage(code);
    Fonts::SetLanguage(code);
    Label::RefreshAll();
    PlayListener::TellAll(&PlayListener::LanguageChanged);
}

void SingleMgr::SetPlay(bool playing) {
    Instance().heartbeat_->playing = playing;
    if (playing) Service<Notifications>::Get().CancelAll();
}
bool SingleMgr::IsPlay() {
    return instance && instance->heartbeat_->playing;
}
void SingleMgr::SetAdsPause(bool playing) {
    // The flag is the reverse of the argument: false, while an advertisement shows, sets it.
    Instance().heartbeat_->advertisement = !playing;
}
void SingleMgr::ResetCount() {
    if (instance) instance->heartbeat_->secondsUntouched = 0;
}
void SingleMgr::ProcessNewDay() {
    if (instance) instance->heartbeat_->NewDay();
}

void SingleMgr::CheckSaveData(bool force) {
    if (instance) instance->saving_->Check(force);
}
void SingleMgr::SaveDataToServer() {
    if (instance) instance->saving_->Save();
}
void SingleMgr::SaveThen(AfterSave what, std::function<void()> saved, std::function<void()> failed) {
    Instance().saving_->Then(what, std::move(saved), std::move(failed));
}

void SingleMgr::MoveContent(int content) {
    Router::MoveContent(content);
}

void SingleMgr::OpenPopup1Button(PopupText text, PopupRules rules) {
    Dialogs::OpenPopup1Button(std::move(text), rules);
}
void SingleMgr::OpenPopup2Button(PopupText text) {
    Dialogs::OpenPopup2Button(std::move(text));
}
bool SingleMgr::OpenPopupCheckNet(PopupText text) {
    return Dialogs::OpenPopupCheckNet(std::move(text));
}
void SingleMgr::OpenToast(std::string message, float seconds, int type) {
    Dialogs::OpenToast(std::move(message), seconds, type);
}

void SingleMgr::GameFinishOnly() {
    Quit::Now();
}
void SingleMgr::GameFinish() {
    Instance().quit_->AfterLocalSave();
}
void SingleMgr::GameFinishSvSave() {
    Instance().quit_->AfterServerSave();
}
void SingleMgr::GameFinishDate() {
    Quit::Yesterday();
}
void SingleMgr::GameUpdate() {
    Quit::OpenStore();
}

// The account is blocked: whoever starts again may sign in as somebody else.
void SingleMgr::LogoutAuto() {
    User().Forget();
    Service<Identity>::Get().SignOut();
    Saves().Save(Global::LoginKey, 0);
    Quit::Now();
}

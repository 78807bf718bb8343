#include "app/startup/data_loading.h"

#include "assets/assets.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/api.h"
#include "data/records/play_data.h"
#include "data/records/save_files.h"
#include "data/records/system_data.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_data.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "session/net/request.h"
#include "session/quit.h"
#include "store/families/player.h"
#include "store/upkeep/device_copy.h"
#include "store/upkeep/loading.h"
#include "ui/popups/message_popup.h"

REGISTER_COMPONENT(DataLoading)

namespace {

// How far the bar is, 0 to 1, when the tables, the player and the pictures are loaded.
constexpr float ProgressAfterTables = 0.3f, ProgressAfterPlayer = 0.45f, ProgressAfterPictures = 0.6f;

constexpr size_t StepsPerFrame = 4;         // Steps that fill the store.
constexpr float SceneReadyProgress = 0.9f;  // The scene is loaded and waits for `switchAllowed`.

// Tells the player if he begins with a new hero because the server no longer knows the one in the save files.
// If the server's hero has played before, he is only another hero of this player, and nothing is lost.
void ReportMissingPlayer(const cPlayData& serverPlayer) {
    const auto savedPlayer = DataHandler::GetSavedPlayer();
    const bool isNew = serverPlayer.clearStage == 0;
    if (!savedPlayer || savedPlayer->userCode == serverPlayer.userCode || !isNew) return;
    MessagePopup::Open(
        {.message = Text::Format(LocalizationText::GetText("msg_playergone"),
                                 Text::EscapeMarkup(savedPlayer->playerName), savedPlayer->userCode)});
}

}  // namespace

void DataLoading::Bind(Binder& bind) {
    bind.Part("loadingBar", bar_);
    bind.Part("loadingBar/label", percent_);
    bind.Part("status", status_);
}

void DataLoading::ShowStatus(const char* textKey) {
    status_->SetKey(textKey);
}

void DataLoading::ShowProgress(float progress) {
    bar_->Set(progress);
    percent_->SetText(Text::Format("{0:F0}%", progress * 100));
}

void DataLoading::ShowErrorAndQuit() {
    MessagePopup::Open({.message = LocalizationText::GetText("msg_loaddatarestart"), .yes = Quit::Now});
}

void DataLoading::PrepareFigures() {
    SkeletonData::DrawAllPartsAsync([self = Ref<DataLoading>(this)] {
        if (self) self->figuresReady_ = true;
    });
}

Routine DataLoading::Run(int server) {
    ShowProgress(0);
    ShowStatus("loading_system");
    Global::SelectServerFiles(server);
    Request request({.serverNumber = server});
    auto system = co_await request.Send(Api::SystemData);
    if (!system || !DataHandler::ArePlayable(*system)) {
        ShowErrorAndQuit();
        co_return;
    }
    for (size_t i = 0; i < DataHandler::SystemDataSteps.size(); ++i) {
        DataHandler::SystemDataSteps[i](*system);
        ShowProgress(ProgressAfterTables * float(i + 1) / DataHandler::SystemDataSteps.size());
        if (i % StepsPerFrame == 0) co_await NextFrame();
    }
    system.reset();

    ShowStatus("loading_data");
    // The day of the player's data. The next one may begin while the game loads.
    const DateTime day = TimeUtils::Today().Date();
    auto play = co_await request.Send(Api::PlayData);
    if (!play || !play->playUser || play->playUser->userCode.empty()) {
        ShowErrorAndQuit();
        co_return;
    }
    ReportMissingPlayer(*play->playUser);
    // Waits, because the popup would close with the scene.
    while (MessagePopup::IsAnyOpen()) co_await NextFrame();
    for (size_t i = 0; i < DataHandler::PlayDataSteps.size(); ++i) {
        DataHandler::PlayDataSteps[i](*play);
        ShowProgress(ProgressAfterTables + (ProgressAfterPlayer - ProgressAfterTables) * float(i + 1) /
                                               DataHandler::PlayDataSteps.size());
        if (i % StepsPerFrame == 0) co_await NextFrame();
    }
    DataHandler::player.day = day;
    DataHandler::FillMissingFromBuiltIn();  // The scene's objects read the store as soon as they are created.
    request.Finish();
    LoadScene();
}

Routine DataLoading::LoadScene() {
    Log::Debug("Loading the game scene. Assets::LoadingCount() is {}", Assets::LoadingCount());
    ShowStatus("loading_scene");
    // The bar approaches its mark ever more slowly, because it isn't known how long drawing takes.
    for (float remaining = ProgressAfterPictures - ProgressAfterPlayer;
         !figuresReady_ || Assets::LoadingCount() > 0; remaining *= 0.985f) {
        ShowProgress(ProgressAfterPictures - remaining);
        co_await NextFrame();
    }

    const auto scene = World::LoadScene("game");
    scene->switchAllowed = false;
    while (!scene->done && scene->progress < SceneReadyProgress) {
        ShowProgress(ProgressAfterPictures + (1 - ProgressAfterPictures) * scene->progress);
        co_await NextFrame();
    }
    if (!scene->error.empty()) {
        Log::Error("{}", scene->error);
        ShowErrorAndQuit();
        co_return;
    }
    ShowProgress(1);
    co_await NextFrame();
    scene->switchAllowed = true;
}

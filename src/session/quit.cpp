#include "session/quit.h"

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "engine/scene/world.h"
#include "platform/device.h"
#include "session/heartbeat.h"
#include "session/net/server_client.h"
#include "session/save_service.h"
#include "session/services/reminders.h"
#include "store/upkeep/device_copy.h"
#include "store/upkeep/loading.h"
#include "store/upkeep/saving.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"

namespace {

// Writing the save files may take long, so the toast that announces it is drawn first.
constexpr int FramesToDraw = 3;
constexpr double MaxSaveSeconds = 15;  // The limit for the save on the server, in real seconds.

}  // namespace

void Quit::Now() {
    InputCover::KeepUntilReset();
    World::Quit();
}

void Quit::ShowUpdatePopup(std::string message) {
    using LocalizationText::GetText;
    // A server's texts could lead to a false update. So the page is the one that came with the game, and the
    // message shows its address.
    const std::string appStore = LocalizationText::GetPackagedText("update_google");
    const bool hasAppStore = appStore.starts_with("http");
    const auto openAppStore = [appStore] {
        InputCover::KeepUntilReset();
        Service<Device>::Get().OpenWebPage(appStore);
    };
    if (hasAppStore) message += '\n' + appStore;
    MessagePopup::Open({.message = std::move(message),
                        .yes = hasAppStore ? Action(openAppStore) : Action(Now),
                        .title = GetText("all_update"),
                        .yesText = GetText(hasAppStore ? "all_update" : "all_quit")},
                       {.closesOnYes = false});
}

void Quit::AfterServerSave() {
    InputCover::KeepUntilReset();
    if (!Heartbeat::IsPlaying()) return;  // The game is ending already.
    if (std::exchange(Instance().leaving_, true)) return;
    Instance().SaveEverywhere();
}

void Quit::AfterDeviceSave() {
    InputCover::KeepUntilReset();
    if (!Heartbeat::IsPlaying()) return;  // The game is ending already.
    if (std::exchange(Instance().leaving_, true)) return;
    Instance().SaveOnDevice();
}

void Quit::SimulateDayAway() {
    InputCover::KeepUntilReset();
    if (Heartbeat::IsPlaying()) DataHandler::WriteHoldings(TimeUtils::Now().AddDays(-1));
    Heartbeat::SetPlaying(false);  // Prevents another save.
    World::Quit();
}

Routine Quit::SaveOnDevice() {
    Reminders::Schedule();
    co_await Frames(FramesToDraw);
    DataHandler::SaveData();
    co_await Frames(FramesToDraw);
    Heartbeat::SetPlaying(false);  // Prevents the server save that closing the game would start.
    World::Quit();
}

Routine Quit::SaveEverywhere() {
    constexpr float toastSeconds = 99;  // Longer than the save can take.
    Toast::Open(LocalizationText::GetText("msg_exitsave"), toastSeconds);
    Reminders::Schedule();
    co_await Frames(FramesToDraw);
    DataHandler::SaveData();
    co_await Frames(FramesToDraw);

    // The player leaves even if the server doesn't answer. Then the next start merges the save files with
    // the server's copy.
    const double deadline = Time::RealSeconds() + MaxSaveSeconds;
    const SaveService::SaveNow saved(AfterSave::Finish);
    while (!saved.HasResult() && !ServerClient::IsStopped() && Time::RealSeconds() < deadline)
        co_await RealSeconds(0.1);
    co_await Frames(FramesToDraw);
    World::Quit();
}

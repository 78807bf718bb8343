/*
 * Turns frame time into whole seconds and passes them on to the clock, the save counter and the
 * listeners, by the second, the minute and five minutes. Frame collects the time, Pass hands it
 * out, and Paused stops and restarts the flow around a break. Much of the work waits for playing_,
 * while the clock and the announced-update check run without it.
 */
#include "app/session/heartbeat.h"

#include "app/net/request.h"
#include "app/services/reminders.h"
#include "app/session/save_service.h"
#include "assets/sounds.h"
#include "core/time_utils.h"
#include "data/records/api.h"
#include "data/records/constants.h"
#include "data/store/conditions.h"
#include "data/store/events.h"
#include "data/store/guild.h"
#include "data/store/night.h"
#include "data/store/notices.h"
#include "data/store/passes.h"
#include "data/store/quests.h"
#include "data/store/saving.h"
#include "data/store/shop.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "platform/analytics.h"
#include "ui/kit/developer_log.h"
#include "ui/screens/screens.h"

namespace {

constexpr int minute = 60, fiveMinutes = 300;
constexpr int secondsToSleep = 300;
constexpr double afterResume = 0.2;

bool Asleep() {
    return Screens::IsOpen("Sleep");
}

}  // namespace

void Heartbeat::SetPlaying(bool playing) {
    Instance().playing_ = playing;
    if (playing) Reminders::Cancel();
}

bool Heartbeat::Playing() {
    return Instance().playing_;
}

void Heartbeat::StayAwake() {
    Instance().secondsUntouched_ = 0;
}

void Heartbeat::Created() {
    TimeUtils::OnNewDay([] { Instance().NewDay(); });
    // The flag moves the update check from every five minutes to every minute.
    notice_ =
        Changes::Listen(Change::UpdateNotice, [this](int announced) { updateAnnounced_ = announced != 0; });
}

void Heartbeat::Frame() {
    if (paused_) return;
    tick_ += Time::Unscaled();
    if (tick_ >= 1) {
        // The fraction stays for later frames: 2.3 leaves 0.3 and passes 2 seconds on.
        const int seconds = static_cast<int>(tick_);
        tick_ -= static_cast<float>(seconds);
        Pass(seconds);
    }
    if (playing_ && Input::TouchBegan()) secondsUntouched_ = 0;
}

void Heartbeat::Pass(int seconds) {
    // The clock moves first, so the listeners told below see the new time. However many seconds a
    // late frame brings, each listener call is made at most once.
    TimeUtils::AddNowSec(seconds);
    SaveService::Instance().seconds += seconds;
    minute_ += seconds;
    if (playing_) OneSecond();
    if (minute_ >= minute) {
        minute_ = 0;
        OneMinute();
    }
    if (playing_ && SaveService::Instance().seconds >= fiveMinutes) FiveMinutes();
    if (playing_ && secondsUntouched_ >= secondsToSleep) PlayListener::TellAll(&PlayListener::LeftAlone);
}

void Heartbeat::OneSecond() {
    PlayListener::TellAll(&PlayListener::EverySecond);
    // Counting stops while the sleep screen is open, so LeftAlone isn't told again over it. Until
    // then it is repeated with each Pass, unless a touch or StayAwake sets the count back.
    secondsUntouched_ = Asleep() ? 0 : secondsUntouched_ + 1;
}

void Heartbeat::OneMinute() {
    if (playing_) {
        DataHandler::AddRecord(eCondition::PlayTimeM, 1);
        PlayListener::TellAll(&PlayListener::EveryMinute);
    }
    if (updateAnnounced_) UpdateCheck();
}

// Its count begins anew with a save: while another one holds it up, all of this comes every second.
void Heartbeat::FiveMinutes() {
    DataHandler::PlayerTotalRecord->Save();
    SaveService::Soon();
    DataHandler::CheckAllAchievements();
    PlayListener::TellAll(&PlayListener::EveryFiveMinutes);
    if (!updateAnnounced_) UpdateCheck();
}

Routine Heartbeat::UpdateCheck() {
    // One check at a time; a failed one changes nothing and leaves it to the next minute or five
    // minutes.
    if (checking_ > 0) co_return;
    Request request(checking_, {.cover = false, .retries = 2, .login = false});
    const auto game = co_await request.Send(Api::GameInfo);
    if (!game) co_return;
    DataHandler::SetUpdateNoticeInfo(game->isNotice, game->updateStartAt, game->updateMsg);
    DataHandler::ReportUpdateNotice();
}

void Heartbeat::NewDay() {
    if (!playing_) return;
    DataHandler::PlayerDailyRecord->ResetRecord();
    DataHandler::RefreshBanners();
    DataHandler::ResetPass();
    DataHandler::ResetShop();
    DataHandler::ResetGuild();
    DataHandler::ResetDailyQuest();
    DataHandler::RefreshHordeNightEnterCount();
    PlayListener::TellAll(&PlayListener::NewDay);
    // Last, so that the save holds everything reset above.
    DataHandler::SaveData();
}

void Heartbeat::Paused(bool paused) {
    // A pause within 0.2 seconds of a resume must drop the waiting delay, or that would set the
    // heartbeat going during the pause.
    CancelDelay(resuming_);
    if (paused) {
        paused_ = true;
        Sounds::PauseMusic();
        if (!playing_) return;
        DeveloperLog::Print("PAUSE");
        DataHandler::SaveData();  // the device may end the game without another word
        Reminders::Plan();
        TimeUtils::SaveDeviceTime();
        return;
    }
    Sounds::ResumeMusic();
    Service<Analytics>::Get().Connect();
    if (playing_) {
        DeveloperLog::Print("REPLAY");
        Reminders::Cancel();
        // Before the listeners, who may reckon with the time spent away.
        TimeUtils::ReCalcNow();
        PlayListener::TellAll(&PlayListener::Resume);
    }
    resuming_ = Delay(afterResume, [this] {
        // The part of a second gathered before the pause is dropped, and counting starts from
        // zero.
        tick_ = 0;
        paused_ = false;
    });
}

#include "session/heartbeat.h"

#include "assets/sounds.h"
#include "core/time_utils.h"
#include "data/records/api.h"
#include "data/records/constants.h"
#include "data/records/play_data.h"
#include "data/records/system_data.h"
#include "data/rules/game_calendar.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "platform/analytics.h"
#include "session/net/request.h"
#include "session/save_service.h"
#include "session/services/reminders.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/families/notices.h"
#include "store/upkeep/loading.h"
#include "store/upkeep/new_day.h"
#include "store/upkeep/saving.h"
#include "ui/kit/developer_log.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

namespace {

constexpr int Minute = 60;
constexpr int SecondsUntilSleep = 300;  // The sleep screen opens after this time without input.
constexpr double ResumeDelaySeconds = 0.2;

bool IsAsleep() {
    return Screens::IsOpen("Sleep");
}

// Refreshes every open screen and every red dot.
void RefreshScreens() {
    for (GameScreen* screen : Screens::All()) screen->Refresh();
    ScreenButton::RefreshAll();
}

// Saves several times before the day ends, because the server may be away for a minute. It mails unclaimed
// rewards, but only of quests that it knows to be completed.
void SaveBeforeDayEnds() {
    constexpr int secondsBefore = 90, secondsBetweenSaves = 20;
    const DateTime now = TimeUtils::Now();
    const bool ends = GameCalendar::DayStart(now.AddSeconds(secondsBefore)) > GameCalendar::DayStart(now);
    if (ends && SaveService::Instance().secondsSinceSave > secondsBetweenSaves)
        SaveService::StartSaveIfIdle();
}

}  // namespace

void Heartbeat::SetPlaying(bool playing) {
    Instance().playing_ = playing;
    if (playing) Reminders::Cancel();
}

bool Heartbeat::IsPlaying() {
    return Instance().playing_;
}

void Heartbeat::ResetIdleTime() {
    Instance().idleSeconds_ = 0;
}

void Heartbeat::Created() {
    lastSecond_ = Clock::SteadyNow();
    maintenanceListener_ = Changes::Listen(Change::UpdateNotice,
                                           [this](int announced) { maintenanceAnnounced_ = announced != 0; });
}

void Heartbeat::Frame() {
    if (paused_) return;
    CheckForNewDay();
    if (const auto seconds = int((Clock::SteadyNow() - lastSecond_).WholeSeconds()); seconds != 0) {
        lastSecond_ = lastSecond_.AddSeconds(seconds);
        Advance(seconds);
    }
    if (playing_ && Input::HasPlayerInput()) idleSeconds_ = 0;
}

void Heartbeat::LateFrame() {
    if (playing_) DataHandler::SaveChanges();
}

void Heartbeat::Advance(int seconds) {
    SaveService::Instance().secondsSinceSave += seconds;
    secondsOfMinute_ += seconds;
    if (playing_) OnSecond();
    if (playing_) SaveBeforeDayEnds();
    if (secondsOfMinute_ >= Minute) {
        secondsOfMinute_ = 0;
        OnMinute();
    }
    const int sinceSave = SaveService::Instance().secondsSinceSave;
    if (playing_ && sinceSave >= 5 * Minute) {
        SaveService::StartSaveIfIdle();  // If a request delays the save, it is tried again every second.
        if (sinceSave % (5 * Minute) < seconds) OnFiveMinutes();
    }
    if (playing_ && idleSeconds_ >= SecondsUntilSleep)
        GameListener::NotifyAll(&GameListener::EveryIdleSecond);
}

void Heartbeat::OnSecond() {
    GameListener::NotifyAll(&GameListener::EverySecond);
    idleSeconds_ = IsAsleep() ? 0 : idleSeconds_ + 1;
}

void Heartbeat::OnMinute() {
    if (playing_) {
        DataHandler::AddRecord(eCondition::PlayTimeM, 1);
        GameListener::NotifyAll(&GameListener::EveryMinute);
    }
    if (maintenanceAnnounced_) CheckForMaintenance();
}

void Heartbeat::OnFiveMinutes() {
    GameListener::NotifyAll(&GameListener::EveryFiveMinutes);
    if (!maintenanceAnnounced_) CheckForMaintenance();
}

Routine Heartbeat::CheckForMaintenance() {
    if (std::exchange(checkingForMaintenance_, true)) co_return;
    Request request({.coversInput = false, .retries = 2, .needsSignIn = false});
    const auto game = co_await request.Send(Api::GameInfo);
    checkingForMaintenance_ = false;
    if (!game) co_return;
    TimeUtils::SetServerTime(game->serverTime, Minute);  // The game's clock may stay up to a minute ahead.
    DataHandler::SetUpdateNoticeInfo(game->isNotice, game->updateStartAt, game->updateMsg);
    DataHandler::ReportUpdateNotice();
}

void Heartbeat::CheckForNewDay() {
    if (!playing_ || !DataHandler::BeginNewDay()) return;
    GameListener::NotifyAll(&GameListener::NewDay);
    RefreshScreens();
    FetchRefills();
}

// Fetches what the server renews on a new day, such as tickets, and new events in place of ended ones. If the
// server is away, tries again every five minutes.
Routine Heartbeat::FetchRefills() {
    CancelDelay(refillsRetry_);
    // The cover would end the press of a player who holds a button.
    while (Input::HasPlayerInput() || InputCover::IsOn()) co_await NextFrame();
    Request request;  // Its cover keeps the player from claiming what the answer would make claimable again.
    std::optional<nSystemData> tables;
    const bool newEvents = DataHandler::HasEndedEvents();
    if (newEvents) tables = co_await request.Send(Api::SystemData);
    const auto play = co_await request.Send(Api::PlayData);
    if (!play || (newEvents && !tables)) refillsRetry_ = Delay(5 * Minute, [this] { FetchRefills(); });
    if (play && tables && DataHandler::ArePlayable(*tables)) DataHandler::ApplyNewEvents(*tables, *play);
    if (!play) co_return;
    DataHandler::ApplyDailyRefills(*play);
    RefreshScreens();
}

void Heartbeat::Paused(bool paused) {
    CancelDelay(resumeDelay_);
    if (paused) {
        paused_ = true;
        Sounds::PauseMusic();
        if (!playing_) return;
        DeveloperLog::Print("PAUSE");
        DataHandler::SaveData();  // The system may end the game without notice.
        Reminders::Schedule();
        return;
    }
    Sounds::ResumeMusic();
    Service<Analytics>::Get().Connect();
    if (playing_) {
        DeveloperLog::Print("REPLAY");
        Reminders::Cancel();
        CheckForNewDay();
        GameListener::NotifyAll(&GameListener::Resume);
    }
    resumeDelay_ = Delay(ResumeDelaySeconds, [this] {
        lastSecond_ = Clock::SteadyNow();  // Time in the background doesn't count.
        paused_ = false;
    });
}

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
#include "store/upkeep/new_day.h"
#include "store/upkeep/saving.h"
#include "ui/kit/developer_log.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

namespace {

constexpr int Minute = 60;
constexpr int SecondsToSleep = 300;
constexpr double AfterResume = 0.2;

bool Asleep() {
    return Screens::IsOpen("Sleep");
}

// Refreshes every open screen and every red dot.
void ShowNewTimes() {
    for (GameScreen* screen : Screens::All()) screen->Refresh();
    ScreenButton::RefreshAll();
}

// Saves shortly before the day ends. The server mails unclaimed rewards, but only of quests that it knows to
// be completed.
void SaveAsDayEnds() {
    constexpr int secondsBefore = 20;
    const DateTime now = TimeUtils::Now();
    const bool ends = GameCalendar::Day(now.AddSeconds(secondsBefore)) > GameCalendar::Day(now);
    if (ends && SaveService::Instance().seconds > secondsBefore) SaveService::Soon();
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
    beat_ = Clock::Steady();
    notice_ =
        Changes::Listen(Change::UpdateNotice, [this](int announced) { updateAnnounced_ = announced != 0; });
}

void Heartbeat::Frame() {
    if (paused_) return;
    LookForNewDay();
    if (const auto seconds = int((Clock::Steady() - beat_).WholeSeconds()); seconds != 0) {
        beat_ = beat_.AddSeconds(seconds);
        Pass(seconds);
    }
    if (playing_ && Input::Attended()) secondsUntouched_ = 0;
}

void Heartbeat::LateFrame() {
    if (playing_) DataHandler::SaveChanges();
}

void Heartbeat::Pass(int seconds) {
    SaveService::Instance().seconds += seconds;
    minute_ += seconds;
    if (playing_) OneSecond();
    if (playing_) SaveAsDayEnds();
    if (minute_ >= Minute) {
        minute_ = 0;
        OneMinute();
    }
    if (playing_ && SaveService::Instance().seconds >= 5 * Minute) FiveMinutes();
    if (playing_ && secondsUntouched_ >= SecondsToSleep) PlayListener::TellAll(&PlayListener::LeftAlone);
}

void Heartbeat::OneSecond() {
    PlayListener::TellAll(&PlayListener::EverySecond);
    secondsUntouched_ = Asleep() ? 0 : secondsUntouched_ + 1;
}

void Heartbeat::OneMinute() {
    if (playing_) {
        DataHandler::AddRecord(eCondition::PlayTimeM, 1);
        PlayListener::TellAll(&PlayListener::EveryMinute);
    }
    if (updateAnnounced_) UpdateCheck();
}

// The five minutes start again when a save is sent. If a request delays the save, this runs every second.
void Heartbeat::FiveMinutes() {
    SaveService::Soon();
    PlayListener::TellAll(&PlayListener::EveryFiveMinutes);
    if (!updateAnnounced_) UpdateCheck();
    if (refillsDue_) FetchRefills();
}

Routine Heartbeat::UpdateCheck() {
    if (std::exchange(checking_, true)) co_return;
    Request request({.cover = false, .retries = 2, .login = false});
    const auto game = co_await request.Send(Api::GameInfo);
    checking_ = false;
    if (!game) co_return;
    TimeUtils::SetServerTime(game->serverTime, Minute);
    DataHandler::SetUpdateNoticeInfo(game->isNotice, game->updateStartAt, game->updateMsg);
    DataHandler::ReportUpdateNotice();
}

void Heartbeat::LookForNewDay() {
    const auto begun = playing_ ? DataHandler::BeginNewDay() : DataHandler::NewTimes();
    if (!begun.day) return;
    PlayListener::TellAll(&PlayListener::NewDay);
    if (begun.week) PlayListener::TellAll(&PlayListener::NewWeek);
    if (begun.month) PlayListener::TellAll(&PlayListener::NewMonth);
    ShowNewTimes();
    FetchRefills();
}

Routine Heartbeat::FetchRefills() {
    refillsDue_ = false;
    Request request({.cover = false});
    std::optional<nSystemData> tables;
    const bool newEvents = DataHandler::EventsAreOver();
    if (newEvents) tables = co_await request.Send(Api::SystemData);
    const auto play = co_await request.Send(Api::PlayData);
    refillsDue_ = !play || (newEvents && !tables);
    if (play && tables) DataHandler::TakeNewEvents(*tables, *play);
    if (!play) co_return;
    DataHandler::TakeDayRefills(*play);
    ShowNewTimes();
}

void Heartbeat::Paused(bool paused) {
    CancelDelay(resuming_);
    if (paused) {
        paused_ = true;
        Sounds::PauseMusic();
        if (!playing_) return;
        DeveloperLog::Print("PAUSE");
        DataHandler::SaveData();  // The system may end the game without notice.
        Reminders::Plan();
        return;
    }
    Sounds::ResumeMusic();
    Service<Analytics>::Get().Connect();
    if (playing_) {
        DeveloperLog::Print("REPLAY");
        Reminders::Cancel();
        LookForNewDay();
        PlayListener::TellAll(&PlayListener::Resume);
    }
    resuming_ = Delay(AfterResume, [this] {
        beat_ = Clock::Steady();  // Time in the background doesn't count.
        paused_ = false;
    });
}

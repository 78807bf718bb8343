/*
 * Takes a save through three stages: Save marks it as running and writes the local data, Send
 * awaits the server's answer, and RunWaitingActions calls the callbacks collected so far. A
 * request that comes during a save joins it, or makes a second one follow if the player's data has
 * changed. Once the server client has stopped, waiting actions are answered with failure.
 */
#include "session/save_service.h"

#include <chrono>
#include <thread>
#include <utility>

#include "data/records/api.h"
#include "data/records/play_data.h"
#include "engine/base/clock.h"
#include "engine/base/save_store.h"
#include "engine/scene/world.h"
#include "session/net/request.h"
#include "session/net/server_client.h"
#include "store/families/mail.h"
#include "store/families/player.h"
#include "store/upkeep/saving.h"

void SaveService::StartSave() {
    Instance().Save();
}

void SaveService::StartSaveIfIdle() {
    if (!ServerClient::IsTurnTaken()) StartSave();
}

bool SaveService::IsServerBehind() {
    return DataHandler::player.needsServerSave || Instance().running_;
}

void SaveService::RunAfterSave(AfterSave kind, std::function<void()> onSaved,
                               std::function<void()> onFailed) {
    SaveService& self = Instance();
    self.waitingActions_.emplace(kind, WaitingAction{std::move(onSaved), std::move(onFailed)});
    self.cover_ = InputCover::Show();
    // If both are true, Send starts a second save after a successful answer, and the callbacks
    // wait for that one.
    if (self.running_ && DataHandler::player.needsServerSave) self.needsAnotherSave_ = true;
    StartSave();
}

SaveService::SaveNow::SaveNow(AfterSave kind) {
    // Both callbacks share ownership of the outcome, so they can write it even after this object
    // is gone. It stays empty until one of them runs.
    RunAfterSave(kind, [outcome = outcome_] { *outcome = true; }, [outcome = outcome_] { *outcome = false; });
}

void SaveService::SaveNow::await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
    const auto answered = [outcome = outcome_] { return outcome->has_value(); };
    WaitFor untilAnswered = Until(answered);
    // The routine continues even while another screen covers its own.
    untilAnswered.wait.continuesWhileHidden = true;
    untilAnswered.await_suspend(waiter);
}

void SaveService::SaveBeforeClosing() {
    constexpr std::chrono::milliseconds frame(20), maxWait(2000);
    DataHandler::SaveData();
    Saves().Flush();
    const Hold frozen = Time::Freeze();  // The player earns nothing more.
    SaveService& self = Instance();
    bool sent = false;
    // With 20 and 2000 ms there are at most 100 passes.
    for (auto waited = frame; waited <= maxWait && !ServerClient::IsStopped(); waited += frame) {
        if (!self.running_) {
            // A save that was already running is awaited first, then at most one more starts.
            // `sent` prevents another attempt after a failure.
            if (sent || !DataHandler::player.needsServerSave) break;
            sent = true;
            self.Save();
        }
        World::Step(std::chrono::duration<double>(frame).count());
        if (!Clock::IsVirtual()) std::this_thread::sleep_for(frame);
    }
}

void SaveService::Save() {
    if (running_) return;
    if (ServerClient::IsStopped()) return RunWaitingActions(false);
    running_ = true;
    secondsSinceSave = 0;
    DataHandler::OnServerSaveSent();
    DataHandler::SaveData();
    Send();
}

Routine SaveService::Send() {
    Request request({.coversInput = false});
    const nSaveData data = DataHandler::GetSaveData();
    const auto answer = co_await request.Send(Api::Save, data);
    if (answer)
        DataHandler::SetMailCount(answer->mailCount);
    else
        DataHandler::OnServerSaveFailed();
    // Reset before the call of Save below, which would otherwise return at once.
    running_ = false;
    request.Finish();
    const bool savesAgain = needsAnotherSave_ && answer;
    needsAnotherSave_ = false;
    if (savesAgain)
        Save();
    else
        RunWaitingActions(answer.has_value());
}

void SaveService::RunWaitingActions(bool saved) {
    // Released before the callbacks, because one of them may call RunAfterSave and store a new
    // cover here.
    cover_.Release();
    // Clears the list first, because an action may start another save and wait for it.
    const auto waiting = std::exchange(waitingActions_, {});
    for (const auto& [kind, action] : waiting)
        if (const auto& next = saved ? action.onSaved : action.onFailed) next();
}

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

void SaveService::Now() {
    Instance().Save();
}

void SaveService::Soon() {
    if (!ServerClient::Saving()) Now();
}

bool SaveService::ServerIsBehind() {
    return DataHandler::player.needsServerSave || Instance().running_;
}

void SaveService::Then(AfterSave what, std::function<void()> saved, std::function<void()> failed) {
    SaveService& self = Instance();
    self.waiting_.emplace(what, Waiting{std::move(saved), std::move(failed)});
    self.cover_ = InputCover::Take();
    if (self.running_ && DataHandler::player.needsServerSave) self.wantsAnother_ = true;
    Now();
}

SaveService::SaveNow::SaveNow(AfterSave what) {
    Then(what, [outcome = outcome_] { *outcome = true; }, [outcome = outcome_] { *outcome = false; });
}

void SaveService::SaveNow::await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
    const auto answered = [outcome = outcome_] { return outcome->has_value(); };
    WaitFor wait = Until(answered);
    wait.wait.lasting = true;  // The routine continues even while another screen covers its own.
    wait.await_suspend(waiter);
}

void SaveService::BeforeClosing() {
    constexpr std::chrono::milliseconds frame(20), maxWait(2000);
    DataHandler::SaveData();
    Saves().Flush();
    const Hold frozen = Time::Freeze();  // The player earns nothing more.
    SaveService& self = Instance();
    bool sent = false;
    for (auto waited = frame; waited <= maxWait && !ServerClient::Stopped(); waited += frame) {
        if (!self.running_) {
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
    if (ServerClient::Stopped()) return Answer(false);
    running_ = true;
    seconds = 0;
    DataHandler::NoteServerSaveSent();
    DataHandler::SaveData();
    Send();
}

Routine SaveService::Send() {
    Request request({.cover = false});
    const nSaveData data = DataHandler::GetSaveData();
    const auto answer = co_await request.Send(Api::Save, data);
    if (answer)
        DataHandler::SetMailCount(answer->mailCount);
    else
        DataHandler::NoteServerSaveFailed();
    running_ = false;
    request.Finish();
    const bool savesAgain = wantsAnother_ && answer;
    wantsAnother_ = false;
    if (savesAgain)
        Save();
    else
        Answer(answer.has_value());
}

void SaveService::Answer(bool saved) {
    cover_.Release();
    // Clears the list first, because an action may start another save and wait for it.
    const auto waiting = std::exchange(waiting_, {});
    for (const auto& [what, action] : waiting)
        if (const auto& next = saved ? action.saved : action.failed) next();
}

/*
 * Sends the store's data to the server and lets waiting actions go on with the result. Then files
 * an action under its key and asks for a save; Save does nothing while one is running, so the
 * action gets that one's answer. Whether the send succeeds, fails or is refused at once, it ends
 * in Answer.
 */
#include "app/session/save_service.h"

#include <utility>

#include "app/net/request.h"
#include "app/net/server_client.h"
#include "data/records/api.h"
#include "data/records/play_data.h"
#include "data/store/mail.h"
#include "data/store/saving.h"

void SaveService::Now() {
    Instance().Save();
}

void SaveService::Soon() {
    if (!ServerClient::Saving()) Now();
}

void SaveService::Then(AfterSave what, std::function<void()> saved, std::function<void()> failed) {
    // A second action under the same key replaces the first, whose callbacks then don't run.
    Instance().waiting_[what] = {std::move(saved), std::move(failed)};
    Instance().cover_ = InputCover::Take();
    Now();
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
    Request request(busy_, {.cover = false, .saving = true});
    const nSaveData data = DataHandler::GetSaveData();
    const auto answer = co_await request.Send(Api::Save, data);
    // Cleared before Answer, or a callback that asks for another save would be turned away.
    running_ = false;
    if (answer) {
        DataHandler::SetMailCount(answer->mailCount);
    } else {
        DataHandler::NoteServerSaveFailed();
    }
    request.Finish();
    Answer(answer.has_value());
}

void SaveService::Answer(bool saved) {
    cover_.Release();
    // What goes on may ask for the next save, and wait for that one.
    const auto waiting = std::exchange(waiting_, {});
    for (const auto& [what, action] : waiting)
        if (const auto& next = saved ? action.saved : action.failed) next();
}

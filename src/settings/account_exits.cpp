/*
 * Binds the buttons for signing out and for deleting a hero or the whole account, and asks before
 * acting. Both deletions take the same path, from AskDeletion through AskAgain to Delete, and a
 * Deletion record supplies what differs between them. Local data is removed only after the server
 * has confirmed.
 */
#include "settings/account_exits.h"

#include "core/localization_text.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "platform/platform_account.h"
#include "session/net/request.h"
#include "session/net/server_client.h"
#include "session/quit.h"
#include "session/session.h"
#include "store/families/player.h"
#include "store/upkeep/loading.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/question_popup.h"

REGISTER_COMPONENT(AccountExits)

using LocalizationText::GetText;

struct AccountExits::Deletion {
    bool ofAccount;  // False for the hero on this server.
    const char *title, *question, *farewell;
};

void AccountExits::Bind(Binder& bind) {
    // Static, because the popups' callbacks and the routines keep references to these records long
    // after Bind has returned.
    static constexpr Deletion hero{false, "setting_deleteserver", "delete_acc_server",
                                   "delete_acc_server_confirm"};
    static constexpr Deletion account{true, "setting_deleteaccount", "delete_acc_all",
                                      "delete_acc_all_confirm"};
    bind.On("SignOut", this, &AccountExits::AskSignOut);
    bind.On("DeleteHero", [this](const HandlerValue&) { AskDeletion(hero); });
    bind.On("DeleteAccount", [this](const HandlerValue&) { AskDeletion(account); });
}

// The device keeps its key, which is the only way back to a guest's account.
void AccountExits::AskSignOut() {
    ButtonSound::Play();
    QuestionPopup::Open({.message = GetText("setting_logoutask"),
                         .yes =
                             [] {
                                 Service<PlatformAccount>::Get().SignOut();
                                 Quit::ToTitleAfterSave();
                             },
                         .title = GetText("all_logout")});
}

void AccountExits::AskDeletion(const Deletion& deletion) {
    ButtonSound::Play();
    QuestionPopup::Open({.message = GetText(deletion.question),
                         .yes = [this, &deletion] { AskAgain(deletion); },
                         .title = GetText(deletion.title),
                         .destroys = true});
}

// Asks a second time, after a moment. Otherwise a double tap would answer both questions.
Routine AccountExits::AskAgain(const Deletion& deletion) {
    // Blocks input during the pause, so that the second tap reaches nothing.
    const Hold cover = InputCover::Take();
    co_await RealSeconds(0.3);
    QuestionPopup::Open({.message = GetText("delete_acc_sure"),
                         .yes = [this, &deletion] { Delete(deletion); },
                         .title = GetText(deletion.title),
                         .yesText = GetText("delete_acc_do"),
                         .noText = GetText("all_cancel"),
                         .destroys = true});
}

Routine AccountExits::Delete(const Deletion& deletion) {
    // Read before the request, because the files of this server are deleted after the answer.
    const int server = DataHandler::PlayData->server;
    // Server 0 stands for the whole account here. For a hero on server 3, both the token and the
    // request carry 3.
    const nToken token{Session::Instance().token, deletion.ofAccount ? 0 : server};
    Request request({.retries = 1, .server = token.server});
    const auto answer =
        co_await request.Send(deletion.ofAccount ? Api::RemoveAccount : Api::RemovePlayer, token);
    // Without an answer nothing local is deleted and the game goes on.
    if (!answer) co_return;
    // Stops the client before the data goes. From then on SaveService starts no new save, which
    // could otherwise send the deleted progress again.
    ServerClient::Instance().Stop();
    if (deletion.ofAccount) {
        // An account takes all local data and the saved sign-in with it. After deleting a hero the
        // player stays signed in and keeps the data of other servers.
        DataHandler::DeleteAll();
        Session::Instance().SignOut();
    } else {
        DataHandler::DeletePlayerFiles(server);
    }
    MessagePopup::Open({.message = GetText(deletion.farewell), .yes = Quit::ToTitle});
}

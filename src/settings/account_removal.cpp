/*
 * Signs out of the platform's account, or leads a deletion through two questions, the request and
 * the removal of local data. Both kinds of deletion share this path, and a Deletion record carries
 * their differences from step to step. Local data is touched only after the server has answered,
 * and the farewell message then leads to quitting.
 */
#include "settings/account_removal.h"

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

REGISTER_COMPONENT(AccountRemoval)

using LocalizationText::GetText;

struct AccountRemoval::Deletion {
    bool deletesAccount;  // If false, deletes only the hero on this server.
    const char *title, *question, *farewell;
};

// The two records are static because the popups' callbacks and the routines keep references to
// them long after Bind has returned.
void AccountRemoval::Bind(Binder& bind) {
    static constexpr Deletion hero{false, "setting_deleteserver", "delete_acc_server",
                                   "delete_acc_server_confirm"};
    static constexpr Deletion account{true, "setting_deleteaccount", "delete_acc_all",
                                      "delete_acc_all_confirm"};
    bind.Part("signOut", signOutButton_);
    bind.On("SignOut", this, &AccountRemoval::SignOut);
    bind.On("DeleteHero", [this](const HandlerValue&) { ConfirmDeletion(hero); });
    bind.On("DeleteAccount", [this](const HandlerValue&) { ConfirmDeletion(account); });
}

// Runs whenever the component is shown and after SignOut, so the button follows the platform's
// state.
void AccountRemoval::UpdateSignOutButton() {
    signOutButton_->SetActive(Service<PlatformAccount>::Get().IsSignedIn());
}

// Signs out of the platform's account only. The game's own sign-in stays saved on the device, because a guest
// has no other way back to his account.
void AccountRemoval::SignOut() {
    ButtonSound::Play();
    Service<PlatformAccount>::Get().SignOut();
    UpdateSignOutButton();
}

void AccountRemoval::ConfirmDeletion(const Deletion& deletion) {
    ButtonSound::Play();
    QuestionPopup::Open({.message = GetText(deletion.question),
                         .yes = [this, &deletion] { ConfirmAgain(deletion); },
                         .title = GetText(deletion.title),
                         .isDestructive = true});
}

// Asks a second time, after a moment. Otherwise a double tap would answer both questions.
Routine AccountRemoval::ConfirmAgain(const Deletion& deletion) {
    // The cover lasts until the routine ends, so input stays blocked until the second question is
    // open.
    const Hold cover = InputCover::Show();
    co_await RealSeconds(0.3);
    QuestionPopup::Open({.message = GetText("delete_acc_sure"),
                         .yes = [this, &deletion] { Delete(deletion); },
                         .title = GetText(deletion.title),
                         .yesText = GetText("delete_acc_do"),
                         .noText = GetText("all_cancel"),
                         .isDestructive = true});
}

Routine AccountRemoval::Delete(const Deletion& deletion) {
    // Remembered before the wait, so that the files deleted afterwards belong to the server named
    // in the request.
    const int server = DataHandler::PlayData->server;
    // The token's server number also sets the scope: AllServers for the account, this server's
    // number for a hero. The request below is addressed with the same number.
    const nToken token{Session::Instance().token,
                       deletion.deletesAccount ? RequestOptions::AllServers : server};
    Request request({.retries = 1, .serverNumber = token.server});
    const auto answer =
        co_await request.Send(deletion.deletesAccount ? Api::RemoveAccount : Api::RemovePlayer, token);
    // Without an answer the session, the connection and all local files stay as they were, and the
    // player can try again.
    if (!answer) co_return;
    // Stops the client before the data is deleted, for both kinds of deletion.
    ServerClient::Instance().Stop();
    // Deleting the account clears the data of all servers and the game's sign-in. Deleting a hero
    // leaves both the sign-in and the files of other servers.
    if (deletion.deletesAccount) {
        DataHandler::DeleteAll();
        Session::Instance().SignOut();
    } else {
        DataHandler::DeletePlayerFiles(server);
    }
    MessagePopup::Open(
        {.message = GetText(deletion.farewell), .yes = Quit::Now, .yesText = GetText("all_quitdo")});
}

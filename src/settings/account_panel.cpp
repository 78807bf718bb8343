/*
 * Draws the player's name, code and rename price, and runs the rename and coupon requests. Both
 * requests take the same path: the typed text is cleaned in its field, AccountRules or a test for
 * empty text finds a problem, CheckBeforeSending decides whether to go on, and only a complete
 * answer changes what is shown. The popup for the new name belongs to the InnerPopups that the
 * screen shares with its other panel.
 */
#include "settings/account_panel.h"

#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "main_layer/player_plate.h"
#include "platform/device.h"
#include "session/net/request.h"
#include "session/net/server_client.h"
#include "settings/account_rules.h"
#include "settings/inner_popups.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"

namespace {

// Removes invalid characters, also from the field, so that the player sees the text that is sent.
std::string CleanField(TextField& field) {
    field.SetText(AccountRules::RemoveInvalidCharacters(field.Text()), false);
    return field.Text();
}

}  // namespace

void AccountPanel::Bind(Binder& bind) {
    bind.Part("sheet/account/left/name", name_);
    bind.Part("sheet/account/left/code", code_);
    bind.Part("sheet/account/left/rename", renameButton_);
    bind.Part("sheet/account/left/coupon", couponField_);
    bind.Part("namePopup/field", newNameField_);
    bind.Part("namePopup/field/Placeholder", nameHint_);
    bind.On("AskName", this, &AccountPanel::OpenNamePopup);
    bind.On("Rename", this, &AccountPanel::Rename);
    bind.On("Redeem", this, &AccountPanel::RedeemCoupon);
    bind.On("CopyCode", this, &AccountPanel::CopyCode);
}

void AccountPanel::Draw() {
    // Rename calls Draw again after a success, so everything that a rename changes on this tab has
    // to be set here.
    name_->SetText(DataHandler::PlayData->playerName);
    code_->SetText(DataHandler::PlayData->userCode);
    if (const int price = AccountRules::RenamePrice(); price > 0)
        renameButton_->SetPrice({GoodsType::Currency, Currency::Gems, price});
    else
        renameButton_->SetPrice({}, LocalizationText::GetText("all_free"));
}

void AccountPanel::ClearCoupon() {
    couponField_->SetText({}, false);
}

void AccountPanel::CopyCode() {
    Service<Device>::Get().CopyToClipboard(DataHandler::PlayData->userCode);
    ButtonSound::Play();
    Toast::OpenByKey("all_system_copy");
}

void AccountPanel::OpenNamePopup() {
    newNameField_->SetText(DataHandler::PlayData->playerName, false);
    nameHint_->SetText(AccountRules::ProblemText("setname_con1"));
    // The field is filled before the popup appears, and gets the focus only once the popup is
    // active.
    popups_.Open(InnerPopups::NewName);
    newNameField_->SetFocused(true);
}

// The order matters. A busy screen ignores the tap without sound or message, and a problem with
// the text is reported before a missing connection. The click sounds even if a message follows.
bool AccountPanel::CheckBeforeSending(const char* problemKey) const {
    if (IsBusy()) return false;
    if (!problemKey && !ServerClient::IsOnline()) problemKey = Global::CheckNetworkKey;
    ButtonSound::Play();
    if (problemKey) MessagePopup::Open({.message = AccountRules::ProblemText(problemKey)});
    return !problemKey;
}

Routine AccountPanel::Rename() {
    // The cleaned text is both checked and sent, so the length rules count only characters that
    // remain.
    const nIdStr name{CleanField(*newNameField_)};
    if (!CheckBeforeSending(AccountRules::RenameProblem(name.id))) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::Rename, name);
    // If the answer lacks either record, the popup stays open with the typed name, and nothing is
    // counted.
    if (!answer || !answer->playUser || !answer->playCurrency) co_return;
    DataHandler::PlayData->playerName = answer->playUser->playerName;
    // Must come before Draw, because the price depends on the number of renames: the last free one
    // makes the button show a price.
    DataHandler::AddRecord(eCondition::RenameCnt, 1);
    PlayerPlate::Refresh();
    popups_.Close();
    Draw();
    Toast::OpenByKey("msg_changenick");
}

Routine AccountPanel::RedeemCoupon() {
    const nCoupon coupon{CleanField(*couponField_)};
    // A code of nothing but blanks is empty after cleaning and ends here as well.
    if (!CheckBeforeSending(coupon.code.empty() ? "setting_coupondesc" : nullptr)) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::UseCoupon, coupon);
    // The code stays in the field if it brought nothing, so the player can correct it.
    if (!answer || answer->result.empty()) co_return;
    ClearCoupon();
    GoodsPopup::Open(answer->result);
}

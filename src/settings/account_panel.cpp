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
std::string Clean(TextField& field) {
    field.SetText(AccountRules::Cleaned(field.Text()), false);
    return field.Text();
}

}  // namespace

void AccountPanel::Bind(Binder& bind) {
    bind.Part("sheet/account/left/name", name_);
    bind.Part("sheet/account/left/code", code_);
    bind.Part("sheet/account/left/rename", rename_);
    bind.Part("sheet/account/left/coupon", coupon_);
    bind.Part("namePopup/message", question_);
    bind.Part("namePopup/field", newName_);
    bind.Part("namePopup/field/Placeholder", nameHint_);
    bind.On("AskName", this, &AccountPanel::AskName);
    bind.On("Rename", this, &AccountPanel::Rename);
    bind.On("Redeem", this, &AccountPanel::Redeem);
    bind.On("CopyCode", this, &AccountPanel::CopyCode);
}

void AccountPanel::Draw() {
    name_->SetText(DataHandler::PlayData->playerName);
    code_->SetText(DataHandler::PlayData->userCode);
    if (const int price = AccountRules::RenamePrice(); price > 0)
        rename_->Offer({GoodsType::Currency, Currency::Gems, price});
    else
        rename_->Offer({}, LocalizationText::GetText("all_free"));
}

void AccountPanel::Clear() {
    coupon_->SetText({}, false);
}

void AccountPanel::CopyCode() {
    Service<Device>::Get().Copy(DataHandler::PlayData->userCode);
    ButtonSound::Play();
    Toast::Say("all_system_copy");
}

void AccountPanel::AskName() {
    newName_->SetText({}, false);
    nameHint_->SetText(DataHandler::PlayData->playerName);
    question_->SetText(LocalizationText::GetText("setname_con2") + "\n" +
                       AccountRules::Explained("setname_con1"));
    popups_.Open(InnerPopups::NewName);
    newName_->Focus(true);
}

bool AccountPanel::MaySend(const char* problem) const {
    if (Busy()) return false;
    if (!problem && !ServerClient::Online()) problem = Global::CheckNetworkKey;
    ButtonSound::Play();
    if (problem) MessagePopup::Open({.message = AccountRules::Explained(problem)});
    return !problem;
}

Routine AccountPanel::Rename() {
    const nIdStr name{Clean(*newName_)};
    if (!MaySend(AccountRules::RenameObstacle(name.id))) {
        TypeAgain();
        co_return;
    }
    Request request(screen_);
    const auto answer = co_await request.Send(Api::Rename, name);
    if (!answer) TypeAgain();
    if (!answer || !answer->playUser || !answer->playCurrency) co_return;
    DataHandler::PlayData->playerName = answer->playUser->playerName;
    DataHandler::AddRecord(eCondition::RenameCnt, 1);
    PlayerPlate::Refresh();
    popups_.Close();
    Draw();
    Toast::Say("msg_changenick");
}

Routine AccountPanel::TypeAgain() {
    co_await Until([this] { return !Busy() && !MessagePopup::AnyOpen(); });
    if (newName_->Running()) newName_->Focus(true);
}

Routine AccountPanel::Redeem() {
    const nCoupon coupon{Clean(*coupon_)};
    if (!MaySend(coupon.code.empty() ? "setting_coupondesc" : nullptr)) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::UseCoupon, coupon);
    if (!answer) co_return;
    Clear();
    GoodsPopup::Open(answer->result);
}

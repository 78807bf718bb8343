#include "social/guild/lobby_panel.h"

#include "core/banned_words.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "session/claim.h"
#include "social/guild/emblem_form.h"
#include "social/guild/guild_screen.h"
#include "social/guild/guild_texts.h"
#include "store/derived/texts.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "store/rows.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/view_changes.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/tabs.h"
#include "ui/popups/toast.h"
#include "ui/screens/screen_table.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

std::vector<nGoods> CheckInGifts() {
    const dGuildSys& rules = *guild.rules;
    return {{GoodsType::GuildExp, 0, rules.rewardExp},
            {GoodsType::Currency, Currency::FreeGems, rules.rewardCount1},
            {GoodsType::Currency, Currency::GuildCoin, rules.rewardCount2}};
}

}  // namespace

void LobbyPanel::Bind(Binder& bind) {
    bind.Part("sheet/lobby", sheet_);
    bind.Part("sheet/lobby/left/views", views_);
    bind.Part("sheet/lobby/left/about/notice/label", notice_);
    bind.Part("sheet/lobby/mine/message", message_);
    bind.Part("sheet/lobby/mine/save", saveMessage_);
    bind.Parts("sheet/lobby/mine/gifts", gifts_);
    bind.Parts("sheet/lobby/mine/giftNames", giftNames_);
    bind.Part("sheet/lobby/mine/checkIn", checkIn_);
    bind.Part("stage/managing/manage", manage_);
    bind.Part("sheet/manage", formSheet_);
    bind.Part("sheet/manage/form", form_);
    Object* effects = nullptr;
    bind.Part("sheet/lobby/left/about/effects", effects);
    for (int i = 0; effects && i < effects->ChildCount(); ++i) effects_.push_back(effects->Child(i));
    members_.Bind(bind);
    requests_.Bind(bind);

    views_->mayChoose = [this](int) { return !Busy(); };
    views_->onChoose = [this](int view) {
        if (view == Members) members_.Enter({});
        if (view == Requests) requests_.Enter({});
        screen_.Refresh();
    };
    message_->onChange = [this](const std::string&) { DrawMessage(); };
    form_->onChange = [this] { guild_.Feature(form_->Filled()); };
    OnTap(bind, "CheckIn", [this] { CheckIn(); });
    OnTap(bind, "SaveGuildMessage", [this] { SaveMessage(); });
    OnTap(bind, "ManageGuild", [this] { ShowForm(true); });
    OnTap(bind, "CancelManaging", [this] { ShowForm(false); });
    OnTap(bind, "ChangeGuild", [this] { Change(); });
}

void LobbyPanel::Enter(eMoveType) {
    ShowForm(false);
    views_->Choose(About);
    message_->SetText(guild.membership->msg, false);
}

void LobbyPanel::Leave() {
    formSheet_->SetActive(false);
    requests_.Leave();
}

int LobbyPanel::InnerView() const {
    constexpr int formCode = 15;
    return formSheet_->ActiveSelf() ? guild_.Row().code + formCode : 0;
}

void LobbyPanel::CloseInnerView() {
    ShowForm(false);
    screen_.Refresh();
}

bool LobbyPanel::MayCheckIn() const {
    return guild.joined && guild.membership->reattendAt <= TimeUtils::Now();
}

bool LobbyPanel::Badge() const {
    return MayCheckIn() || requests_.Badge();
}

void LobbyPanel::Draw() {
    const bool officer = IsOfficer();
    if (!officer) ShowForm(false);  // The player may have lost the role since he opened the form.
    views_->At(Requests).object->SetActive(officer);
    // Choose draws the page again.
    if (!officer && views_->Chosen() == Requests) return void(views_->Choose(About));
    views_->At(Requests).SetBadge(requests_.Badge());
    PartOf<Label>(*views_->At(Members).object, "label")
        .SetText(GetText("guild_member") + "\n" + GuildTexts::Members(*guild.joined));
    manage_->object->SetActive(officer && views_->Chosen() != Requests && !formSheet_->ActiveSelf());
    manage_->Offer();
    if (formSheet_->ActiveSelf()) return guild_.Feature(form_->Filled());
    if (views_->Chosen() == About) DrawAbout();
    if (views_->Chosen() == Members) members_.Draw();
    if (views_->Chosen() == Requests) requests_.Draw();
}

void LobbyPanel::DrawAbout() {
    const std::string& notice = guild.joined->notice;
    notice_->SetText(notice.empty() ? GetText("msg_shelf_empty") : notice);
    notice_->color = notice.empty() ? Ink::Faint : Ink::Plain;
    const auto write = [this](size_t line, std::string name, std::string value) {
        PartOf<Label>(*effects_.at(line), "nameText").SetText(std::move(name));
        PartOf<Label>(*effects_.at(line), "valueText").SetText(std::move(value));
    };
    write(0, GetText("guild_maxmember"), std::to_string(GuildTexts::Places(guild.joined->lv)));
    for (size_t slot = 0; slot < GuildFacilityEffects.size(); ++slot) {
        const eEffectType type = GuildFacilityEffects[slot];
        const auto* level = RowAt(guild.facilityLevels[slot], guild.facilities[slot].lv - 1);
        write(slot + 1, FormatString::TextEffectTitle(type),
              "+" + FormatString::TextEffectValue(type, level ? level->abilityValue : 0));
    }
    const std::vector<nGoods> rewards = CheckInGifts();
    for (size_t i = 0; i < rewards.size(); ++i) {
        gifts_.at(i)->SetData(rewards[i]);
        giftNames_.at(i)->SetText(FormatString::GetGoodsName(rewards[i].propertyType, rewards[i].propertyId));
    }
    checkIn_->SetVerb(MayCheckIn() ? "all_attend" : "all_comp");
    checkIn_->Offer();
    checkIn_->SetBadge(MayCheckIn());
    if (!MayCheckIn()) checkIn_->Refuse(GetText("attend_tomorrow"));
    DrawMessage();
}

void LobbyPanel::DrawMessage() {
    saveMessage_->Offer();
    if (Text::Trim(message_->Text()) == guild.membership->msg)
        saveMessage_->Refuse(GetText("totalpreset_unchanged"));
}

Routine LobbyPanel::CheckIn() {
    if (Busy() || !MayCheckIn()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::AttendGuild, {});
    request.Finish();
    if (!answer) co_return guild_.ProcessError(request.Error());
    if (!answer->playGuild || !answer->guild) co_return;
    const int oldLevel = guild.joined->lv;
    LoadGuildMyPlay(answer->playGuild);
    LoadGuildPlay(answer->guild);
    UpdateGuildMemberAttend(PlayData->userCode, answer->playGuild->reattendAt);
    if (guild.joined->lv != oldLevel) CheckGuildFacilityLevel();
    ShowReceived(CheckInGifts());
    screen_.Refresh();
}

Routine LobbyPanel::SaveMessage() {
    if (Busy()) co_return;
    const nIdStr message{std::string(Text::Trim(message_->Text()))};
    if (message.id == guild.membership->msg) co_return;  // The return key calls this without a change, too.
    if (BannedWords::FoundIn(message.id)) co_return Toast::Say("all_prohibited");
    Request request(screen_);
    const auto answer = co_await request.Send(Api::SetGuildMessage, message);
    request.Finish();
    if (!answer) co_return guild_.ProcessError(request.Error());
    if (!answer->playGuild) co_return;
    LoadGuildMyPlay(answer->playGuild);
    UpdateGuildMemberMessage(PlayData->userCode, guild.membership->msg);
    message_->SetText(guild.membership->msg, false);
    Toast::Say("msg_saved");
    screen_.Refresh();
}

void LobbyPanel::ShowForm(bool shown) {
    if (shown) form_->Begin(*guild.joined);
    formSheet_->SetActive(shown);
    sheet_->SetActive(!shown);
    ViewChanges::Note();
}

void LobbyPanel::Change() {
    cGuild changed = form_->Filled();
    const cGuild& current = *guild.joined;
    if (changed.icon == current.icon && changed.color == current.color &&
        changed.joinType == current.joinType && changed.notice == current.notice)
        return ShowForm(false);
    if (std::string problem = form_->Obstacle(); !problem.empty()) return Toast::Open(std::move(problem));
    Edit(std::move(changed));
}

Routine LobbyPanel::Edit(cGuild changed) {
    if (Busy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::EditGuild, changed);
    request.Finish();
    if (!answer) co_return guild_.ProcessError(request.Error());
    if (!answer->guild) co_return;
    LoadGuildPlay(answer->guild);
    Toast::Say("msg_saved");
    ShowForm(false);
    screen_.Refresh();
}

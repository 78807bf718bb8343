/*
 * Runs the guild's lobby: a sheet with three tabs, and a form for officers that takes the sheet's
 * place. What is drawn comes from the shared store `guild`, while the message field and the form
 * hold unsaved input. Check-in, the message and the form's changes each go through a routine that
 * leaves if the panel is busy, sends a request, stores the answer and refreshes the screen. The
 * members and the requests are panels of their own, entered when their tab is selected. The player
 * must be in a guild before Enter and Draw run.
 */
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
#include "social/guild/guild_form.h"
#include "social/guild/guild_screen.h"
#include "social/guild/guild_texts.h"
#include "store/derived/texts.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "store/rows.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/view_changes.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/tabs.h"
#include "ui/popups/toast.h"
#include "ui/screens/screen_table.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// The order matters: DrawAbout puts reward i in tile i and name i, so the layout needs at least
// three of both. CheckIn shows the same list as received goods, so the amounts come from the rules
// and not from the answer.
std::vector<nGoods> CheckInRewards() {
    const dGuildSys& rules = *guild.rules;
    return {{GoodsType::GuildExp, 0, rules.rewardExp},
            {GoodsType::Currency, Currency::FreeGems, rules.rewardCount1},
            {GoodsType::Currency, Currency::GuildCoin, rules.rewardCount2}};
}

}  // namespace

void LobbyPanel::Bind(Binder& bind) {
    bind.Part("sheet/lobby", sheet_);
    bind.Part("sheet/lobby/left/views", viewTabs_);
    bind.Part("sheet/lobby/left/about/notice/label", notice_);
    bind.Part("sheet/lobby/mine/message", messageField_);
    bind.Part("sheet/lobby/mine/save", saveMessageButton_);
    bind.Parts("sheet/lobby/mine/gifts", rewardTiles_);
    bind.Parts("sheet/lobby/mine/giftNames", rewardNames_);
    bind.Part("sheet/lobby/mine/checkIn", checkInButton_);
    bind.Part("stage/managing/manage", manageButton_);
    bind.Part("sheet/manage", formSheet_);
    bind.Part("sheet/manage/form", form_);
    Object* effects = nullptr;
    bind.Part("sheet/lobby/left/about/effects", effects);
    for (int i = 0; effects && i < effects->ChildCount(); ++i) effectLines_.push_back(effects->Child(i));
    members_.Bind(bind);
    requests_.Bind(bind);

    viewTabs_->canSelect = [this](int) { return !IsBusy(); };
    // The panel is entered before the refresh, so that its list is set up when it is drawn.
    // Entering Members also drops the earlier selection.
    viewTabs_->onSelect = [this](int view) {
        if (view == Members) members_.Enter({});
        if (view == Requests) requests_.Enter({});
        screen_.Refresh();
    };
    messageField_->onChange = [this](const std::string&) { DrawMessage(); };
    form_->onChange = [this] { guildScreen_.ShowOnStage(form_->EnteredGuild()); };
    BindTap(bind, "CheckIn", [this] { CheckIn(); });
    BindTap(bind, "SaveGuildMessage", [this] { SaveMessage(); });
    BindTap(bind, "ManageGuild", [this] { OpenForm(); });
    BindTap(bind, "CancelManaging", [this] { ShowForm(false); });
    BindTap(bind, "ChangeGuild", [this] { SaveChanges(); });
}

void LobbyPanel::Enter(eMoveType) {
    ShowForm(false);
    viewTabs_->Select(About);
    messageField_->SetText(guild.membership->msg, false);
}

// Hides the form without ShowForm, so the sheet stays hidden if the form was open. Enter shows it
// again.
void LobbyPanel::Leave() {
    formSheet_->SetActive(false);
    requests_.Leave();
}

// The open form has a code of its own, 15 above that of the screen's row: a row with code 200
// gives 215. Zero means that no inner view is open.
int LobbyPanel::InnerViewCode() const {
    constexpr int formCodeOffset = 15;
    return formSheet_->IsActiveSelf() ? guildScreen_.Row().code + formCodeOffset : 0;
}

void LobbyPanel::CloseInnerView() {
    ShowForm(false);
    screen_.Refresh();
}

// An equal time already counts as open. Without a guild the first test fails, and the membership
// isn't read.
bool LobbyPanel::CanCheckIn() const {
    return guild.joined && guild.membership->reattendAt <= TimeUtils::Now();
}

void LobbyPanel::Draw() {
    const bool officer = IsOfficer();
    if (!officer) ShowForm(false);  // The player may have lost the role since he opened the form.
    viewTabs_->At(Requests).object->SetActive(officer);
    // Select draws the page again.
    if (!officer && viewTabs_->Selected() == Requests) return void(viewTabs_->Select(About));
    viewTabs_->At(Requests).SetBadge(requests_.HasBadge());
    PartOf<Label>(*viewTabs_->At(Members).object, "label")
        .SetText(GetText("guild_member") + "\n" + GuildTexts::MemberCountText(*guild.joined));
    manageButton_->object->SetActive(officer && viewTabs_->Selected() != Requests &&
                                     !formSheet_->IsActiveSelf());
    manageButton_->SetPrice();
    // The form hides the sheet, so the tabs needn't be drawn. The stage shows the guild as
    // entered, with changes that aren't saved yet.
    if (formSheet_->IsActiveSelf()) return guildScreen_.ShowOnStage(form_->EnteredGuild());
    if (viewTabs_->Selected() == About) DrawAbout();
    if (viewTabs_->Selected() == Members) members_.Draw();
    if (viewTabs_->Selected() == Requests) requests_.Draw();
}

void LobbyPanel::DrawAbout() {
    const std::string& notice = guild.joined->notice;
    notice_->SetText(notice.empty() ? GetText("msg_shelf_empty") : notice);
    notice_->color = notice.empty() ? TextColors::Faint : TextColors::Plain;
    const auto write = [this](size_t line, std::string name, std::string value) {
        PartOf<Label>(*effectLines_.at(line), "nameText").SetText(std::move(name));
        PartOf<Label>(*effectLines_.at(line), "valueText").SetText(std::move(value));
    };
    write(0, GetText("guild_maxmember"), std::to_string(GuildTexts::MaxMembers(guild.joined->lv)));
    for (size_t i = 0; i < GuildFacilityEffects.size(); ++i) {
        const eEffectType type = GuildFacilityEffects[i];
        // Levels start at 1 and rows at 0, so a facility at level 3 reads row 2. Without a row the
        // effect is shown with the value 0.
        const auto* level = RowAt(guild.facilityLevels[i], guild.facilities[i].lv - 1);
        write(i + 1, FormatString::TextEffectTitle(type),
              "+" + FormatString::TextEffectValue(type, level ? level->abilityValue : 0));
    }
    const std::vector<nGoods> rewards = CheckInRewards();
    for (size_t i = 0; i < rewards.size(); ++i) {
        rewardTiles_.at(i)->SetData(rewards[i]);
        rewardNames_.at(i)->SetText(
            FormatString::GetGoodsName(rewards[i].propertyType, rewards[i].propertyId));
    }
    checkInButton_->SetVerb(CanCheckIn() ? "all_attend" : "all_comp");
    checkInButton_->SetPrice();
    if (!CanCheckIn()) checkInButton_->SetLockReason(GetText("attend_tomorrow"));
    DrawMessage();
}

// Also runs on each change of the field. Spaces around the text don't count as a change, because
// SaveMessage trims them, too: if "Hi" is stored, " Hi " keeps the button locked.
void LobbyPanel::DrawMessage() {
    saveMessageButton_->SetPrice();
    if (Text::Trim(messageField_->Text()) == guild.membership->msg)
        saveMessageButton_->SetLockReason(GetText("totalpreset_unchanged"));
}

Routine LobbyPanel::CheckIn() {
    if (IsBusy() || !CanCheckIn()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::AttendGuild, {});
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    if (!answer->playCurrency || !answer->playGuild || !answer->guild) co_return;
    // Must be read before SetGuildState, which brings the new level. The facility levels are
    // updated only if the two differ.
    const int oldLevel = guild.joined->lv;
    SetGuildMyState(answer->playGuild);
    SetGuildState(answer->guild);
    // The member list has its own copy of this time, from which MembersPanel marks the check-in as
    // done.
    UpdateGuildMemberAttend(PlayData->userCode, answer->playGuild->reattendAt);
    if (guild.joined->lv != oldLevel) UpdateGuildFacilityLevels();
    ShowReceivedGoods(CheckInRewards());
    screen_.Refresh();
}

Routine LobbyPanel::SaveMessage() {
    if (IsBusy()) co_return;
    const nIdStr message{std::string(Text::Trim(messageField_->Text()))};
    if (message.id == guild.membership->msg) co_return;  // The return key calls this without a change, too.
    if (BannedWords::HasWordIn(message.id)) co_return Toast::OpenByKey("all_prohibited");
    Request request(screen_);
    const auto answer = co_await request.Send(Api::SetGuildMessage, message);
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    if (!answer->playGuild) co_return;
    SetGuildMyState(answer->playGuild);
    // Comes after SetGuildMyState, because it copies the message from the updated membership to
    // the player's entry in the member list.
    UpdateGuildMemberMessage(PlayData->userCode, guild.membership->msg);
    messageField_->SetText(guild.membership->msg, false);
    Toast::OpenByKey("msg_saved");
    screen_.Refresh();
}

// Fetches the guild first, because the form sends back all of it, and another officer may have changed it.
Routine LobbyPanel::OpenForm() {
    co_await guildScreen_.FetchState();
    // The role may have changed during the fetch. Without a fresh state the form stays closed,
    // since it would start from an outdated guild.
    if (!guildScreen_.IsStateFresh() || !IsOfficer()) co_return;
    ShowForm(true);
    screen_.Refresh();
}

// Form and sheet take turns, so exactly one of them is active afterwards. Each opening starts the
// form again from the stored guild.
void LobbyPanel::ShowForm(bool shown) {
    if (shown) form_->Begin(*guild.joined);
    formSheet_->SetActive(shown);
    sheet_->SetActive(!shown);
    ViewChanges::Add();
}

// If the four compared fields equal the stored ones, the form closes without a request. A problem
// with the text is shown in a toast and leaves the form open.
void LobbyPanel::SaveChanges() {
    cGuild changed = form_->EnteredGuild();
    const cGuild& current = *guild.joined;
    if (changed.icon == current.icon && changed.color == current.color &&
        changed.joinType == current.joinType && changed.notice == current.notice)
        return ShowForm(false);
    if (std::string problem = form_->TextProblem(); !problem.empty()) return Toast::Open(std::move(problem));
    SendChanges(std::move(changed));
}

// Takes the guild by value, so that the routine owns it while it waits for the answer. The form
// closes once the new guild is stored.
Routine LobbyPanel::SendChanges(cGuild changed) {
    if (IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::EditGuild, changed);
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    if (!answer->guild) co_return;
    SetGuildState(answer->guild);
    Toast::OpenByKey("msg_saved");
    ShowForm(false);
    screen_.Refresh();
}

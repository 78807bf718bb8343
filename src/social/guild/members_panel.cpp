/*
 * Shows the guild's members and the details of the selected one, and carries out changes of roles,
 * banishing and leaving. The selection is kept as a user code and looked up in the store whenever
 * it is needed, so it survives changes of the list. Each action takes two steps: a Confirm method
 * checks it and opens a question, and the answer yes starts a routine that sends the request. The
 * routine updates both the guild and the member list, which are stored separately, before the
 * screen is refreshed or told that the membership has changed.
 */
#include "social/guild/members_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/rules/guild_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "session/net/request.h"
#include "social/guild/guild_screen.h"
#include "social/guild/member_row.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// The text keys of the question before a change of roles, and of the toast afterwards.
struct RoleTexts {
    const char *question, *done;
};
// Any role other than Owner and Manager gets the texts for a dismissal, which fits because
// ConfirmRole is called with Normal as the third role.
RoleTexts TextsOf(eAuthentication role) {
    if (role == eAuthentication::Owner) return {"guild_delegate_confirm", "guild_delegated"};
    if (role == eAuthentication::Manager) return {"guild_nominate_confirm", "guild_nominated"};
    return {"guild_dismiss_confirm", "guild_dismissed"};
}

// Exactly one of the two marks is visible, so a line can be drawn again after its state has
// changed in either direction.
void DrawTask(Object& line, bool done) {
    PartOf(line, "done").SetActive(done);
    PartOf(line, "open").SetActive(!done);
    PartOf<Label>(line, "label").color = done ? TextColors::Value : TextColors::Plain;
}

}  // namespace

void MembersPanel::Bind(Binder& bind) {
    bind.Part("sheet/lobby/left/members", list_);
    bind.Part("sheet/lobby/member", detail_);
    bind.Part("sheet/lobby/member/face", face_);
    bind.Part("sheet/lobby/member/nameText", name_);
    bind.Part("sheet/lobby/member/levelText", level_);
    bind.Part("sheet/lobby/member/about/message/label", message_);
    bind.Part("sheet/lobby/member/about/checkedIn", checkInTask_);
    bind.Part("sheet/lobby/member/about/quests", questTask_);
    bind.Part("sheet/lobby/member/banish", banishButton_);
    bind.Part("sheet/lobby/member/handOver", handOverButton_);
    bind.Part("sheet/lobby/member/appoint", appointButton_);
    bind.Part("sheet/lobby/member/leave", leaveButton_);
    list_->onSelect = [this](int index) {
        // Stores the code and not the index, because the index would point to another member after
        // someone has been removed.
        selectedCode_ = guild.members.at(size_t(index)).userCode;
        Draw();
    };
    BindTap(bind, "HandOver", [this] { ConfirmRole(eAuthentication::Owner); });
    // One button serves both directions. It reads the role at the time of the tap: an officer
    // becomes a normal member, and anyone else is to become an officer.
    BindTap(bind, "Appoint", [this] {
        const cGuildMember* member = SelectedMember();
        const bool officer = member && member->auth == eAuthentication::Manager;
        ConfirmRole(officer ? eAuthentication::Normal : eAuthentication::Manager);
    });
    BindTap(bind, "BanishMember", [this] { ConfirmBanish(); });
    BindTap(bind, "LeaveGuild", [this] { ConfirmLeave(); });
}

void MembersPanel::Enter(eMoveType) {
    selectedCode_.clear();
    // The row reads the store by index each time it is filled, and Draw sets the count again, so
    // the list follows members who leave.
    list_->Show<MemberRow>(int(guild.members.size()), [](MemberRow& row, int index) {
        row.Show(guild.members.at(size_t(index)), MemberRow::LastVisit::OnlyIfOnline);
    });
}

const cGuildMember* MembersPanel::SelectedMember() const {
    return GetGuildMemberByUserCode(selectedCode_);
}

void MembersPanel::Draw() {
    const auto& members = guild.members;
    // Picks the first member after Enter, which clears the code, and after the selected member has
    // disappeared from the list. In an empty list nothing is selected, and the details are hidden
    // below.
    if (!SelectedMember() && !members.empty()) selectedCode_ = members.front().userCode;
    list_->SetCount(int(members.size()));
    // The distance from the start is the index of the member: the third one gives 2. In an empty
    // list it is 0.
    list_->Select(int(std::ranges::find(members, selectedCode_, &cGuildMember::userCode) - members.begin()));
    const cGuildMember* member = SelectedMember();
    detail_->SetActive(member);
    if (!member) return;
    guildScreen_.ShowOnStage(*member);
    DrawSelected(*member);
}

void MembersPanel::DrawSelected(const cGuildMember& member) {
    face_->SetSprite(Assets::GetPlayerIcon(member.playerIcon));
    name_->SetText(member.playerName);
    level_->SetText(FormatString::TextLevel(member.playerLv));
    message_->SetText(member.msg);
    message_->object->Parent()->SetActive(!member.msg.empty());
    // A next check-in that lies in the future means that the member has already checked in. This
    // is the counterpart of LobbyPanel::CanCheckIn.
    DrawTask(*checkInTask_, member.reattendAt > TimeUtils::Now());
    DrawTask(*questTask_, member.dailyQuest);

    const bool isPlayer = member.userCode == PlayData->userCode;
    // The player's own entry offers leaving, and the others offer management if he is the leader.
    // The leader therefore can't banish himself or change his own role here.
    const bool canManage = guild.membership->auth == eAuthentication::Owner && !isPlayer;
    leaveButton_->object->SetActive(isPlayer);
    for (CostButton* button : {banishButton_, handOverButton_, appointButton_})
        button->object->SetActive(canManage);
    for (CostButton* button : {leaveButton_, banishButton_, handOverButton_, appointButton_})
        button->SetPrice();
    appointButton_->SetVerb(member.auth == eAuthentication::Manager ? "guild_dismiss" : "guild_nominate");
    if (!GuildRules::IsBanishingAllowed(TimeUtils::Now()))
        banishButton_->SetLockReason(GetText("guild_banish_day"));
}

// Counts officers without the leader, who has a role of his own. A count equal to the limit is
// already full.
bool MembersPanel::CheckOfficerLimit() const {
    const auto officers = std::ranges::count(guild.members, eAuthentication::Manager, &cGuildMember::auth);
    if (officers < GuildRules::MaxOfficers) return true;
    Toast::OpenByKey("guild_full_nominate");
    return false;
}

void MembersPanel::ConfirmRole(eAuthentication role) {
    const cGuildMember* member = SelectedMember();
    if (!member) return;
    const bool isPromoted = member->auth == eAuthentication::Normal;
    if (isPromoted && !CheckOfficerLimit()) return;
    // The code and the role are copied when the question opens. The pointer to the member isn't
    // kept, since the list may change before the player answers.
    QuestionPopup::Open(
        {.message = GetText(TextsOf(role).question),
         .yes = [this, change = nUserCode{member->userCode, role}] { SetRole(change); },
         .isDestructive = role == eAuthentication::Owner});  // Only the new leader can undo this.
}

Routine MembersPanel::SetRole(nUserCode change) {
    if (IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::DelegateGuild, change);
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error(), {.userCode = change.userCode});
    if (!answer->guild || !answer->playGuild) co_return;
    UpdateGuildMemberAuth(change.userCode, change.auth);
    SetGuildState(answer->guild);
    // The role that was handed over is stored in two places: the player's own state comes from the
    // answer, and his entry in the member list is set to Normal here. Without the second step the
    // list would show two leaders.
    if (change.auth == eAuthentication::Owner) {
        SetGuildMyState(answer->playGuild);
        UpdateGuildMemberAuth(PlayData->userCode, eAuthentication::Normal);
    }
    Toast::OpenByKey(TextsOf(change.auth).done);
    screen_.Refresh();
}

// Copies the user code into the question like ConfirmRole, so a later change of the selection
// can't redirect the banishment.
void MembersPanel::ConfirmBanish() {
    const cGuildMember* member = SelectedMember();
    if (!member) return;
    QuestionPopup::Open(
        {.message = GetText("guild_banish_confirm"),
         .yes = [this, code = nUserCode{member->userCode, eAuthentication::None}] { Banish(code); },
         .isDestructive = true});
}

Routine MembersPanel::Banish(nUserCode member) {
    if (IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::BanishMember, member);
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error(), {.userCode = member.userCode});
    if (!answer->guild) co_return;
    // The selected member is now missing from the list, so the next Draw selects the first one.
    RemoveGuildMember(member.userCode);
    SetGuildState(answer->guild);
    Toast::OpenByKey("guild_banished");
    screen_.Refresh();
}

bool MembersPanel::IsLastMember() {
    return guild.membership->auth == eAuthentication::Owner && guild.joined->memberCnt == 1;
}

// There are three cases. A leader with other members gets a toast and must hand over the guild
// first, a leader who is alone is asked whether to disband it, and anybody else is asked whether
// to leave.
void MembersPanel::ConfirmLeave() {
    const bool isLeader = guild.membership->auth == eAuthentication::Owner;
    if (isLeader && !IsLastMember()) return Toast::OpenByKey("guild_leave_owner");
    QuestionPopup::Open({.message = IsLastMember()
                                        ? Text::Format(GetText("guild_break_confirm"), guild.rules->price)
                                        : GetText("guild_leave_confirm"),
                         .yes = [this] { LeaveGuild(); },
                         .yesText = GetText("all_leave"),
                         .isDestructive = true});
}

Routine MembersPanel::LeaveGuild() {
    if (IsBusy()) co_return;
    Request request(screen_);
    // Tests again instead of relying on the question, because the state may have changed while it
    // was open.
    const auto answer = co_await request.Send(IsLastMember() ? Api::DisbandGuild : Api::LeaveGuild, {});
    request.Finish();
    if (!answer) {
        // Since the list was drawn, the player has become the leader, or another player has joined.
        if (request.Error().code == eErrorCode::GUILD_NO_AUTH) Toast::OpenByKey("guild_leave_owner");
        co_return guildScreen_.ProcessError(request.Error());
    }
    if (!answer->playGuild) co_return;
    SetGuildMyState(answer->playGuild);
    // Everything that belongs to the old guild is emptied before OnMembershipChanged, so that the
    // screen doesn't find remains of it.
    SetGuildState({});
    SetGuildFacilityStates({});
    SetGuildMembers({});
    Toast::OpenByKey("guild_leaved");
    guildScreen_.OnMembershipChanged();
}

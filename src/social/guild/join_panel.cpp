/*
 * Lets the player browse or search guilds, look at one of them, and join it or ask to. The answers
 * of FetchGuilds and Search fill two separate vectors, and ShowGuilds turns the one that counts
 * into rows and selects the first. Each selection leads through OnSelect to FetchMembers, whose
 * answer arrives later, so drawing has to cope with details that are absent or belong to another
 * guild. Code that replaces either vector must call ShowGuilds afterwards, because the rows and
 * the selection refer to it by index.
 */
#include "social/guild/join_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/rules/guild_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "session/net/request.h"
#include "social/guild/emblem.h"
#include "social/guild/guild_screen.h"
#include "social/guild/guild_texts.h"
#include "social/guild/member_row.h"
#include "store/families/guild.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/player_row.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screen_table.h"

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

// A guild whose level has no row in the table has a maximum of 0, so it counts as full even
// without members.
bool IsFull(const cGuild& guild) {
    return guild.memberCnt >= GuildTexts::MaxMembers(guild.lv);
}

}  // namespace

void JoinPanel::Bind(Binder& bind) {
    bind.Part("sheet/join/left/search", searchField_);
    bind.Part("sheet/join/left/guilds", guilds_);
    bind.Part("sheet/join/detail/about", about_);
    bind.Part("sheet/join/detail/about/nameText", name_);
    bind.Part("sheet/join/detail/about/levelText", level_);
    bind.Part("sheet/join/detail/about/facts", facts_);
    bind.Part("sheet/join/detail/about/facts/notice/label", notice_);
    bind.Part("sheet/join/detail/about/facts/lines", lines_);
    bind.Parts("sheet/join/detail/about/facts/facilities", facilityLevels_);
    bind.Part("sheet/join/detail/about/members", members_);
    bind.Part("sheet/join/detail/request", requestText_);
    bind.Part("sheet/join/detail/buttons/members", membersButton_);
    bind.Part("sheet/join/detail/buttons/ask", joinButton_);
    bind.Part("sheet/join/detail/buttons/withdraw", cancelButton_);
    bind.Part("stage/listing/order", orderButton_);
    guilds_->onSelect = [this](int) { OnSelect(); };
    bind.On("SearchGuild", [this](const HandlerValue&) { Search(); });
    BindTap(bind, "SwitchOrder", [this] {
        sortsByRank_ = !sortsByRank_;
        // Page numbers count within one order, so a switch starts again at the first page.
        pageIndex_ = 0;
        FetchGuilds();
    });
    BindTap(bind, "RefreshGuilds", [this] {
        // The next page replaces the list and isn't appended to it.
        ++pageIndex_;
        FetchGuilds();
    });
    BindTap(bind, "ShowGuildMembers", [this] { showsMembers_ = !showsMembers_; });
    BindTap(bind, "AskToJoin", [this] { ConfirmJoin(); });
    BindTap(bind, "WithdrawRequest", [this] { CancelJoinRequest(); });
}

// Drops an earlier search, so that the page starts with the list. A list from an earlier visit is
// shown again without a request; only an empty one is fetched, as after ForgetGuilds.
void JoinPanel::Enter(eMoveType) {
    searchField_->SetText({}, false);
    searchResult_.clear();
    ShowGuilds();
    if (listed_.empty()) FetchGuilds();
}

int JoinPanel::InnerViewCode() const {
    constexpr int membersCodeOffset = 20;
    // The code is above the screen's own by the offset: with a row code of 300, the member list
    // would have 320. The facts are the normal view of the page and give 0.
    return showsMembers_ ? guildScreen_.Row().code + membersCodeOffset : 0;
}

void JoinPanel::CloseInnerView() {
    showsMembers_ = false;
    Draw();
}

const cGuild* JoinPanel::SelectedGuild() const {
    // The cast makes a negative index huge, so the one comparison below covers both a missing
    // selection and an index past the end. The returned pointer leads into listed_ or
    // searchResult_ and dangles once that vector is replaced, so don't keep it across a co_await.
    const auto selected = size_t(guilds_->Selected());
    return selected < ShownGuilds().size() ? &ShownGuilds()[selected] : nullptr;
}

void JoinPanel::ShowGuilds() {
    // Makes OnSelect fetch the members anew, even if the same guild comes first again.
    detailsGuildId_ = 0;
    guilds_->Show(int(ShownGuilds().size()),
                  [this](Object& row, int index) { DrawRow(row, ShownGuilds()[index]); });
    guilds_->Select(0);
    OnSelect();
}

void JoinPanel::OnSelect() {
    showsMembers_ = false;
    // Selecting the guild whose details are already loaded sends no request, but still returns
    // from its members to its facts.
    if (const cGuild* selected = SelectedGuild(); selected && selected->id != detailsGuildId_)
        FetchMembers(*selected);
    screen_.Refresh();
}

void JoinPanel::DrawRow(Object& row, const cGuild& shownGuild) const {
    const bool free = shownGuild.joinType == eJoinType::Free;
    auto& playerRow = *row.Get<PlayerRow>();
    playerRow.Show(Emblem::SummaryOf(shownGuild), GuildTexts::JoinTypeText(shownGuild.joinType));
    playerRow.SetState(GuildTexts::MemberCountText(shownGuild),
                       IsFull(shownGuild) ? TextColors::Worse : TextColors::Plain);
    PartOf<Label>(row, "note").color = free ? TextColors::Better : TextColors::Faint;
}

void JoinPanel::Draw() {
    orderButton_->SetVerb(sortsByRank_ ? "all_sort_rank" : "all_sort_rec");
    const cGuild* selected = SelectedGuild();
    about_->SetActive(selected);
    membersButton_->object->SetActive(selected);
    // Needed without a selection too: Refresh puts the emblem of the player's own guild on the
    // stage unless Draw shows something else there.
    guildScreen_.ShowOnStage(selected ? *selected : cGuild());
    if (selected) DrawSelected(*selected);
    DrawJoinRequest();
}

void JoinPanel::DrawSelected(const cGuild& shownGuild) {
    name_->SetText(shownGuild.name);
    level_->SetText(FormatString::TextLevel(shownGuild.lv));
    notice_->SetText(shownGuild.notice);
    notice_->object->Parent()->SetActive(!shownGuild.notice.empty());
    lines_->Clear()
        .AddValue(GetText("guild_jontype"), GuildTexts::JoinTypeText(shownGuild.joinType), TextColors::Plain)
        .AddValue(GetText("guild_member"), GuildTexts::MemberCountText(shownGuild), TextColors::Plain)
        .AddSeparator()
        .AddHeading("guild_facilityinfo");
    // Until FetchMembers has its answer, details_ may still hold the guild selected before. The
    // ids then differ, and the facility levels stay blank and the member list empty. Labels beyond
    // the levels received are blank as well: with 3 levels and 5 labels, the last two.
    const bool hasDetails = detailsGuildId_ == shownGuild.id;
    for (size_t i = 0; i < facilityLevels_.size(); ++i)
        facilityLevels_[i]->SetText(hasDetails && i < details_.facilityLvs.size()
                                        ? FormatString::TextLevel(details_.facilityLvs[i])
                                        : "");
    membersButton_->SetPrice();
    // The button names the view to which it leads, not the one that is open.
    membersButton_->SetVerb(showsMembers_ ? "guild_title" : "guild_member");
    facts_->SetActive(!showsMembers_);
    members_->object->SetActive(showsMembers_);
    if (showsMembers_)
        members_->Show<MemberRow>(hasDetails ? int(details_.guildMembers.size()) : 0,
                                  [this](MemberRow& row, int index) {
                                      row.Show(details_.guildMembers[index], MemberRow::LastVisit::Always);
                                  });
}

// Shows the player's request to join, also while no guild is selected. He can have only one request at a
// time.
void JoinPanel::DrawJoinRequest() {
    // The membership must be loaded before this page is drawn, since it is used here without a
    // check.
    const cGuildPlay& membership = *guild.membership;
    const cGuild* selected = SelectedGuild();
    const bool hasRequest = membership.HasJoinRequest();
    requestText_->SetText(
        hasRequest ? Text::Format(GetText("all_labeled"), GetText("all_reqstat"),
                                  FormatString::TextLevelName(membership.reqGuildLv, membership.reqGuildName))
                   : GetText("guild_reqempty"));
    requestText_->color = hasRequest ? TextColors::Value : TextColors::Faint;
    cancelButton_->object->SetActive(hasRequest);
    cancelButton_->SetPrice();
    // Joining and withdrawing exclude each other: a pending request hides this button for all
    // guilds until it is withdrawn or decided.
    joinButton_->object->SetActive(!hasRequest && selected);
    if (!selected) return;
    joinButton_->SetVerb(selected->joinType == eJoinType::Free ? "all_join" : "all_joinreq");
    joinButton_->SetPrice();
    // Only one reason is set. A player who has to wait before joining again sees that one, even if
    // the guild is also full, because another guild wouldn't help him.
    if (membership.rejoinAt > TimeUtils::Now())
        joinButton_->SetLockReason(GetText("guild_join_leave"));
    else if (IsFull(*selected))
        joinButton_->SetLockReason(GetText("guild_full_join"));
}

Routine JoinPanel::FetchGuilds() {
    constexpr int suggested = 0, ranked = 1;
    // Rows that are already there stay visible while the next page loads.
    if (listed_.empty()) guilds_->ClearUntilLoaded();
    Request request(screen_);
    auto answer =
        co_await request.Send(Api::Guilds, {.id = sortsByRank_ ? ranked : suggested, .status = pageIndex_});
    request.Finish();
    if (!answer) co_return;
    // An empty answer leaves the old list in place, and the toast tells the player why nothing
    // changed. Without an old list, the page just stays empty.
    if (!answer->result.empty())
        listed_ = std::move(answer->result);
    else if (!listed_.empty())
        Toast::OpenByKey("guild_list_empty");
    // Otherwise ShownGuilds would go on returning the search result and hide the new list.
    searchResult_.clear();
    searchField_->SetText({}, false);
    ShowGuilds();
}

Routine JoinPanel::Search() {
    if (IsBusy()) co_return;
    ButtonSound::Play();
    const nIdStr searched{std::string(Text::Trim(searchField_->Text()))};
    const std::string& name = searched.id;
    if (name.empty()) co_return Toast::OpenByKey("guild_search_desc");
    if (Text::Length(name) < GuildRules::MinNameLength)
        co_return Toast::Open(Text::Format(GetText("setname_short"), GuildRules::MinNameLength));
    // The guild found last is still on show, so the same name needs no second request.
    if (!searchResult_.empty() && searchResult_.front().name == name) co_return;
    Request request(screen_);
    auto answer = co_await request.Send(Api::SearchGuild, searched);
    request.Finish();
    if (!answer) co_return;
    if (answer->result.empty()) co_return Toast::OpenByKey("guild_search_empty");
    // Only the first match is kept. The list stays untouched behind it and comes back when the
    // page is entered again.
    searchResult_ = {std::move(answer->result.front())};
    ShowGuilds();
}

// Fetches a guild's members and facility levels. Meanwhile the player can select another guild.
Routine JoinPanel::FetchMembers(cGuild shownGuild) {
    // The guild is a copy, because the vector it came from can be replaced while this routine
    // waits. The count asks for as many members as its level allows.
    const nIdCnt body{.sid = shownGuild.id, .cnt = GuildTexts::MaxMembers(shownGuild.lv)};
    Request request({.coversInput = false});
    auto answer = co_await request.Send(Api::GuildMembers, body);
    // Drops an answer that comes too late. If the player selects A and then B, and A's answer
    // arrives last, it would overwrite B's details, and B's levels and members would turn blank.
    if (!answer || !SelectedGuild() || SelectedGuild()->id != shownGuild.id) co_return;
    details_ = std::move(*answer);
    detailsGuildId_ = shownGuild.id;
    // The same guild can be in both vectors. The number of members received replaces the older
    // count, so that the rows, the facts and the check for a full guild agree: a guild listed with
    // 11 members that sends 12 now shows 12.
    for (std::vector<cGuild>* guilds : {&listed_, &searchResult_})
        for (cGuild& listed : *guilds)
            if (listed.id == shownGuild.id) listed.memberCnt = int(details_.guildMembers.size());
    guilds_->Redraw();
    screen_.Refresh();
}

void JoinPanel::ConfirmJoin() {
    const cGuild* selected = SelectedGuild();
    if (!selected) return;
    const bool free = selected->joinType == eJoinType::Free;
    // The popup keeps the id and not the pointer, since the guilds may change before the player
    // answers.
    QuestionPopup::Open({.message = GetText(free ? "guild_join_auto" : "guild_join_accept"),
                         .yes = [this, id = selected->id] { Join(id); },
                         .yesText = GetText(free ? "all_join" : "all_req")});
}

Routine JoinPanel::Join(int guildId) {
    if (IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::JoinGuild, {.sid = guildId});
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    if (!answer->playGuild) co_return;
    // A guild with a level in the answer means that the player is a member at once, and the screen
    // takes over. Otherwise the guild has yet to decide, and the new state stored below lets
    // DrawJoinRequest show the pending request.
    if (answer->guild && answer->guild->lv > 0) co_return guildScreen_.OnJoined(*answer, "guild_joined");
    DataHandler::SetGuildMyState(answer->playGuild);
    Toast::OpenByKey("guild_requested");
    screen_.Refresh();
}

Routine JoinPanel::CancelJoinRequest() {
    if (IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CancelJoinRequest, {});
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    // Has to come before the refresh, which then draws the page without a request and offers the
    // join button again.
    guildScreen_.ClearJoinRequest();
    Toast::OpenByKey("guild_join_canceled");
    screen_.Refresh();
}

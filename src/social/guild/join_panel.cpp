#include "social/guild/join_panel.h"

#include <algorithm>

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
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/lines.h"
#include "ui/plan/player_row.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screen_table.h"

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

bool IsFull(const cGuild& guild) {
    return guild.memberCnt >= GuildTexts::Places(guild.lv);
}

}  // namespace

void JoinPanel::Bind(Binder& bind) {
    bind.Part("sheet/join/left/search", search_);
    bind.Part("sheet/join/left/guilds", guilds_);
    bind.Part("sheet/join/detail/about", about_);
    bind.Part("sheet/join/detail/about/nameText", name_);
    bind.Part("sheet/join/detail/about/levelText", level_);
    bind.Part("sheet/join/detail/about/facts", facts_);
    bind.Part("sheet/join/detail/about/facts/notice/label", notice_);
    bind.Part("sheet/join/detail/about/facts/lines", lines_);
    bind.Parts("sheet/join/detail/about/facts/facilities", facilityLevels_);
    bind.Part("sheet/join/detail/about/members", members_);
    bind.Part("sheet/join/detail/request", request_);
    bind.Part("sheet/join/detail/buttons/members", showMembers_);
    bind.Part("sheet/join/detail/buttons/ask", ask_);
    bind.Part("sheet/join/detail/buttons/withdraw", withdraw_);
    bind.Part("stage/listing/order", order_);
    guilds_->onSelect = [this](int) { Choose(); };
    bind.On("SearchGuild", [this](const HandlerValue&) { Search(); });
    OnTap(bind, "SwitchOrder", [this] {
        ranked_ = !ranked_;
        turns_ = 0;
        FetchGuilds();
    });
    OnTap(bind, "RefreshGuilds", [this] { Update(); });
    OnTap(bind, "ShowGuildMembers", [this] { showsMembers_ = !showsMembers_; });
    OnTap(bind, "AskToJoin", [this] { AskFirst(); });
    OnTap(bind, "WithdrawRequest", [this] { Withdraw(); });
}

void JoinPanel::Enter(eMoveType) {
    search_->SetText({}, false);
    found_.clear();
    ShowGuilds();
    if (listed_.empty()) FetchGuilds();
}

// The list gets old while the player is in a guild.
void JoinPanel::Leave() {
    showsMembers_ = false;
    if (guild.joined) listed_.clear();
}

int JoinPanel::InnerView() const {
    constexpr int membersCode = 20;
    return showsMembers_ ? guild_.Row().code + membersCode : 0;
}

void JoinPanel::CloseInnerView() {
    showsMembers_ = false;
    Draw();
}

const cGuild* JoinPanel::Chosen() const {
    const auto selected = size_t(guilds_->Selected());
    return selected < Guilds().size() ? &Guilds()[selected] : nullptr;
}

void JoinPanel::ShowGuilds() {
    membersOf_ = 0;
    guilds_->Show(int(Guilds().size()), [this](Object& row, int index) { DrawRow(row, Guilds()[index]); });
    guilds_->Select(0);
    Choose();
}

void JoinPanel::Choose() {
    showsMembers_ = false;
    if (const cGuild* selected = Chosen(); selected && selected->id != membersOf_) FetchMembers(selected->id);
    screen_.Refresh();
}

void JoinPanel::DrawRow(Object& row, const cGuild& guild) const {
    const bool free = guild.joinType == eJoinType::Free;
    auto& playerRow = *row.Get<PlayerRow>();
    playerRow.Show(Emblem::FaceOf(guild), GuildTexts::Joining(guild.joinType));
    playerRow.SetState(GuildTexts::Members(guild), IsFull(guild) ? Ink::Worse : Ink::Plain);
    PartOf<Label>(row, "note").color = free ? Ink::Better : Ink::Faint;
}

void JoinPanel::Draw() {
    order_->SetVerb(ranked_ ? "all_sort_rank" : "all_sort_rec");
    const cGuild* selected = Chosen();
    about_->SetActive(selected);
    showMembers_->object->SetActive(selected);
    guild_.Feature(selected ? *selected : cGuild());
    if (selected) DrawChosen(*selected);
    DrawRequest();
}

void JoinPanel::DrawChosen(const cGuild& guild) {
    name_->SetText(guild.name);
    level_->SetText(FormatString::TextLevel(guild.lv));
    notice_->SetText(guild.notice);
    notice_->object->Parent()->SetActive(!guild.notice.empty());
    lines_->Clear()
        .Value(GetText("guild_jontype"), GuildTexts::Joining(guild.joinType), Ink::Plain)
        .Value(GetText("guild_member"), GuildTexts::Members(guild), Ink::Plain)
        .Rule()
        .Heading("guild_facilityinfo");
    const bool hasDetails = membersOf_ == guild.id;
    for (size_t i = 0; i < facilityLevels_.size(); ++i)
        facilityLevels_[i]->SetText(
            hasDetails && i < told_.facilityLvs.size() ? FormatString::TextLevel(told_.facilityLvs[i]) : "");
    showMembers_->Offer();
    showMembers_->SetVerb(showsMembers_ ? "guild_title" : "guild_member");
    facts_->SetActive(!showsMembers_);
    members_->object->SetActive(showsMembers_);
    if (showsMembers_)
        members_->Show<MemberRow>(
            hasDetails ? int(told_.guildMembers.size()) : 0,
            [this](MemberRow& row, int index) { row.Show(told_.guildMembers[index], MemberRow::Everybody); });
}

// Shows the player's request to join, also while no guild is selected. He can have only one request at a
// time.
void JoinPanel::DrawRequest() {
    const cGuildPlay& membership = *guild.membership;
    const cGuild* selected = Chosen();
    const bool hasRequest = membership.reqGuildLv > 0;
    request_->SetText(
        hasRequest ? Text::Format(GetText("all_labeled"), GetText("all_reqstat"),
                                  FormatString::TextLevelName(membership.reqGuildLv, membership.reqGuildName))
                   : GetText("guild_reqempty"));
    request_->color = hasRequest ? Ink::Value : Ink::Faint;
    withdraw_->object->SetActive(hasRequest);
    withdraw_->Offer();
    ask_->object->SetActive(!hasRequest && selected);
    if (!selected) return;
    ask_->SetVerb(selected->joinType == eJoinType::Free ? "all_join" : "all_joinreq");
    ask_->Offer();
    if (membership.rejoinAt > TimeUtils::Now())
        ask_->Refuse(GetText("guild_join_leave"));
    else if (IsFull(*selected))
        ask_->Refuse(GetText("guild_full_join"));
}

// Fetches other guilds. If the player has asked to join one, first fetches the result.
Routine JoinPanel::Update() {
    if (guild.membership->reqGuildLv > 0) co_await guild_.Fetch();
    if (guild.joined) co_return;
    ++turns_;
    FetchGuilds();
}

Routine JoinPanel::FetchGuilds() {
    constexpr int suggested = 0, ranked = 1;
    if (listed_.empty()) guilds_->Wait();
    Request request(screen_);
    auto answer = co_await request.Send(Api::Guilds, {.id = ranked_ ? ranked : suggested, .status = turns_});
    request.Finish();
    if (!answer) co_return;
    if (!answer->result.empty())
        listed_ = std::move(answer->result);
    else if (!listed_.empty())
        Toast::Say("guild_list_empty");
    found_.clear();
    search_->SetText({}, false);
    ShowGuilds();
}

Routine JoinPanel::Search() {
    if (Busy()) co_return;
    ButtonSound::Play();
    const nIdStr searched{std::string(Text::Trim(search_->Text()))};
    const std::string& name = searched.id;
    if (name.empty()) co_return Toast::Say("guild_search_desc");
    if (Text::Length(name) < GuildRules::ShortestName)
        co_return Toast::Open(Text::Format(GetText("setname_short"), GuildRules::ShortestName));
    if (!found_.empty() && found_.front().name == name) co_return;
    Request request(screen_);
    auto answer = co_await request.Send(Api::SearchGuild, searched);
    request.Finish();
    if (!answer) co_return;
    if (answer->result.empty()) co_return Toast::Say("guild_search_empty");
    found_ = {std::move(answer->result.front())};
    ShowGuilds();
}

// Fetches the members of a guild. Meanwhile the player can select another one.
Routine JoinPanel::FetchMembers(int id) {
    const cGuild* selected = Chosen();
    const nIdCnt body{.sid = id, .cnt = GuildTexts::Places(selected->lv)};
    Request request({.cover = false});
    auto answer = co_await request.Send(Api::GuildMembers, body);
    if (request.Error().code == eErrorCode::GUILD_NO_GUILD) Correct(id, eErrorCode::GUILD_NO_GUILD);
    if (!answer || !Chosen() || Chosen()->id != id) co_return;
    told_ = std::move(*answer);
    membersOf_ = id;
    for (std::vector<cGuild>* guilds : {&listed_, &found_})
        for (cGuild& listed : *guilds)
            if (listed.id == id) listed.memberCnt = int(told_.guildMembers.size());
    guilds_->Redraw();
    screen_.Refresh();
}

void JoinPanel::AskFirst() {
    const cGuild* selected = Chosen();
    if (!selected) return;
    const bool free = selected->joinType == eJoinType::Free;
    QuestionPopup::Open({.message = GetText(free ? "guild_join_auto" : "guild_join_accept"),
                         .yes = [this, id = selected->id] { Join(id); },
                         .yesText = GetText(free ? "all_join" : "all_req")});
}

Routine JoinPanel::Join(int id) {
    if (Busy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::JoinGuild, {.sid = id});
    request.Finish();
    if (!answer) {
        Correct(id, request.Error().code);
        co_return guild_.ProcessError(request.Error());
    }
    if (!answer->playGuild) co_return;
    if (answer->guild && answer->guild->lv > 0) co_return guild_.Joined(*answer, "guild_joined");
    DataHandler::LoadGuildMyPlay(answer->playGuild);
    Toast::Say("guild_requested");
    screen_.Refresh();
}

// Updates the lists after an error: the guild is full or no longer exists.
void JoinPanel::Correct(int id, eErrorCode error) {
    for (std::vector<cGuild>* guilds : {&listed_, &found_}) {
        const auto stale = std::ranges::find(*guilds, id, &cGuild::id);
        if (stale == guilds->end()) continue;
        if (error == eErrorCode::GUILD_JOIN_FULL) stale->memberCnt = GuildTexts::Places(stale->lv);
        if (error == eErrorCode::GUILD_NO_GUILD) guilds->erase(stale);
    }
    const int count = int(Guilds().size());
    guilds_->SetCount(count);
    guilds_->Select(std::clamp(guilds_->Selected(), 0, std::max(count - 1, 0)));
    Choose();
}

Routine JoinPanel::Withdraw() {
    if (Busy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::WithdrawJoin, {});
    request.Finish();
    if (!answer) co_return guild_.ProcessError(request.Error());
    guild_.ForgetRequest();
    Toast::Say("guild_join_canceled");
    screen_.Refresh();
}

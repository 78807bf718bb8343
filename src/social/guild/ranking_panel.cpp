/*
 * Shows the guild rankings of two seasons beside the members of one selected guild. Enter starts
 * Fetch when the cache timer is no longer fresh; Fetch stores the rankings, restarts the timer and
 * hands the player's guild to FetchMembers, which a season tab or a tap on a guild also starts.
 * Draw builds the page from the guild store, selectedGuild_ and participants_, so each change ends
 * in a refresh. Tabs, taps on guilds and Claim are refused while the panel is busy.
 */
#include "social/guild/ranking_panel.h"

#include <algorithm>
#include <iterator>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/guild.h"
#include "data/records/answers/ranking.h"
#include "data/records/api.h"
#include "data/rules/season_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "session/net/request.h"
#include "social/guild/guild_ranks.h"
#include "social/guild/guild_screen.h"
#include "social/guild/guild_texts.h"
#include "social/guild/page_window.h"
#include "store/families/guild.h"
#include "store/rows.h"
#include "ui/goods/goods_grid.h"
#include "ui/kit/part_of.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/tabs.h"
#include "ui/popups/rank_reward_popup.h"

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

constexpr int RewardsViewCode = 99013;

// The ranks are those of members within their guild. The guild's own rank selects the page.
void AddRewardLine(Object& line, int firstRank, int lastRank, const std::vector<nReward>& rewards) {
    constexpr bool isPercent = false;
    PartOf<Label>(line, "label").SetText(FormatString::TextRanks(firstRank, lastRank, isPercent));
    PartOf<GoodsGrid>(line, "goods").Show(nGoods::ParseReward(rewards));
}

}  // namespace

void RankingPanel::Bind(Binder& bind) {
    const std::string detail = "sheet/ranking/detail/";
    bind.Part("sheet/ranking/guilds/season", seasonTabs_);
    bind.Part("sheet/ranking/guilds", guilds_);
    bind.Part(detail + "members", members_);
    bind.Part(detail + "nameText", name_);
    bind.Part(detail + "count", participantCount_);
    bind.Part(detail + "claim", claimButton_);
    bind.Part("pages", rewardsWindow_);
    // FetchMembers reads the selected tab before it sends and again when the answer arrives. A
    // switch in between would mix up the seasons, so the tabs stay fixed while a request runs.
    seasonTabs_->canSelect = [this](int) { return !IsBusy(); };
    seasonTabs_->onSelect = [this](int) { FetchMembers(PlayersGuild()); };
    guilds_->onTap = [this](const RankEntry& entry) { Select(entry); };
    bind.On("ClaimSeason", this, &RankingPanel::Claim);
    BindTap(bind, "ShowSeasonRewards", [this] { ShowRewards(); });
}

bool RankingPanel::HasBadge() const {
    return guild.joined && guild.raidState->seasonRewardState == SeasonRules::Claimable;
}

bool RankingPanel::ShowsThisSeason() const {
    return seasonTabs_->Selected() == 0;
}

const std::vector<dGuildRank>& RankingPanel::ShownGuilds() const {
    return ShowsThisSeason() ? guild.ranks : guild.lastRanks;
}

// Returns the row of the player's guild. The rank is 0 if the guild has no points in this season, or isn't
// listed in the last one.
dGuildRank RankingPanel::PlayersGuild() const {
    // The separate row serves this season even when the guild is missing in the list. Its id is
    // compared because the player may have changed guilds since it was stored. Otherwise the list
    // is searched, and failing that, a row is made from the joined guild.
    if (ShowsThisSeason() && guild.joinedRank && guild.joinedRank->guildId == guild.joined->id)
        return *guild.joinedRank;
    const auto row = std::ranges::find(ShownGuilds(), guild.joined->id, &dGuildRank::guildId);
    return row == ShownGuilds().end() ? dGuildRank(*guild.joined) : *row;
}

bool RankingPanel::ShowsPlayersGuild() const {
    return ShowsThisSeason() && selectedGuild_.guildId == guild.joined->id;
}

void RankingPanel::Enter(eMoveType) {
    if (!guildScreen_.IsStateFresh()) guildScreen_.FetchState();  // It says whether a reward can be claimed.
    if (!cacheTimer_.IsFresh())
        Fetch();
    else if (ShowsPlayersGuild())
        participants_ = guild.memberRanks;  // The page of the raid may have fetched them again.
}

Routine RankingPanel::Fetch() {
    Request request(screen_);
    auto answer = co_await request.Send(Api::GuildRanking);
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    // A guild has at least level 1, so a row with level 0 is empty.
    if (answer->myRank && answer->myRank->lv == 0) answer->myRank.reset();
    DataHandler::LoadGuildRankRewardTable(std::move(answer->rankReward));
    // A guild whose row is missing or was dropped above gets one made from its own record, so the
    // store receives a row in either case.
    DataHandler::SetGuildRanks(answer->myRank ? answer->myRank : dGuildRank(*guild.joined), answer->totalRank,
                               std::move(answer->topRank), answer->totalRankPrev,
                               std::move(answer->topRankPrev));
    // The timer restarts only after a successful answer, so a failed request leaves it as it was
    // and the next visit tries again. This request is finished before FetchMembers opens its own
    // on the same screen.
    cacheTimer_.Restart();
    request.Finish();
    FetchMembers(PlayersGuild());
}

// The right side shows the selected guild at once. If its members can't be fetched, the next visit fetches
// everything again.
Routine RankingPanel::FetchMembers(dGuildRank selected) {
    // The row is taken by value because the routine goes on after its caller has returned.
    // Clearing participants_ before the refresh keeps the former guild's members from standing
    // under the new name.
    selectedGuild_ = std::move(selected);
    participants_.reset();
    screen_.Refresh();
    Request request(screen_);
    // `cnt` is 1 for this season and 0 for the last one. The server ignores `buyCnt`.
    auto answer =
        co_await request.Send(Api::GuildMemberRanking, {.sid = selectedGuild_.guildId,
                                                        .buyCnt = GuildTexts::MaxMembers(selectedGuild_.lv),
                                                        .cnt = ShowsThisSeason()});
    if (!answer) {
        cacheTimer_ = {};
        co_return guildScreen_.ProcessError(request.Error());
    }
    participants_ = std::move(answer->topRank);
    if (ShowsPlayersGuild()) DataHandler::SetGuildMemberRanks(*participants_);  // For the page of the raid.
    request.Finish();
    screen_.Refresh();
}

// The player's guild has a row of its own below the list, and may be missing in the list itself.
void RankingPanel::Select(const RankEntry& entry) {
    // Rank 1 is at index 0, so an entry of rank 5 reads index 4. Without a row, the tap counts as
    // one on the player's own guild.
    const dGuildRank* row = RowAt(ShownGuilds(), entry.rank - 1);
    if (!IsBusy()) FetchMembers(row ? *row : PlayersGuild());
}

void RankingPanel::Draw() {
    const auto makeEntry = [this](const dGuildRank& row) {
        RankEntry entry = GuildRanks::MakeEntry(row);
        // The mark follows the guild's id, not its position, so the player's guild can be marked
        // both in the list and in its own row.
        entry.selected = row.guildId == selectedGuild_.guildId;
        return entry;
    };
    std::vector<RankEntry> entries;
    std::ranges::transform(ShownGuilds(), std::back_inserter(entries), makeEntry);
    guilds_->Show(std::move(entries), makeEntry(PlayersGuild()), bool(guild.joinedRank));
    if (selectedGuild_.guildId > 0)
        guildScreen_.ShowOnStage(
            cGuild{.icon = selectedGuild_.icon, .color = selectedGuild_.color, .name = selectedGuild_.name});
    name_->SetText(selectedGuild_.name);
    // The text stays empty until the members have arrived, whereas an answer without members still
    // shows a count of 0.
    participantCount_->SetText(
        participants_ ? Text::Format(GetText("guild_tookpart"), int(participants_->size())) : std::string());
    members_->Show(participants_ ? GuildRanks::MakeEntries(*participants_) : std::vector<RankEntry>(),
                   std::nullopt, participants_.has_value());
    const bool claimed = guild.raidState->seasonRewardState == SeasonRules::Claimed;
    claimButton_->SetVerb(claimed ? "all_comp" : "all_seasonrewget");
    claimButton_->SetPrice();
    claimButton_->SetBadge(HasBadge());
    // A lock is set unless the reward is claimable. Once it is claimed, "all_comp" serves as both
    // verb and reason; otherwise the verb remains "all_seasonrewget" and "quest_none" is the
    // reason.
    if (!HasBadge()) claimButton_->SetLockReason(GetText(claimed ? "all_comp" : "quest_none"));
}

void RankingPanel::Leave() {
    rewardsWindow_->Close();
}

Routine RankingPanel::Claim() {
    if (IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::ClaimRaidSeason, {});
    // An answer without playCurrency counts as a failure too. On success the state is changed
    // locally, so HasBadge turns false and the refresh locks the button without fetching the state
    // again.
    if (!answer || !answer->playCurrency) co_return guildScreen_.ProcessError(request.Error());
    guild.raidState->seasonRewardState = SeasonRules::Claimed;
    request.Finish();
    RankRewardPopup::Open(GetText("all_seasonrew"), answer->rank, answer->rewards);
    Sounds::PlayInterface(SoundName::GetGoods);
    screen_.Refresh();
}

void RankingPanel::ShowRewards() {
    if (guild.rankRewards.empty()) return;
    const int count = ShowsThisSeason() ? guild.rankedCount : guild.lastRankedCount;
    // Points into guild.rankRewards or is null. Subtracting the table's start gives the initial
    // page: the third row opens page 2, and without a reward the window opens at page 0.
    const dGuildRankRew* playersReward =
        SeasonRules::FindRankReward(guild.rankRewards, PlayersGuild().rank, count);
    const auto write = [](InfoLines& lines, int page) {
        const dGuildRankRew& rankReward = guild.rankRewards.at(size_t(page));
        // The last line covers rank 11 and everything after it, so it passes 0 instead of a last
        // rank.
        constexpr int noLastRank = 0;
        lines.AddHeading("guild_rankmb");
        AddRewardLine(lines.AddLine("SeasonGoodsLine"), 1, 3, rankReward.rewards1);
        AddRewardLine(lines.AddLine("SeasonGoodsLine"), 4, 10, rankReward.rewards4);
        AddRewardLine(lines.AddLine("SeasonGoodsLine"), 11, noLastRank, rankReward.rewards11);
        lines.AddText(GetText("guild_rankrewinfo2"), TextColors::Faint);
    };
    rewardsWindow_->Open({.title = GetText("guild_rankrewinfo"),
                          .pageCount = int(guild.rankRewards.size()),
                          .initialPage = playersReward ? int(playersReward - guild.rankRewards.data()) : 0,
                          .getPageName =
                              [](int page) {
                                  const dGuildRankRew& rankReward = guild.rankRewards.at(size_t(page));
                                  return FormatString::TextRanks(rankReward.minRank, rankReward.maxRank,
                                                                 rankReward.isPercent);
                              },
                          .writePage = write});
}

int RankingPanel::InnerViewCode() const {
    return rewardsWindow_->IsOpen() ? RewardsViewCode : 0;
}

void RankingPanel::CloseInnerView() {
    rewardsWindow_->Close();
}

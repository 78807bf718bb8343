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
#include "ui/plan/lines.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/tabs.h"
#include "ui/popups/rank_reward_popup.h"

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

constexpr int RewardsCode = 99013;

void WriteShare(Object& line, std::string_view firstRank, std::string_view lastRank,
                const std::vector<nReward>& rewards) {
    PartOf<Label>(line, "label")
        .SetText(Text::Format(GetText("guild_rank_within"), FormatString::TextRange(firstRank, lastRank)));
    PartOf<GoodsGrid>(line, "goods").Show(nGoods::ParseReward(rewards));
}

}  // namespace

void RankingPanel::Bind(Binder& bind) {
    const std::string detail = "sheet/ranking/detail/";
    bind.Part("sheet/ranking/guilds/season", season_);
    bind.Part("sheet/ranking/guilds", guilds_);
    bind.Part(detail + "members", members_);
    bind.Part(detail + "nameText", name_);
    bind.Part(detail + "count", count_);
    bind.Part(detail + "claim", claim_);
    bind.Part("pages", pages_);
    season_->mayChoose = [this](int) { return !Busy(); };
    season_->onChoose = [this](int) { FetchMembers(Own()); };
    guilds_->onTap = [this](const RankEntry& entry) { Choose(entry); };
    bind.On("ClaimSeason", this, &RankingPanel::Claim);
    OnTap(bind, "ShowSeasonRewards", [this] { ShowRewards(); });
}

bool RankingPanel::Badge() const {
    return guild.joined && guild.raidPlay->seasonRewardState == SeasonRules::Waits;
}

bool RankingPanel::ThisSeason() const {
    return season_->Chosen() == 0;
}

const std::vector<dGuildRank>& RankingPanel::Guilds() const {
    return ThisSeason() ? guild.ranks : guild.lastRanks;
}

// Returns the row of the player's guild. A guild without points has no rank.
dGuildRank RankingPanel::Own() const {
    if (ThisSeason() && guild.ownRank && guild.ownRank->guildId == guild.joined->id) return *guild.ownRank;
    const auto row = std::ranges::find(Guilds(), guild.joined->id, &dGuildRank::guildId);
    return row == Guilds().end() ? dGuildRank(*guild.joined) : *row;
}

void RankingPanel::Enter(eMoveType) {
    if (!age_.IsGood()) Fetch();
}

Routine RankingPanel::Fetch() {
    Request request(screen_);
    auto answer = co_await request.Send(Api::GuildRanking);
    if (!answer) co_return guild_.ProcessError(request.Error());
    if (answer->myRank && answer->myRank->lv == 0) answer->myRank.reset();
    if (answer->myRank) guild.raid->point = answer->myRank->point;
    DataHandler::LoadGuildRankReward(std::move(answer->rankReward));
    DataHandler::LoadGuildRank(answer->myRank ? answer->myRank : dGuildRank(*guild.joined), answer->totalRank,
                               std::move(answer->topRank), answer->totalRankPrev,
                               std::move(answer->topRankPrev));
    age_.Renew();
    request.Finish();
    FetchMembers(Own());
}

// The right side shows the selected guild at once. If its members can't be fetched, the next visit fetches
// everything again.
Routine RankingPanel::FetchMembers(dGuildRank selected) {
    chosen_ = std::move(selected);
    fighters_.reset();
    screen_.Refresh();
    Request request(screen_);
    auto answer = co_await request.Send(
        Api::GuildMemberRanking,
        {.sid = chosen_.guildId, .buyCnt = GuildTexts::Places(chosen_.lv), .cnt = ThisSeason()});
    if (!answer) {
        age_ = {};
        co_return guild_.ProcessError(request.Error());
    }
    fighters_ = std::move(answer->topRank);
    request.Finish();
    screen_.Refresh();
}

// The row of the player's guild below the list may be missing in it.
void RankingPanel::Choose(const RankEntry& entry) {
    const dGuildRank* row = RowAt(Guilds(), entry.rank - 1);
    if (!Busy()) FetchMembers(row ? *row : Own());
}

void RankingPanel::Draw() {
    const auto entry = [this](const dGuildRank& row) {
        RankEntry entry = GuildRanks::Entry(row);
        entry.chosen = row.guildId == chosen_.guildId;
        return entry;
    };
    std::vector<RankEntry> entries;
    std::ranges::transform(Guilds(), std::back_inserter(entries), entry);
    guilds_->Show(std::move(entries), entry(Own()), bool(guild.ownRank));
    if (chosen_.guildId > 0)
        guild_.Feature(cGuild{.icon = chosen_.icon, .color = chosen_.color, .name = chosen_.name});
    name_->SetText(chosen_.name);
    count_->SetText(fighters_ ? Text::Format(GetText("guild_tookpart"), int(fighters_->size()))
                              : std::string());
    members_->Show(fighters_ ? GuildRanks::Entries(*fighters_) : std::vector<RankEntry>(), std::nullopt,
                   fighters_.has_value());
    const bool claimed = guild.raidPlay->seasonRewardState == SeasonRules::Taken;
    claim_->SetVerb(claimed ? "all_comp" : "all_seasonrewget");
    claim_->Offer();
    claim_->SetBadge(Badge());
    if (!Badge()) claim_->Refuse(GetText(claimed ? "all_comp" : "quest_none"));
}

void RankingPanel::Leave() {
    pages_->Close();
}

Routine RankingPanel::Claim() {
    if (Busy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::ClaimRaidSeason, {});
    if (!answer) co_return guild_.ProcessError(request.Error());
    guild.raidPlay->seasonRewardState = SeasonRules::Taken;
    request.Finish();
    RankRewardPopup::Open(GetText("all_seasonrew"), answer->rank, answer->rewards, "guild_ranklast");
    Sounds::PlayInterface(SoundName::GetGoods);
    screen_.Refresh();
}

void RankingPanel::ShowRewards() {
    if (guild.rankRewards.empty()) return;
    const int count = ThisSeason() ? guild.rankedCount : guild.lastRankedCount;
    const dGuildRankRew* playersBand = SeasonRules::BandOf(guild.rankRewards, Own().rank, count);
    const auto write = [](Lines& lines, int page) {
        const dGuildRankRew& band = guild.rankRewards.at(size_t(page));
        const std::string lastRank = std::to_string(GuildTexts::Places(int(guild.levels.size())));
        WriteShare(lines.Add("SeasonGoodsLine"), "1", "3", band.rewards1);
        WriteShare(lines.Add("SeasonGoodsLine"), "4", "10", band.rewards4);
        WriteShare(lines.Add("SeasonGoodsLine"), "11", lastRank, band.rewards11);
        lines.Text(GetText("guild_rankrewinfo2"), Ink::Faint);
    };
    pages_->Open({.title = GetText("guild_rankrewinfo"),
                  .count = int(guild.rankRewards.size()),
                  .first = playersBand ? int(playersBand - guild.rankRewards.data()) : 0,
                  .nameOf =
                      [](int page) {
                          const dGuildRankRew& band = guild.rankRewards.at(size_t(page));
                          return FormatString::TextRanks(band.minRank, band.maxRank, band.isPercent);
                      },
                  .write = write});
}

int RankingPanel::InnerView() const {
    return pages_->IsOpen() ? RewardsCode : 0;
}

void RankingPanel::CloseInnerView() {
    pages_->Close();
}

#pragma once

#include "data/records/guild.h"
#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"
#include "social/guild/ranking_cache_timer.h"

class CostButton;
class Label;
class PageWindow;
class RankingList;
class Tabs;
struct RankEntry;

// The rankings of the guilds in the raids of this season and the last season, with the members of the
// selected guild. The player claims the rewards of the last season here.
class RankingPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    bool HasBadge() const override;  // Returns whether a reward can be claimed.
    int InnerViewCode() const override;
    void CloseInnerView() override;

private:
    bool ShowsThisSeason() const;
    bool ShowsPlayersGuild() const;  // Returns whether it is selected, in this season.
    const std::vector<dGuildRank>& ShownGuilds() const;
    dGuildRank PlayersGuild() const;
    void Select(const RankEntry& entry);
    Routine Fetch();
    Routine FetchMembers(dGuildRank selected);
    Routine Claim();
    void ShowRewards();

    Tabs* seasonTabs_ = nullptr;
    RankingList *guilds_ = nullptr, *members_ = nullptr;
    Label *name_ = nullptr, *participantCount_ = nullptr;
    CostButton* claimButton_ = nullptr;
    PageWindow* rewardsWindow_ = nullptr;
    RankingCacheTimer cacheTimer_;
    dGuildRank selectedGuild_;
    std::optional<std::vector<dGuildMemberRank>> participants_;  // Empty until they are fetched.
};

#pragma once

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"
#include "social/guild/ranking_cache_timer.h"

class CostButton;
class RaidResult;
class RankingList;

// The page of the guild's raid: the members' points of this season, and the button that starts the fight.
class RaidPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    int InnerViewCode() const override;
    void CloseInnerView() override;

private:
    Routine Fetch();
    Routine PlayAlarm();
    Routine RunRaid(int loadout);

    RankingList* ranking_ = nullptr;
    CostButton* enterButton_ = nullptr;
    RaidResult* result_ = nullptr;
    RankingCacheTimer cacheTimer_;
};

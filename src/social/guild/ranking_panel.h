#pragma once

#include "social/guild/guild_panel.h"

// The ranking of guilds, of this season and the last.
class RankingPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

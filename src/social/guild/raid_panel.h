#pragma once

#include "social/guild/guild_panel.h"

// The guild's raid, with the ranking of its members.
class RaidPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

#pragma once

#include "social/guild/guild_panel.h"

// Finding a guild and asking to join it.
class JoinPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

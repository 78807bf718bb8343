#pragma once

#include "social/guild/guild_panel.h"

// Founding a guild.
class FoundPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

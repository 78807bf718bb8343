#pragma once

#include "social/guild/guild_panel.h"

// What the guild is, its members, and who wants to join.
class LobbyPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

#pragma once

#include "social/guild/guild_panel.h"

// The members' home: six houses, each of which opens a page, and the members who stroll between them.
class GuildSquare : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

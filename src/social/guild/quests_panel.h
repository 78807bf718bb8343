#pragma once

#include "social/guild/guild_panel.h"

// The guild's daily quests.
class QuestsPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

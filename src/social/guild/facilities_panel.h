#pragma once

#include "social/guild/guild_panel.h"

// The four facilities, to which members donate.
class FacilitiesPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

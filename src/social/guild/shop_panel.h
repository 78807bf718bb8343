#pragma once

#include "social/guild/guild_panel.h"

// What guild coins buy.
class ShopPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;
};

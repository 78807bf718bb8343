#pragma once

#include <vector>

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class RecyclingView;

// The guild's shop, in which the player pays with guild coins.
class ShopPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;

private:
    RecyclingView* list_ = nullptr;
    std::vector<int> offerIds_;
};

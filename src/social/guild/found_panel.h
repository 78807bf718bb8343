#pragma once

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class CostButton;
class EmblemForm;
struct cGuild;

// Founding a guild.
class FoundPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void ScreenClosed() override { begun_ = false; }
    bool Badge() const override { return false; }

private:
    void AskFirst();
    Routine Found(cGuild guild);

    bool begun_ = false;  // the form keeps what was written until the screen closes
    EmblemForm* form_ = nullptr;
    CostButton* found_ = nullptr;
};

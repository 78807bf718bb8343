#pragma once

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class CostButton;
class EmblemForm;
struct cGuild;

// The page on which the player creates a guild.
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
    Routine Found(cGuild newGuild);

    bool begun_ = false;  // The form keeps its texts until the screen closes.
    EmblemForm* form_ = nullptr;
    CostButton* found_ = nullptr;
};

/*
 * Declares a page that holds pointers to its form and its cost button and creates the guild in a
 * coroutine, which takes the record by value.
 */
#pragma once

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class CostButton;
class GuildForm;
struct cGuild;

// The page on which the player creates a guild.
class CreatePanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;

private:
    void ConfirmCreation();
    Routine CreateGuild(cGuild newGuild);

    GuildForm* form_ = nullptr;
    CostButton* createButton_ = nullptr;
};

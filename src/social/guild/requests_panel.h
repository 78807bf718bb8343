#pragma once

#include <vector>

#include "data/records/guild.h"
#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class CostButton;
class Image;
class Label;
class Object;
class Shelf;

// The requests to join the guild. The leader and the officers accept or decline them.
class RequestsPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    bool Badge() const override;

    void Forget(int id);  // Another member has decided it.

private:
    enum Decision { Accept = 1, Decline = 2 };

    const dGuildJoin* Chosen() const;
    void Take(std::vector<dGuildJoin> requests);
    Routine Fetch();
    void DecideChosen(Decision decision);
    void AskToDeclineAll();
    Routine Decide(std::vector<int> ids, Decision decision);

    std::vector<dGuildJoin> requests_;
    DateTime staleAt_;

    Shelf* rows_ = nullptr;
    Object* person_ = nullptr;
    Image* face_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr;
    CostButton *accept_ = nullptr, *decline_ = nullptr, *declineAll_ = nullptr;
};

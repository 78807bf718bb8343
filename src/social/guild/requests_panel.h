#pragma once

#include <vector>

#include "data/records/guild.h"
#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class CostButton;
class Image;
class Label;
class Object;
class SelectableList;

// The requests to join the guild. The leader and the officers accept or decline them.
class RequestsPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    bool HasBadge() const override;

    void RemoveRequest(int id);  // Call it when the request no longer exists.

private:
    enum Decision { Accept = 1, Decline = 2 };

    const dGuildJoin* SelectedRequest() const;
    void SetRequests(std::vector<dGuildJoin> requests);
    Routine Fetch();
    void DecideSelected(Decision decision);
    void ConfirmDeclineAll();
    Routine Decide(std::vector<int> ids, Decision decision);

    std::vector<dGuildJoin> requests_;
    DateTime staleAt_;  // After this time, the list is fetched again.

    SelectableList* list_ = nullptr;
    Object* applicant_ = nullptr;
    Image* face_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr;
    CostButton *acceptButton_ = nullptr, *declineButton_ = nullptr, *declineAllButton_ = nullptr;
};

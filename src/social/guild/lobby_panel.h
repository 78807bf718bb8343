#pragma once

#include <vector>

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"
#include "social/guild/members_panel.h"
#include "social/guild/requests_panel.h"

class CostButton;
class GuildForm;
class GoodsItem;
class Label;
class Object;
class Tabs;
class TextField;

// A page with three tabs: the guild's description with the daily check-in and the player's message, the
// members, and the requests to join. The leader and the officers can change the guild's emblem, notice and
// join type in a form.
class LobbyPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    bool HasBadge() const override { return requests_.HasBadge(); }
    int InnerViewCode() const override;
    void CloseInnerView() override;

    void RemoveRequest(int id) { requests_.RemoveRequest(id); }

private:
    enum Tab { About, Members, Requests };

    void DrawAbout();
    void DrawMessage();
    bool CanCheckIn() const;
    Routine CheckIn();
    Routine SaveMessage();
    Routine OpenForm();
    void ShowForm(bool shown);
    void SaveChanges();
    Routine SendChanges(cGuild changed);

    MembersPanel members_{guildScreen_};
    RequestsPanel requests_{guildScreen_};

    Tabs* viewTabs_ = nullptr;
    Object *sheet_ = nullptr, *formSheet_ = nullptr;
    GuildForm* form_ = nullptr;
    Label* notice_ = nullptr;
    std::vector<Object*> effectLines_;
    TextField* messageField_ = nullptr;
    std::vector<GoodsItem*> rewardTiles_;
    std::vector<Label*> rewardNames_;
    CostButton *saveMessageButton_ = nullptr, *checkInButton_ = nullptr, *manageButton_ = nullptr;
};

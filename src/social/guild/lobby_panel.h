#pragma once

#include <vector>

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"
#include "social/guild/members_panel.h"
#include "social/guild/requests_panel.h"

class CostButton;
class EmblemForm;
class GoodsItem;
class Label;
class Object;
class Tabs;
class TextField;

// A page with three views: the guild's description with the daily check-in and the player's message, the
// members, and the requests to join. The leader and the officers manage the guild here.
class LobbyPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    bool Badge() const override;
    int InnerView() const override;
    void CloseInnerView() override;

    void ForgetRequest(int id) { requests_.Forget(id); }

private:
    enum View { About, Members, Requests };

    void DrawAbout();
    void DrawMessage();
    bool MayCheckIn() const;
    Routine CheckIn();
    Routine SaveMessage();
    void ShowForm(bool shown);
    void Change();
    Routine Edit(cGuild guild);

    MembersPanel members_{guild_};
    RequestsPanel requests_{guild_};

    Tabs* views_ = nullptr;
    Object *sheet_ = nullptr, *formSheet_ = nullptr;
    EmblemForm* form_ = nullptr;
    Label* notice_ = nullptr;
    std::vector<Object*> effects_;
    TextField* message_ = nullptr;
    std::vector<GoodsItem*> gifts_;
    std::vector<Label*> giftNames_;
    CostButton *saveMessage_ = nullptr, *checkIn_ = nullptr, *manage_ = nullptr;
};

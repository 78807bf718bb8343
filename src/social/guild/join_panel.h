#pragma once

#include <vector>

#include "data/records/answers/guild.h"
#include "data/records/guild.h"
#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class CostButton;
class Label;
class InfoLines;
class Object;
class RecyclingView;
class SelectableList;
class TextField;

// The page on which the player finds a guild and joins it, or asks to join.
class JoinPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override { showsMembers_ = false; }
    int InnerViewCode() const override;
    void CloseInnerView() override;

    void ForgetGuilds() { listed_.clear(); }  // Call it when the player has joined a guild.

private:
    const std::vector<cGuild>& ShownGuilds() const { return searchResult_.empty() ? listed_ : searchResult_; }
    const cGuild* SelectedGuild() const;
    void ShowGuilds();  // Selects the first one, and fetches its members.
    void OnSelect();
    void DrawRow(Object& row, const cGuild& shownGuild) const;
    void DrawSelected(const cGuild& shownGuild);
    void DrawJoinRequest();

    Routine FetchGuilds();
    Routine Search();
    Routine FetchMembers(cGuild shownGuild);
    void ConfirmJoin();
    Routine Join(int guildId);
    Routine CancelJoinRequest();

    std::vector<cGuild> listed_;
    std::vector<cGuild> searchResult_;  // If it isn't empty, it is shown instead of the list.
    bool sortsByRank_ = false;
    int pageIndex_ = 0;       // The page of guilds that the server sends.
    int detailsGuildId_ = 0;  // The id of the guild in details_.
    nGuildDetailReturn details_;
    bool showsMembers_ = false;

    TextField* searchField_ = nullptr;
    SelectableList* guilds_ = nullptr;
    Object *about_ = nullptr, *facts_ = nullptr;
    RecyclingView* members_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *notice_ = nullptr, *requestText_ = nullptr;
    InfoLines* lines_ = nullptr;
    std::vector<Label*> facilityLevels_;
    CostButton *orderButton_ = nullptr, *membersButton_ = nullptr, *joinButton_ = nullptr,
               *cancelButton_ = nullptr;
};

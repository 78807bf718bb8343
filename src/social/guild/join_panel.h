#pragma once

#include <vector>

#include "data/records/answers/guild.h"
#include "data/records/guild.h"
#include "data/records/move_type.h"
#include "data/records/server_error.h"
#include "social/guild/guild_panel.h"

class CostButton;
class Label;
class Lines;
class Object;
class RecyclingView;
class Shelf;
class TextField;

// The page on which the player finds a guild and joins it, or asks to join.
class JoinPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override;
    bool Badge() const override { return false; }
    int InnerView() const override;
    void CloseInnerView() override;

private:
    const std::vector<cGuild>& Guilds() const { return found_.empty() ? listed_ : found_; }
    const cGuild* Chosen() const;
    void ShowGuilds();  // Selects the first one, and fetches its members.
    void Choose();
    void DrawRow(Object& row, const cGuild& guild) const;
    void DrawChosen(const cGuild& guild);
    void DrawRequest();

    Routine Update();
    Routine FetchGuilds();
    Routine Search();
    Routine FetchMembers(int guildId);
    void AskFirst();
    Routine Join(int guildId);
    void Correct(int guildId, eErrorCode error);
    Routine Withdraw();

    std::vector<cGuild> listed_;
    std::vector<cGuild> found_;  // If it isn't empty, it is shown instead of the list.
    bool ranked_ = false;
    int turns_ = 0;      // The page of guilds that the server sends.
    int membersOf_ = 0;  // The guild of the details.
    nGuildDetailReturn told_;
    bool showsMembers_ = false;

    TextField* search_ = nullptr;
    Shelf* guilds_ = nullptr;
    Object *about_ = nullptr, *facts_ = nullptr;
    RecyclingView* members_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *notice_ = nullptr, *request_ = nullptr;
    Lines* lines_ = nullptr;
    std::vector<Label*> facilityLevels_;
    CostButton *order_ = nullptr, *showMembers_ = nullptr, *ask_ = nullptr, *withdraw_ = nullptr;
};

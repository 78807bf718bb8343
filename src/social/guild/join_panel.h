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

// Finding a guild and asking to join it.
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
    void ShowGuilds();  // chooses the first one, and asks for its members anew
    void Choose();
    void DrawRow(Object& row, const cGuild& guild) const;
    void DrawChosen(const cGuild& guild);
    void DrawRequest();

    Routine Update();
    Routine FetchGuilds();
    Routine Search();
    Routine FetchMembers(int guild);
    void AskFirst();
    Routine Join(int guild);
    void Correct(int guild, eErrorCode why);
    Routine Withdraw();

    std::vector<cGuild> listed_, found_;  // by the search, in place of the others
    bool ranked_ = false;
    int turns_ = 0;      // how often this order was refreshed
    int membersOf_ = 0;  // the guild that `told_` is about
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
